using System.Collections;

namespace Hedgerow;

/// <summary>Types of scheduled notifications. There is at most one of each type: a new one replaces the old one.</summary>
public enum ENotificationType
{
    /// <summary>All lives are restored.</summary>
    energy = 10000,

    /// <summary>The player has not played for some days.</summary>
    online_3, online_5, online_7, online_10, online_20,

    test1, test2, test3, test4,
}

/// <summary>Local notifications. They appear on the desktop while the game is in the background.
/// If any were due while it was closed, the next start shows the latest.</summary>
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

    /// <summary>The latest notification that was due while the game was closed.</summary>
    (ENotificationType Type, string Text)? missed;

    /// <summary>Schedules a notification.</summary>
    public void SetNotification(ENotificationType type, string text, TimeSpan after)
    {
        waiting[type] = new Notice { Time = Device.UnixTime + (long)after.TotalSeconds, Text = text };
        Save();
    }

    public void CancelNotification(ENotificationType type)
    {
        if (waiting.Remove(type)) Save();
    }

    public void CancelAllNotifications()
    {
        waiting.Clear();
        Save();
    }

    public void Logout() => CancelAllNotifications();

    protected override void Created()
    {
        base.Created();
        waiting = JsonHelper.DeserializeObject<Dictionary<ENotificationType, Notice>>(MemoryHelper.GetString(Key)) ?? [];
        missed = TakeDue();
        this.Subscribe(DispatcherName.SCENE_LOAD_COMPLETE, ShowMissed);
        GameManager.instance.HandleOnLoseFocus += ScheduleReminders;
        GameManager.instance.HandleOnQuit += ScheduleReminders;
        Node.World.Rests += ShowDueNotification;
        this.OnDestroyed(() => GameManager.instance.HandleOnLoseFocus -= ScheduleReminders);
        this.OnDestroyed(() => GameManager.instance.HandleOnQuit -= ScheduleReminders);
        this.OnDestroyed(() => Node.World.Rests -= ShowDueNotification);
    }

    protected override void Update() => ShowDueNotification();

    void ShowDueNotification()
    {
        // No notifications while the player is looking at the game.
        if (Device.UnixTime < next || TakeDue() is not { } due || Node.World.Input.Now.HasFocus || !PermissionManager.IsNotificationEnabled) return;
        Device.Notify(GameConfig.Current.AppName, due.Text);
        Node.World.Backend.RequestAttention();
    }

    void ShowMissed()
    {
        if (missed is var (type, text) && GameManager.instance.Window.GetUIBase<Page_City>() is { } home)
        {
            // The player is back already, so replace the reminder with another text.
            bool isReminder = Array.Exists(Reminders, reminder => reminder.Type == type);
            string word = isReminder ? GameManager.instance.Localize.GetLocalizeValue("push_missed") : text;
            home.AddCityAction(ECityActionId.ShowNotice, ECityActionType.Normal, action => home.Run(Say(word, home, action)));
        }
        missed = null;
    }

    /// <summary>Shows a text. Pages that open automatically wait until it has disappeared.</summary>
    static IEnumerator Say(string word, Page_City home, CityActionData action)
    {
        Permanent_FloatTips.instance.AddFloatTips(Key, word);
        yield return Wait.Until(static () => !Permanent_FloatTips.instance.IsShow());
        home.CompleteCityAction(action);
    }

    /// <summary>Schedules the reminders, counted from the time when the player leaves.</summary>
    void ScheduleReminders()
    {
        if (GameManager.instance.Scene.CurrentSceneType < ESceneType.LoginScene) return;
        string text = GameManager.instance.Localize.GetLocalizeValue("push_005");
        foreach ((ENotificationType type, int days) in Reminders) SetNotification(type, text, TimeSpan.FromDays(days));
    }

    /// <summary>Removes all notifications that are due and returns only the latest one.</summary>
    (ENotificationType Type, string Text)? TakeDue()
    {
        long now = Device.UnixTime;
        ENotificationType[] due = [.. waiting.Where(notice => notice.Value.Time <= now).OrderBy(notice => notice.Value.Time).Select(notice => notice.Key)];
        (ENotificationType, string)? latest = due.Length > 0 ? (due[^1], waiting[due[^1]].Text) : null;
        foreach (ENotificationType type in due) waiting.Remove(type);
        Save();
        return latest;
    }

    void Save()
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
