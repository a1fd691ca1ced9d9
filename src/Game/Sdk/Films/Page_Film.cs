using System.Globalization;

namespace Hedgerow;

/// <summary>A story of the puppet theatre that the player watches for a gift. The gift comes at the end, so leaving early needs a confirmation.</summary>
public sealed class Page_Film : MyUIBase
{
    static readonly Dictionary<EAdsSundrys, string> Gifts = new()
    {
        [EAdsSundrys.激励广告_复活广告] = "prop_plus_moves",
        [EAdsSundrys.激励广告_体力商店_广告获得体力] = "icon_heart",
        [EAdsSundrys.激励广告_转盘广告] = "icon_wheel",
        [EAdsSundrys.激励广告_免费礼物_广告获得体力] = "icon_heart",
        [EAdsSundrys.激励广告_免费礼物_广告获得金币] = "icon_coin",
        [EAdsSundrys.激励广告_金币商店] = "icon_coin",
    };

    [Node("Show")] PuppetTheatre Show = null!;
    [Node("SafePanel/Tran_Time/Img_Gift")] Image Img_Gift = null!;
    [Node("SafePanel/Tran_Time/Clock")] Figure Clock = null!;
    [Node("SafePanel/Tran_Time/Txt_Seconds")] Label Txt_Seconds = null!;
    [Node("SafePanel/Btn_Close")] MyButton Btn_Close = null!;

    Action? seen, closed;
    float left = PuppetTheatre.Length;
    bool isHeld;

    public Page_Film() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.Emergency;

    /// <summary>Whether the player has watched the story to its end.</summary>
    bool IsSeen => left <= 0;

    /// <param name="args">The callback for a film watched to its end, the one for the closed page, and the reward that the film is for.</param>
    public override void InitData(object?[]? args)
    {
        if (args is [Action whenSeen, Action whenClosed, EAdsSundrys reward])
        {
            (seen, closed) = (whenSeen, whenClosed);
            if (Gifts.TryGetValue(reward, out string? gift)) SpriteLoader.instance.LoadSprite(Img_Gift, gift);
        }
        Show.Play(UserDataManager.instance.UserData.Record.PlayedRewardAdsTimes);
        Clock.Play("run");
    }

    public override void OnCloseBtnClick()
    {
        if (!IsSeen) Permanent_Tips.instance.Show("film_leave", "film_leave_text", null, () => ReturnBack(), "film_stay", "film_go");
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Close.Clicked += OnCloseBtnClick;
        // The game behind this page may be paused.
        Util.UseRealTime(Node);
    }

    protected override void OnRelease() => closed?.Invoke();

    protected override void Update()
    {
        if (IsSeen) return;
        Hold(Permanent_Tips.instance.IsShow());
        if (isHeld) return;
        left -= World.StepTime;
        Txt_Seconds.SetSimpleStr(Math.Max((int)MathF.Ceiling(left), 0).ToString(CultureInfo.InvariantCulture));
        if (IsSeen) End();
    }

    /// <summary>Pauses the story and its clock while the player has to answer a question.</summary>
    void Hold(bool isAsked)
    {
        if (isHeld == isAsked) return;
        isHeld = isAsked;
        Util.SetMotionSpeed(Node, isHeld ? 0 : 1);
    }

    void End()
    {
        seen?.Invoke();
        Btn_Close.Node.IsActive = false;
        Util.PlayAnimation(Img_Gift.Node, "won");
        Show.End();
        Delay(PuppetTheatre.CheerTime, () => ReturnBack());
    }
}
