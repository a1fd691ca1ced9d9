namespace Hedgerow;

/// <summary>
/// A button of the home page that leads to a feature. Put <c>with="WheelEntrance"</c> on the button in the template and define the rest here:
/// when the button is visible, what it counts down, and when it shows a red dot. The button is updated when the home page opens or gets
/// the focus back, when the list of events arrives, and after each message in <see cref="UpdateMessages"/>.
/// </summary>
public abstract class HomeEntrance : Component
{
    /// <summary>Names of optional nodes of the button.</summary>
    const string Plate = "Img_Plate", NewsDot = "Img_RedDot", Lock = "Img_Lock", Icon = "Img_Icon";

    const float LockedAlpha = 0.45f;

    /// <summary>Seconds between two hops of a button with a red dot. They are random, so that the buttons don't hop in sync.</summary>
    const float MinRest = 3, MaxRest = 8;

    /// <summary>The countdown is shown on red when this many seconds or fewer are left.</summary>
    const long LastHour = TimeSpan.SecondsPerHour;

    float rest = NextRest;

    /// <summary>The page that the button opens.</summary>
    protected abstract string Page { get; }

    /// <summary>Whether the feature is available: its event is running, its offer is valid, or the player has reached its level.</summary>
    protected virtual bool IsOpen => IsUnlocked;

    /// <summary>Whether something is waiting for the player, which the red dot indicates.</summary>
    protected virtual bool HasNews => NewsCount > 0;

    /// <summary>Whether the button hops before the next level opens. News that can wait only shows the red dot, because each hop delays the level.</summary>
    protected virtual bool IsNewsUrgent => HasNews;

    /// <summary>The number in the red dot, or 0 for a dot without a number.</summary>
    protected virtual int NewsCount => 0;

    /// <summary>The name of the countdown on the button's plate.</summary>
    protected virtual string? Countdown => Event?.Countdown;

    /// <summary>The key of a text on the plate that replaces the countdown, such as "common_open" or "key_finished".</summary>
    protected virtual string? PlateText => null;

    /// <summary>The player's progress, such as "3/10". It replaces the countdown on the plate.</summary>
    protected virtual string? Progress => null;

    /// <summary>Whether there is something to open. The plate is green then.</summary>
    protected virtual bool IsReady => false;

    /// <summary>Names of the messages after which the button is updated, in addition to the message of its event.</summary>
    protected virtual IReadOnlyList<string> UpdateMessages => [];

    /// <summary>The event behind the button, if any. If the server withdraws it, the button's actions are removed from the queue of the home page.</summary>
    protected virtual TimedEvent? Event => null;

    /// <summary>Whether the button is visible only while an event is running. Several types of events may share it.</summary>
    protected virtual bool IsOfEvent => Event is not null;

    /// <summary>The action with which the home page claims an award by itself, so that the button can disappear from a full column.</summary>
    protected internal virtual ECityActionId ClaimAction => ECityActionId.None;

    /// <summary>The page that gives out that award, and its arguments.</summary>
    protected internal virtual (string Page, object?[]? Args) ClaimPage => (Page, null);

    /// <summary>Whether that award has to be claimed now.</summary>
    protected internal virtual bool IsClaimOverdue => false;

    /// <summary>The home page that contains the button. Use it to queue actions.</summary>
    protected Page_City Home { get; private set; } = null!;

    static float NextRest => MinRest + (MaxRest - MinRest) * Util.Random.NextSingle();

    string? PlateWords => PlateText ?? (IsReady ? "common_open" : null);

    protected bool IsUnlocked => UserDataManager.instance.IsSystemUnlock(Page);

    /// <summary>Whether the home page still has to announce that the feature is unlocked. Until then, the button looks locked or stays hidden.</summary>
    bool IsAnnouncementDue => MemoryHelper.GetSystemUnlockTag() == Page && Home.ExistAction(ECityActionId.OpenSystemUnlockWindow);

    /// <summary>Whether the button leads to the given page, but its event isn't running at the moment.</summary>
    internal bool WaitsFor(string page) => LeadsTo(page) && IsOfEvent && !IsOpen;

    internal bool LeadsTo(string page) => page == Page;

    /// <summary>The node that attracts attention: the icon if there is one, otherwise the whole button.</summary>
    internal Node Picture => Node.Find(Icon) is { IsActive: true } icon ? icon : Node;

