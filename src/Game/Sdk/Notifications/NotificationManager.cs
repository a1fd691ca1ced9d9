using System.Collections;

namespace Hedgerow;

/// <summary>Types of notifications. Their values are the IDs.</summary>
public enum ENotificationType
{
    /// <summary>All lives are restored.</summary>
    energy = 10000,

    /// <summary>The player has not played for some days.</summary>
    online_3, online_5, online_7, online_10, online_20,

    test1, test2, test3, test4,
}

/// <summary>Schedules reminders when the player leaves, and shows the latest missed notification when the player returns.</summary>
[AutoCreateOnGameStart(Priority = 100)]
public sealed class NotificationManager : SingletonBehaviour<NotificationManager>
{
    static readonly (ENotificationType Type, int Days)[] Reminders =
    [
        (ENotificationType.online_3, 3), (ENotificationType.online_5, 5), (ENotificationType.online_7, 7),
        (ENotificationType.online_10, 10), (ENotificationType.online_20, 20),
    ];

    /// <summary>The latest notification that was due while the game was closed.</summary>
    (ENotificationType Type, string Text)? missed;

    /// <summary>This machine's notifications.</summary>
    public NotificationBase Notification { get; private set; } = null!;

    public void Logout() => Notification.CancelAllNotifications();

    protected override void Created()
    {
        base.Created();
        DesktopNotifications desktop = Node.Add(new DesktopNotifications());
        Notification = desktop;
        Notification.Init();
        missed = desktop.Missed;
        this.Subscribe(DispatcherName.SCENE_LOAD_COMPLETE, ShowMissed);
        GameManager.instance.HandleOnLoseFocus += ScheduleReminders;
        GameManager.instance.HandleOnQuit += ScheduleReminders;
        this.OnDestroyed(() => GameManager.instance.HandleOnLoseFocus -= ScheduleReminders);
        this.OnDestroyed(() => GameManager.instance.HandleOnQuit -= ScheduleReminders);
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
        Permanent_FloatTips.instance.AddFloatTips(nameof(NotificationManager), word);
        yield return Wait.Until(static () => !Permanent_FloatTips.instance.IsShow());
        home.CompleteCityAction(action);
    }

    /// <summary>Schedules the reminders, counted from the time when the player leaves.</summary>
    void ScheduleReminders()
    {
        if (GameManager.instance.Scene.CurrentSceneType < ESceneType.LoginScene) return;
        string text = GameManager.instance.Localize.GetLocalizeValue("push_005");
        foreach ((ENotificationType type, int days) in Reminders)
            Notification.SetNotification(type, GameConfig.Current.AppName, text, Device.UnixTime + days * TimeSpan.SecondsPerDay);
    }
}
