namespace Hedgerow;

/// <summary>A level on the season's road, with the award for all players on its left and the award of the pass on its right.</summary>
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
    [Node("Tran_Free")] SeasonLevelAward Tran_Free = null!;
    [Node("Tran_BattlePass")] SeasonLevelAward Tran_BattlePass = null!;
    [Node("Tran_BattlePass/Ground/Tran_BattlePassBuyAward")] Node Tran_BattlePassBuyAward = null!;

    /// <summary>The award for all players, or null if it can't be claimed now.</summary>
    public Node? FreeGift => Tran_Free.IsClaimable ? Tran_Free.Node : null;

    public Node PassSide => Tran_BattlePass.Node;

    /// <summary>The buttons that show details about the awards. Awards are claimed with separate buttons.</summary>
    public MyButton[] Sides => [Tran_Free.Node.Get<MyButton>()!, Tran_BattlePass.Node.Get<MyButton>()!];

    static SeasonRoad Road => TimedEvents.instance.SeasonPass.Road;

    /// <summary>Shows the level for a given number of keys.</summary>
    public void Show(int index, int keys)
    {
        ActivityBattlePassAwardConfigData free = Road.Free[index];
        bool isReached = keys >= free.count_total;
        SeasonStep now = Road.GetLevelDataByCount(keys);
        Txt_Level.Text = $"{free.level}";
        Txt_Level.Node.IsActive = index > 0;
        Img_LevelFirst.IsActive = Tran_BattlePassBuyAward.IsActive = index == 0;
        Tran_Select.Alpha = now.Prize == free ? 1 : 0;
        Img_TrackFill.Amount = isReached ? 1 : 0;
        ShowBadge(isReached);
        Tran_Free.Show(free, keys);
        Tran_BattlePass.Show(Road.Pass[index], keys);
    }

    /// <summary>Animates the player reaching the level: the road fills, and the awards can be claimed.</summary>
    public void Reach(int index, int keys, float seconds)
    {
        Tran_Select.FadeTo(0, SelectTime);
        Tween.Value(Node, 0, 1, seconds, share => Img_TrackFill.Amount = share).OnDone(() =>
        {
            Show(index, keys);
            Img_LevelBg.Node.Get<MotionPlayer>()!.Play("throb");
        });
    }

    /// <summary>Highlights the level as the current one.</summary>
    public void Select() => Tran_Select.FadeTo(1, SelectTime);

    public void ClaimAward(bool isFree) => (isFree ? Tran_Free : Tran_BattlePass).ClaimedBox();

    public void Unlock(int keys) => Tran_BattlePass.Unlock(keys);

    protected override void Started() => Img_TrackFill.Fit = ImageFit.FillUp;

    void ShowBadge(bool isReached)
    {
        SpriteLoader.instance.LoadSprite(Img_LevelBg, isReached ? Reached : Later);
        Txt_Level.OutlineColor = isReached ? ReachedOutline : LaterOutline;
    }
}
