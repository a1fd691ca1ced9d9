namespace Hedgerow;

/// <summary>One of the three boxes on the bar of the team treasure: closed with the score that it requires, ready to open, or open.</summary>
public sealed class Sol_TeamCollection_ProgressItem : Component
{
    int index;

    [Node("Box")] Figure box = null!;
    [Node("Img_Light")] Node Img_Light = null!;
    [Node("Btn_Click")] MyButton Btn_Click = null!;
    [Node("Btn_Open")] MyButton Btn_Open = null!;
    [Node("Txt_Score")] Label Txt_Score = null!;
    [Node("Img_Get")] Node Img_Get = null!;

    /// <summary>Called with the box's index when the player opens it.</summary>
    public Action<int>? Opened { get; set; }

    static TeamTreasure Treasure => TimedEvents.instance.TeamTreasure;

    bool IsOpen => Treasure.IsOpen(Treasure.Boxes[index]);

    bool IsReady => !IsOpen && Treasure.CanOpenBox && index < Treasure.Filled;

    /// <summary>Whether the team has filled the box, but the player hasn't contributed yet.</summary>
    bool NeedsContribution =>
        !IsOpen && Treasure is { Place: ETeamCollectionJoinState.NoJoin, State: < ETeamCollectionActivityTimeState.TimeOver } && index < Treasure.Filled;

    public void Show(int index)
    {
        this.index = index;
        Node.IsActive = index < Treasure.Boxes.Count;
        if (!Node.IsActive) return;
        // Scores and ticks no longer matter once there is nothing left to reach.
        bool isInPlay = Treasure.CanOpenBox || (Treasure.State < ETeamCollectionActivityTimeState.TimeOver
            && (Treasure.Progress.IsBlack || Treasure.Progress.TeamAwards.Count < Treasure.Boxes.Count));
        Txt_Score.Text = $"{Treasure.Boxes[index].score}";
        Txt_Score.Node.IsActive = isInPlay && !IsOpen && !IsReady && !NeedsContribution;
        Img_Get.IsActive = isInPlay && IsOpen;
        Img_Light.IsActive = IsReady;
        Btn_Open.Node.IsActive = IsReady || NeedsContribution;
        CommonHelper.ComponentAndChildrenToGray(Btn_Open.Node, !IsReady);
        Util.PlaySpine(box, IsOpen ? "open_breath" : IsReady ? "remind" : "close_breath", loop: true, skipIfSame: true);
    }

    protected override void Started()
    {
        Btn_Open.Clicked += () =>
        {
            if (IsReady) Opened?.Invoke(index);
            else Permanent_FloatTips.SayBelow(Btn_Open.Node, "teamtreasure_04");
        };
        Btn_Click.Clicked += ShowDetails;
    }

    /// <summary>Shows what the box contains, or why it can't be opened.</summary>
    void ShowDetails()
    {
        if (Treasure.Progress.IsBlack) Permanent_FloatTips.Say("teamtreasure_09");
        else if (IsOpen) Permanent_FloatTips.Say("teamtreasure_05");
        else
        {
            int missing = Treasure.Boxes[index].score - Treasure.Room!.score;
            Permanent_AwardPreview.instance.Show(new PermanentAwardData
            {
                AwardStr = Treasure.Boxes[index].award,
                Text = missing > 0 ? "teamtreasure_03" : "",
                param = [missing],
                Type = EAwardPreviewType.PassActivity,
                Dir = EAwardPreviewPos.Down,
                WorldPos = Node.WorldPosition,
                Width = 750,
            });
        }
    }
}
