using System.Collections;

namespace Hedgerow;

/// <summary>Notices that come at a later time. Each waits once: the next of its kind takes its place.</summary>
public enum ENotificationType
{
    /// <summary>All lives are back.</summary>
    energy = 10000,

    /// <summary>The player has not been here for some days.</summary>
    online_3, online_5, online_7, online_10, online_20,

    test1, test2, test3, test4,
}

/// <summary>Local notifications: they call the player back, from the desktop while the game waits in the background,
/// and with a word at the next start for what came due while it was closed.</summary>
public sealed class NotificationManager : SingletonBehaviour<NotificationManager>
{
    internal const string Key = "Notices";

    static readonly (ENotificationType Type, int Days)[] Reminders =
    [
        (ENotificationType.online_3, 3), (ENotificationType.online_5, 5), (ENotificationType.online_7, 7),
        (ENotificationType.online_10, 10), (ENotificationType.online_20, 20),
    ];

    Dictionary<ENotificationType, Notice> waiting = [];
    long next = long.MaxValue;

    /// <summary>What came due while the game was closed.</summary>
    (ENotificationType Type, string Text)? missed;

    /// <summary>Lets a notice wait for its time.</summary>
    public void SetNotification(ENotificationType type, string text, TimeSpan after)
    {
        waiting[type] = new Notice { Time = Device.UnixTime + (long)after.TotalSeconds, Text = text };
        Keep();
    }

    public void CancelNotification(ENotificationType type)
    {
        if (waiting.Remove(type)) Keep();
    }

    public void CancelAllNotifications()
    {
        waiting.Clear();
        Keep();
    }

    public void Logout() => CancelAllNotifications();

    protected override void Created()
    {
        base.Created();
        waiting = JsonHelper.DeserializeObject<Dictionary<ENotificationType, Notice>>(MemoryHelper.GetString(Key)) ?? [];
        missed = TakeDue();
        this.Hear(DispatcherName.SCENE_LOAD_COMPLETE, Welcome);
        GameManager.instance.HandleOnLoseFocus += RemindLater;
        GameManager.instance.HandleOnQuit += RemindLater;
        Node.World.Rests += CallPlayer;
        this.WhenGone(() => GameManager.instance.HandleOnLoseFocus -= RemindLater);
        this.WhenGone(() => GameManager.instance.HandleOnQuit -= RemindLater);
        this.WhenGone(() => Node.World.Rests -= CallPlayer);
    }

    protected override void Update() => CallPlayer();

    void CallPlayer()
    {
        // Who looks at the game needs no call.
        if (Device.UnixTime < next || TakeDue() is not { } due || Node.World.Input.Now.HasFocus || !PermissionManager.IsNotificationEnabled) return;
        Device.Notify(GameConfig.Current.AppName, due.Text);
        Node.World.Backend.CallPlayer();
    }

    void Welcome()
    {
        if (missed is var (type, text) && GameManager.instance.Window.GetUIBase<Page_City>() is { } home)
        {
            // Who is back need not be called back.
            bool isReminder = Array.Exists(Reminders, reminder => reminder.Type == type);
            string word = isReminder ? GameManager.instance.Localize.GetLocalizeValue("push_missed") : text;
            home.AddCityAction(ECityActionId.ShowNotice, ECityActionType.Normal, action => home.Run(Say(word, home, action)));
        }
        missed = null;
    }

    /// <summary>Pages that open by themselves wait until it is read.</summary>
    static IEnumerator Say(string word, Page_City home, CityActionData action)
    {
        Permanent_FloatTips.instance.AddFloatTips(Key, word);
        yield return Wait.Until(static () => !Permanent_FloatTips.instance.IsShow());
        home.CompleteCityAction(action);
    }

    /// <summary>Days count from when the player was here last.</summary>
    void RemindLater()
    {
        if (GameManager.instance.Scene.CurrentSceneType < ESceneType.LoginScene) return;
        string text = GameManager.instance.Localize.GetLocalizeValue("push_005");
        foreach ((ENotificationType type, int days) in Reminders) SetNotification(type, text, TimeSpan.FromDays(days));
    }

    /// <summary>Of all notices whose time has come only the latest is worth a word.</summary>
    (ENotificationType Type, string Text)? TakeDue()
    {
        long now = Device.UnixTime;
        ENotificationType[] due = [.. waiting.Where(notice => notice.Value.Time <= now).OrderBy(notice => notice.Value.Time).Select(notice => notice.Key)];
        (ENotificationType, string)? latest = due.Length > 0 ? (due[^1], waiting[due[^1]].Text) : null;
        foreach (ENotificationType type in due) waiting.Remove(type);
        Keep();
        return latest;
    }

    void Keep()
    {
        next = waiting.Count > 0 ? waiting.Values.Min(notice => notice.Time) : long.MaxValue;
        MemoryHelper.SetValue(Key, JsonHelper.SerializeObject(waiting));
    }

    sealed class Notice
    {
        /// <summary>Seconds since 1970.</summary>
        public long Time;
        public string Text = "";
    }
}
