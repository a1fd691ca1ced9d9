namespace Hedgerow;

/// <summary>A level of the season's road, with the award for everybody on its left and that of the pass on its right.</summary>
public sealed class SeasonLevel : Component
{
    const string Reached = "seasonpass_bar_03", Later = "seasonpass_bar_04";
    const float SelectTime = 0.3f;

    static readonly Color ReachedOutline = Color.Parse("#325c08"), LaterOutline = Color.Parse("#293f83");

    [Node("Tran_Select")] Node Tran_Select = null!;
    [Node("Img_TrackFill")] Image Img_TrackFill = null!;
    [Node("Img_LevelBg")] Image Img_LevelBg = null!;
    [Node("Img_LevelBg/Txt_Level")] Label Txt_Level = null!;
    [Node("Img_LevelBg/Img_LevelFirst")] Node Img_LevelFirst = null!;
    [Node("Tran_Free")] SeasonCell Tran_Free = null!;
    [Node("Tran_BattlePass")] SeasonCell Tran_BattlePass = null!;
    [Node("Tran_BattlePass/Ground/Tran_BattlePassBuyAward")] Node Tran_BattlePassBuyAward = null!;

    /// <summary>The award for everybody, if it can be claimed now.</summary>
    public Node? FreeGift => Tran_Free.IsClaimable ? Tran_Free.Node : null;

    public Node PassSide => Tran_BattlePass.Node;

    /// <summary>What tells of the awards. They are claimed with buttons of their own.</summary>
    public MyButton[] Sides => [Tran_Free.Node.Get<MyButton>()!, Tran_BattlePass.Node.Get<MyButton>()!];

    static SeasonRoad Road => TimedEvents.instance.SeasonPass.Road;

    /// <summary>Shows a level as it is with so many keys.</summary>
    public void Show(int index, int keys)
    {
        ActivityBattlePassAwardConfigData free = Road.Free[index];
        bool isReached = keys >= free.count_total;
        SeasonStep now = Road.StepAt(keys);
        Txt_Level.Text = $"{free.level}";
        Txt_Level.Node.IsActive = index > 0;
        Img_LevelFirst.IsActive = Tran_BattlePassBuyAward.IsActive = index == 0;
        Tran_Select.Alpha = now.Prize == free ? 1 : 0;
        Img_TrackFill.Amount = isReached ? 1 : 0;
        ShowBadge(isReached);
        Tran_Free.Show(free, keys);
        Tran_BattlePass.Show(Road.Pass[index], keys);
    }

    /// <summary>The player's keys have just reached it: the road fills, and its awards can be claimed.</summary>
    public void Reach(int index, int keys, float seconds)
    {
        Tran_Select.FadeTo(0, SelectTime);
        Tween.Value(Node, 0, 1, seconds, share => Img_TrackFill.Amount = share).OnDone(() =>
        {
            Show(index, keys);
            Img_LevelBg.Node.Get<MotionPlayer>()!.Play("throb");
        });
    }

    /// <summary>It is the one that fills now.</summary>
    public void Select() => Tran_Select.FadeTo(1, SelectTime);

    public void Unlock(int keys) => Tran_BattlePass.Unlock(keys);

    protected override void Started() => Img_TrackFill.Fit = ImageFit.FillUp;

    void ShowBadge(bool isReached)
    {
        SpriteLoader.instance.LoadSprite(Img_LevelBg, isReached ? Reached : Later);
        Txt_Level.OutlineColor = isReached ? ReachedOutline : LaterOutline;
    }
}
