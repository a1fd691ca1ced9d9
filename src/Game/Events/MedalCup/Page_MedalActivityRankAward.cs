namespace Hedgerow;

/// <summary>The final ranking of the medal cup, with the player's rank and the gift for it.</summary>
public sealed class Page_MedalActivityRankAward : MyUIBase
{
    LoopList_MedalRank list = null!;

    [Node("SafePanel/Mask/Tran_Scroll")] Node Tran_Scroll = null!;
    [Node("SafePanel/Txt_Rank")] Label Txt_Rank = null!;
    [Node("SafePanel/Txt_NoReward")] Node Txt_NoReward = null!;
    [Node("SafePanel/Tran_Box")] Node Tran_Box = null!;
    [Node("SafePanel/Tran_Box/Img_BoxShadow")] Image Img_BoxShadow = null!;
    [Node("SafePanel/Tran_Box/Gift")] Figure Gift = null!;
    [Node("SafePanel/Btn_Claim")] MyButton Btn_Claim = null!;
    [Node("SafePanel/Btn_Claim/Txt_Label")] Label Txt_Claim = null!;

    public Page_MedalActivityRankAward() => IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.FullScreen;

    static MedalCup Cup => TimedEvents.instance.MedalCup;

    public override void InitData(object?[]? args)
    {
        if (Cup.Room is not { } room)
        {
            ReturnBack();
            return;
        }
        Cup.MarkNewsSeen();
        ActivityNewMedalAwardConfigItem award = Cup.GetMedalActivityRankAwardData(room.rank);
        bool hasAward = award.award.Length > 0;
        Txt_Rank.Text = $"#{room.rank}";
        Txt_NoReward.IsActive = !hasAward;
        Tran_Box.IsActive = hasAward;
        Txt_Claim.SetStr(hasAward ? "common_claim" : "common_continue");
        if (hasAward)
        {
            Gift.Skin = SkinOf(award.award_type);
            SpriteLoader.instance.LoadSprite(Img_BoxShadow, Gift.Skin.Replace("box_", "Cup_project_", StringComparison.Ordinal));
        }
        list.Show(room.member_list, room.rank);
    }

    protected override void OnLoadedUIObj()
    {
        list = Tran_Scroll.Add<LoopList_MedalRank>();
        list.ShowTeams(this);
        Btn_Claim.Clicked += Claim;
    }

    /// <summary>Returns the skin of a gift. An award without a box, or in a box of another kind, also comes in a gift, a green one.</summary>
    static string SkinOf(string type) =>
        CommonHelper.GetAwardBoxSpineDataByType(type) is { SpineName: "spine_ui_medal_lihe", SkinName: var skin } ? skin : "box_green";

    /// <summary>Claims the gift and opens it on the home page.</summary>
    void Claim()
    {
        ActivityNewMedalAwardConfigItem award = Cup.Claim();
        var box = new MedalFinalAwardBoxOpenData
        {
            Awards = CommonHelper.ConvertAwards(award.award), SkinName = Gift.Skin ?? "",
            FromePage = nameof(Page_MedalActivityRankAward), BoxFlyStartPos = Tran_Box.WorldPosition,
        };
        ReturnBack(nameof(Page_City), () =>
        {
            if (box.Awards.Count > 0) GameManager.instance.Window.ShowWindow(nameof(Page_AwardBoxOpenNew), [box]);
        });
    }
}
