namespace Hedgerow;

/// <summary>The scrollable ranking of a medal cup room.</summary>
sealed class LoopList_MedalRank()
    : LoopListBase<NewMedalActivityPlayerData, Sol_MedalActivityRank>(static member => (member.IsSelf, member.name, member.avatar))
{
    const float PLAYER_HEIGHT = 185;

    /// <summary>World height above which the bubble of a row appears below it.</summary>
    const float TipsTurn = -3;

    /// <summary>Shows a bubble with the team of a member when the player presses their row, and hides it when they press again or scroll.</summary>
    public void ShowTeams(MyUIBase page)
    {
        if (Sol_TeamInfoTips.Initialization(page.Node, active: false) is not { } tips) return;
        OnValueChanged = _ => tips.Node.IsActive = false;
        HandleItemClick = (row, _) =>
        {
            if (tips.Node.IsActive) tips.Node.IsActive = false;
            else if (row.LoopData!.Data is { team_id: { Length: > 0 } team }) tips.UpdateData(row.Node, page.SortingOrder, team, TipsTurn);
        };
    }

    /// <summary>Shows all members, scrolled to a rank. The rows drop in one after the other.</summary>
    public void Show(List<NewMedalActivityPlayerData> members, int place = 1)
    {
        InitLoopList(members, new(1080, PLAYER_HEIGHT), 0, new(0, PLAYER_HEIGHT));
        ToTargetPos(place - 1);
        List<Sol_MedalActivityRank> rows = GetSortedActiveItemList();
        for (int i = 0; i < rows.Count; i++) rows[i].ShowIntoAni(i * EventRankRow.Gap);
    }
}

/// <summary>A row in the ranking of the medal cup, with the gift for its rank.</summary>
public sealed class Sol_MedalActivityRank : LoopItemBase<NewMedalActivityPlayerData>, IWidget
{
    /// <summary>Gifts by rank. All lower ranks use the last one.</summary>
    static readonly (string Skin, float Size)[] Gifts = [("box_purple", 0.32f), ("box_red", 0.3f), ("box_blue", 0.3f), ("box_green", 0.28f)];

    NewMedalActivityPlayerData data = new();

    [Node("Tran_Ani")] MotionPlayer Tran_Ani = null!;
    [Node("Tran_Ani/Btn_Item")] EventRankRow row = null!;
    [Node("Tran_Ani/Btn_Item")] MyButton Btn_Item = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Box")] MyButton Btn_Box = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Box/Gift")] Figure Gift = null!;

    /// <summary>Called when the row is pressed, in place of the list.</summary>
    public Action<Sol_MedalActivityRank>? ItemClickHandle { get; set; }

    static MedalCup Cup => TimedEvents.instance.MedalCup;

    public void OnLoadedUIObj()
    {
        Btn_Item.Clicked += () =>
        {
            if (ItemClickHandle is not null) ItemClickHandle(this);
            else HandleClick?.Invoke(this, "");
        };
        DisabledWhileCutOff = [Btn_Box];
        Btn_Box.Clicked += () => Permanent_AwardPreview.instance.Show(new PermanentAwardData
        {
            AwardStr = Cup.GetMedalActivityRankAwardData(data.rank).award,
            WorldPos = Btn_Box.Node.WorldPosition,
            Dir = PermanentAwardData.SideOf(Node),
        });
    }

    /// <summary>Lets the row drop in after a delay in seconds, or rise if it is pinned to the bottom of the page.</summary>
    public void ShowIntoAni(float delay, bool isPinned = false) => EventRankRow.Enter(Tran_Ani, delay, isPinned);

    public void Show(NewMedalActivityPlayerData member)
    {
        data = member;
        row.Show(member.rank, member.name, member.avatar, member.user_tag, member.IsSelf, member.head_frame);
        row.ShowTeam(member.team, member.badge, member.IsSelf);
        row.ShowScore(member.score, member.IsSelf);
        Btn_Box.Node.IsActive = Cup.GetMedalActivityRankAwardData(member.rank).award.Length > 0;
        (Gift.Skin, float size) = Gifts[Math.Clamp(member.rank, 1, Gifts.Length) - 1];
        Gift.Node.Scale = new(size);
    }

    protected override void OnInitData(NewMedalActivityPlayerData data) => Show(data);
}
