namespace Hedgerow;

/// <summary>
/// A button of the home page that leads to a feature. Say <c>with="WheelEntrance"</c> on the button and the rest here: when it is
/// there, what it counts down and when something waits behind it. It looks at its feature when the home page comes, when the
/// player is back on it, and after each of the messages that it hears.
/// </summary>
public abstract class HomeEntrance : Component
{
    const string TimeLabel = "Img_Plate/Txt_Time", NewsDot = "Img_RedDot";

    /// <summary>The page that a tap opens.</summary>
    protected abstract string Page { get; }

    /// <summary>Whether the feature is there at all: an event runs, an offer stands, the player has come far enough.</summary>
    protected virtual bool IsOpen => UserDataManager.instance.IsSystemUnlock(Page);

    /// <summary>Whether something waits for the player: the red dot says so.</summary>
    protected virtual bool HasNews => false;

    /// <summary>The countdown on the button's plate, by its name.</summary>
    protected virtual string? Countdown => null;

    /// <summary>Names of the messages after which the entrance looks again.</summary>
    protected virtual IReadOnlyList<string> Heard => [];

    /// <summary>The home page that it stands on, for what it adds to the queue there.</summary>
    protected Page_City Home { get; private set; } = null!;

    /// <summary>The home page has found it.</summary>
    public void Begin(Page_City home)
    {
        Home = home;
        Node.Get<MyButton>()!.Clicked += OnClick;
        foreach (string message in Heard) this.Hear(message, Load);
        OnBegin();
    }

    /// <summary>Looks at the feature and shows how it stands.</summary>
    public void Load()
    {
        Node.IsActive = IsOpen;
        if (Node.Find(NewsDot) is { } dot) dot.IsActive = HasNews;
        ShowTime();
        OnLoad();
    }

    /// <summary>For an entrance with more on its button than a plate and a dot.</summary>
    protected virtual void OnBegin() { }

    protected virtual void OnLoad() { }

    protected virtual void OnClick() => GameManager.instance.Window.ShowWindow(Page);

    void ShowTime()
    {
        if (Node.Find(TimeLabel)?.Get<Label>() is not { } label) return;
        label.Node.Parent!.IsActive = Countdown is not null && this.Follow(Countdown, left => label.Text = CountdownText.Of(left), whenOver: Load);
    }
}

/// <summary>An entrance by the class of the page that it opens.</summary>
public abstract class HomeEntrance<TPage> : HomeEntrance where TPage : UIBase
{
    protected sealed override string Page => typeof(TPage).Name;
}