    /// <summary>Called by the home page when it is created.</summary>
    public void Begin(Page_City home)
    {
        Home = home;
        MyButton button = Node.Get<MyButton>()!;
        button.Clicked += () =>
        {
            // The next level no longer opens by itself, unless the player has only followed the guide's pointing hand.
            if (Permanent_CustomGuide.instance.Target != Node) home.RemoveCityAction(ECityActionId.OpenLevelDetailWindow);
            OnClick();
        };
        // Decode the page's images while the button is still pressed.
        button.Touched += () => ResourceManager.instance.Prepare(Page);
        if (Event is not null) this.Subscribe(Event.Message, OnNews);
        foreach (string message in UpdateMessages) this.Subscribe(message, OnNews);
        OnBegin();
    }

    void OnNews()
    {
        Load();
        if (ClaimAction != ECityActionId.None) Home.CheckLeftIconState();
    }

    /// <summary>Updates the button. A button with a padlock stays visible while its feature is locked.
    /// The server may start an event for players whose game still keeps its page closed, so both have to allow it.</summary>
    public void Load()
    {
        Node? padlock = Node.Find(Lock);
        bool isLocked = padlock is not null && (!IsUnlocked || IsAnnouncementDue);
        if (!isLocked && (!IsOpen || (IsOfEvent && !IsUnlocked) || IsAnnouncementDue))
        {
            Hide();
            return;
        }
        Home.Show(Node, true);
        if (padlock is not null)
        {
            padlock.IsActive = isLocked;
            Node.Find(Icon)!.Alpha = isLocked ? LockedAlpha : 1;
        }
        ShowNews(!isLocked && HasNews);
        ShowPlate();
        OnLoad();
    }

    /// <summary>Whether there is more urgent news than at the last call.</summary>
    public bool CheckForNews()
    {
        bool hasNews = Node.IsActiveInTree && Node.Find(NewsDot) is not null && Node.Find(Lock) is not { IsActive: true } && IsNewsUrgent;
        int news = hasNews ? Math.Max(NewsCount, 1) : 0, before = MemoryHelper.GetSeenNews(Page);
        if (news != before) MemoryHelper.SetSeenNews(Page, news);
        return news > before;
    }

    /// <summary>Hides the button and removes its actions, if the event that the server has withdrawn is its own.</summary>
    public void Clear(EActivityType type)
    {
        if (type != Event?.Type) return;
        Home.ClearActions(this);
        Home.Show(Node, false);
    }

    /// <summary>Called on every update while the feature isn't available.</summary>
    protected virtual void Hide() => Home.Show(Node, false);

    /// <summary>Called once, for buttons with more than a plate and a red dot.</summary>
    protected virtual void OnBegin() { }

    /// <summary>Called on every update of a visible button. Shows additional parts and queues actions.</summary>
    protected virtual void OnLoad() { }

    protected internal virtual void OnClick() => GameManager.instance.Window.ShowWindow(Page);

    /// <summary>Queues a page that belongs to the button, see <see cref="Page_City.OpenInTurn"/>.</summary>
    protected void OpenInTurn(ECityActionId id, string windowName, Func<bool>? isWanted = null, Action? onClosed = null,
        object?[]? args = null, object? about = null) => Home.OpenInTurn(id, windowName, isWanted, onClosed, args, about, owner: this);

    /// <summary>Queues the items that the player has collected for the event.</summary>
    protected void ShowGain(CollectedEventItems gain) => Home.AddGain(this, gain);

    /// <summary>Shows or hides only the red dot.</summary>
    protected void ShowNews(bool hasNews)
    {
        if (Node.Find(NewsDot) is not { } dot) return;
        dot.IsActive = hasNews;
        if (dot.Find("Txt_Count")?.Get<Label>() is { } count) count.Text = NewsCount > 0 ? NewsCount.ToString() : "";
    }

    protected override void Update()
    {
        if ((rest -= Node.World.Delta) > 0) return;
        rest = NextRest;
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
            // The countdown continues even after a text has replaced it.
            if (PlateWords is not null) return;
            Paint(left > LastHour ? "plate_time" : "plate_red");
            label.Text = CountdownText.Of(left);
        }, whenOver: Load);

        void Paint(string sprite)
        {
            SpriteLoader.instance.LoadSprite(plate.Get<Image>()!, sprite);
            label.Style = TextStyles.Find(sprite switch { "plate_green" => "time-green", "plate_red" => "time-red", _ => "time" })!;
        }
    }
}

/// <summary>A button of the home page that opens a page given by its class.</summary>
public abstract class HomeEntrance<TPage> : HomeEntrance where TPage : UIBase
{
    protected sealed override string Page => typeof(TPage).Name;
}
