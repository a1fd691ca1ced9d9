namespace Hedgerow;

/// <summary>
/// A button of the home page that leads to a feature. Say <c>with="WheelEntrance"</c> on the button and the rest here: when it is
/// there, what it counts down and when something waits behind it. It looks at its feature when the home page comes, when the
/// player is back on it, when the list of events has come, and after each of the messages that it hears.
/// </summary>
public abstract class HomeEntrance : Component
{
    /// <summary>Parts that the button may have.</summary>
    const string Plate = "Img_Plate", NewsDot = "Img_RedDot", Lock = "Img_Lock", Icon = "Img_Icon";

    const float LockedAlpha = 0.45f;

    /// <summary>A button with news hops now and then, each at its own time.</summary>
    const float ShortestRest = 3, LongestRest = 8;

    /// <summary>In the last hour the time stands on red.</summary>
    const long LastHour = TimeSpan.SecondsPerHour;

    float rest;

    /// <summary>The page that a tap opens.</summary>
    protected abstract string Page { get; }

    /// <summary>Whether the feature is there at all: an event runs, an offer stands, the player has come far enough.</summary>
    protected virtual bool IsOpen => IsUnlocked;

    /// <summary>Whether something waits for the player: the red dot says so.</summary>
    protected virtual bool HasNews => NewsCount > 0;

    /// <summary>The number in the red dot; 0 for a dot without one.</summary>
    protected virtual int NewsCount => 0;

    /// <summary>The countdown on the button's plate, by its name.</summary>
    protected virtual string? Countdown => Event?.Countdown;

    /// <summary>The text key on the plate in place of the countdown: "common_open" or "key_finished".</summary>
    protected virtual string? PlateText => null;

    /// <summary>How far the player is, like "3/10", on the plate in place of the countdown.</summary>
    protected virtual string? Progress => null;

    /// <summary>Whether there is something to open: the plate is green then.</summary>
    protected virtual bool IsReady => false;

    /// <summary>Names of the messages after which the entrance looks again, besides that of its event.</summary>
    protected virtual IReadOnlyList<string> Heard => [];

    /// <summary>The event behind it, and the actions that it may have in the queue of the home page: they go when the server takes the event back.</summary>
    protected virtual TimedEvent? Event => null;

    /// <summary>Whether it is there only while an event runs. Several kinds may take turns at it.</summary>
    protected virtual bool IsOfEvent => Event is not null;

    protected virtual IReadOnlyList<ECityActionId> Actions => [];

    /// <summary>The action in which the home page fetches an award by itself, so that the button can leave a full bar.</summary>
    protected internal virtual ECityActionId ClaimAction => ECityActionId.None;

    /// <summary>The page that hands that award out, and what it gets.</summary>
    protected internal virtual (string Page, object?[]? Args) ClaimPage => (Page, null);

    /// <summary>Whether that award has waited as long as it can.</summary>
    protected internal virtual bool IsClaimOverdue => false;

    /// <summary>The home page that it stands on, for what it adds to the queue there.</summary>
    protected Page_City Home { get; private set; } = null!;

    string? PlateWords => PlateText ?? (IsReady ? "common_open" : null);

    protected bool IsUnlocked => UserDataManager.instance.IsSystemUnlock(Page);

    /// <summary>Whether the entrance leads to that page of an event which does not run now.</summary>
    internal bool WaitsFor(string page) => LeadsTo(page) && IsOfEvent && !IsOpen;

    internal bool LeadsTo(string page) => page == Page;

    /// <summary>What one looks at on the button.</summary>
    internal Node Picture => Node.Find(Icon) is { IsActive: true } icon ? icon : Node;

    /// <summary>The home page has found it.</summary>
    public void Begin(Page_City home)
    {
        Home = home;
        MyButton button = Node.Get<MyButton>()!;
        button.Clicked += () =>
        {
            // Who looks around goes on when they want to. Who only follows a hand is led on to the next level.
            if (Permanent_CustomGuide.instance.Target != Node) home.RemoveCityAction(ECityActionId.OpenLevelDetailWindow);
            OnClick();
        };
        // Its pictures are decoded while the finger is still down.
        button.Touched += () => ResourceManager.instance.Prepare(Page);
        if (Event is not null) this.Hear(Event.Message, OnNews);
        foreach (string message in Heard) this.Hear(message, OnNews);
        OnBegin();
    }

