using System.Globalization;
using System.Numerics;

namespace Hedgerow;

/// <summary>The puppet theatre: a short story that the player watches for a gift. The gift comes at the end, so leaving early needs a confirmation.</summary>
public sealed class Page_Film : MyUIBase
{
    const int Length = 12;

    /// <summary>Seconds for which the audience cheers at the end.</summary>
    const float CheerTime = 1.6f;

    /// <summary>The stories. The name is that of the motion and of the node on the stage.</summary>
    static readonly (string Name, string Title)[] Stories = [("Race", "film_race"), ("Bee", "film_bee"), ("Mole", "film_mole")];

    static readonly Dictionary<EAdsSundrys, string> Gifts = new()
    {
        [EAdsSundrys.激励广告_复活广告] = "prop_plus_moves",
        [EAdsSundrys.激励广告_体力商店_广告获得体力] = "icon_heart",
        [EAdsSundrys.激励广告_转盘广告] = "icon_wheel",
        [EAdsSundrys.激励广告_免费礼物_广告获得体力] = "icon_heart",
        [EAdsSundrys.激励广告_免费礼物_广告获得金币] = "icon_coin",
        [EAdsSundrys.激励广告_金币商店] = "icon_coin",
    };

    [Node("Img_Garden")] Node Img_Garden = null!;
    [Node("Theatre")] MotionPlayer Theatre = null!;
    [Node("Theatre/Opening")] Node Opening = null!;
    [Node("Theatre/Curtain")] Figure Curtain = null!;
    [Node("Theatre/Curtain_Left")] Node Curtain_Left = null!;
    [Node("Theatre/Curtain_Right")] Node Curtain_Right = null!;
    [Node("Theatre/Txt_Story")] Label Txt_Story = null!;
    [Node("Audience")] Figure Audience = null!;
    [Node("SafePanel/Tran_Time/Img_Gift")] Image Img_Gift = null!;
    [Node("SafePanel/Tran_Time/Clock")] Figure Clock = null!;
    [Node("SafePanel/Tran_Time/Txt_Seconds")] Label Txt_Seconds = null!;
    [Node("SafePanel/Btn_Close")] MyButton Btn_Close = null!;

    Action? seen, closed;
    float left = Length;
    bool isHeld;

    public Page_Film() => IsCallSystemBack = true;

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
        (string name, string title) = Stories[UserDataManager.instance.UserData.Record.PlayedRewardAdsTimes % Stories.Length];
        Txt_Story.SetStr(title);
        Opening.Find(name)!.IsActive = true;
        Theatre.Playback.Happened += Direct;
        Theatre.Play(name);
        Clock.Play("run");
        Curtain.Play("open", () => SetCurtain(isOpen: true));
        // Delayed, because the game stops all sounds when the film appears.
        Delay(0.1f, () => GameManager.instance.Audio.PlayAudio("bgm_film", loop: true));
    }

    public override void OnCloseBtnClick()
    {
        if (!IsSeen) Permanent_Tips.instance.Show("film_leave", "film_leave_text", null, () => ReturnBack(), "film_stay", "film_go");
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Close.Clicked += OnCloseBtnClick;
        Img_Garden.Scale = new Vector2(GameManager.instance.GetBgScale());
        // The game behind this page may be paused.
        Util.UseRealTime(Node);
    }

    protected override void OnRelease()
    {
        GameManager.instance.Audio.StopAudio("bgm_film");
        closed?.Invoke();
    }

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

    /// <summary>Plays the motion that an event of the story names, such as "Race/Snail_2.sleep", or starts the particles there.</summary>
    void Direct(string what)
    {
        string[] parts = what.Split('.');
        Node who = Opening.Find(parts[0])!;
        if (who.Get<Figure>() is { } puppet) puppet.Play(parts[1]);
        else who.Get<Particles>()!.Play();
    }

    void End()
    {
        seen?.Invoke();
        Btn_Close.Node.IsActive = false;
        Audience.Play("cheer");
        Util.PlayAnimation(Img_Gift.Node, "won");
        GameManager.instance.Audio.PlayAudio("sfx_film_end");
        SetCurtain(isOpen: false);
        Curtain.Play("close");
        Delay(CheerTime, () => ReturnBack());
    }

    void SetCurtain(bool isOpen)
    {
        Curtain.Node.IsActive = !isOpen;
        Curtain_Left.IsActive = Curtain_Right.IsActive = isOpen;
    }
}