    void OnNews()
    {
        Load();
        if (ClaimAction != ECityActionId.None) Home.CheckLeftIconState();
    }

    /// <summary>Looks at the feature and shows how it stands. A button with a lock stays where it is and shows that.</summary>
    public void Load()
    {
        Node? padlock = Node.Find(Lock);
        bool isLocked = padlock is not null && !IsUnlocked;
        Node.IsActive = isLocked || IsOpen;
        if (!Node.IsActive) return;
        if (padlock is not null)
        {
            padlock.IsActive = isLocked;
            Node.Find(Icon)!.Alpha = isLocked ? LockedAlpha : 1;
        }
        ShowNews(!isLocked && HasNews);
        ShowPlate();
        OnLoad();
    }

    /// <summary>Whether more waits for the player than when this was asked last.</summary>
    public bool TakeNews()
    {
        int news = Node.IsActiveInTree && Node.Find(NewsDot) is { IsActive: true } ? Math.Max(NewsCount, 1) : 0, before = MemoryHelper.GetSeenNews(Page);
        if (news != before) MemoryHelper.SetSeenNews(Page, news);
        return news > before;
    }

    /// <summary>The server has taken the event back.</summary>
    public void Clear(EActivityType type)
    {
        if (type != Event?.Type) return;
        Home.ClearActions([.. Actions]);
        Node.IsActive = false;
    }

    /// <summary>For an entrance with more on its button than a plate and a dot.</summary>
    protected virtual void OnBegin() { }

    /// <summary>The button is there: shows what else is on it, and adds to the queue what waits.</summary>
    protected virtual void OnLoad() { }

    protected internal virtual void OnClick() => GameManager.instance.Window.ShowWindow(Page);

    /// <summary>Shows in its turn what levels have brought for the event.</summary>
    protected void ShowGain(EntranceGain gain) => Home.AddGain(this, gain);

    /// <summary>Shows or hides the red dot alone.</summary>
    protected void ShowNews(bool hasNews)
    {
        if (Node.Find(NewsDot) is not { } dot) return;
        dot.IsActive = hasNews;
        if (dot.Find("Txt_Count")?.Get<Label>() is { } count) count.Text = NewsCount > 0 ? NewsCount.ToString() : "";
    }

    protected override void Update()
    {
        if ((rest -= Node.World.Delta) > 0) return;
        rest = ShortestRest + (LongestRest - ShortestRest) * Util.Random.NextSingle();
        if (Node.Find(NewsDot) is { IsActive: true } && Node.Find(Icon)?.Get<MotionPlayer>() is { } icon) icon.Play("call");
    }

    void ShowPlate()
    {
        if (Node.Find(Plate) is not { } plate || plate.Find("Txt_Time")?.Get<Label>() is not { } label) return;
        plate.IsActive = true;
        if (PlateWords is { } key)
        {
            Paint(IsReady ? "plate_green" : "plate_time");
            label.SetStr(key);
        }
        else if (Progress is { } progress)
        {
            Paint("plate_time");
            label.SetSimpleStr(progress);
        }
        else plate.IsActive = Countdown is not null && this.Follow(Countdown, left =>
        {
            // It goes on below the words that have come since.
            if (PlateWords is not null) return;
            Paint(left > LastHour ? "plate_time" : "plate_red");
            label.Text = CountdownText.Of(left);
        }, whenOver: Load);

        void Paint(string sprite)
        {
            SpriteLoader.instance.LoadSprite(plate.Get<Image>()!, sprite);
            label.Style = TextStyles.Find(sprite == "plate_time" ? "time" : "time-light")!;
        }
    }
}

/// <summary>An entrance by the class of the page that it opens.</summary>
public abstract class HomeEntrance<TPage> : HomeEntrance where TPage : UIBase
{
    protected sealed override string Page => typeof(TPage).Name;
}
