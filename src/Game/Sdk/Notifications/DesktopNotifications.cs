namespace Hedgerow;

/// <summary>The notifications of desktops, which can't schedule any themselves. They appear while the game runs in the background.
/// Those that were due while it was closed are never displayed: the next start finds the latest in <see cref="Missed"/>.</summary>
public sealed class DesktopNotifications : NotificationBase
{
    internal const string Key = "Notices";

    /// <summary>The actions that remove the notifications on the desktop.</summary>
    readonly Dictionary<ENotificationType, Action> displayed = [];

    Dictionary<ENotificationType, Notice> waiting = [];
    long next = long.MaxValue;

    /// <summary>The latest notification that was due while the game was closed.</summary>
    public (ENotificationType Type, string Text)? Missed { get; private set; }

    public override void Init()
    {
        waiting = JsonHelper.DeserializeObject<Dictionary<ENotificationType, Notice>>(MemoryHelper.GetString(Key)) ?? [];
        if (TakeDue() is var (id, notice)) Missed = (id, notice.Text);
        Node.World.Rests += ShowDueNotification;
        this.OnDestroyed(() => Node.World.Rests -= ShowDueNotification);
    }

    public override void SetNotification(ENotificationType id, string title, string text, long fireTime, TimeSpan? repeatInterval = null) =>
        UpdateScheduledNotification(id, new Notice { Time = fireTime, Title = title, Text = text });

    public override ENotificationStatus CheckScheduledNotificationStatus(ENotificationType id) =>
        waiting.ContainsKey(id) ? ENotificationStatus.Scheduled
        : displayed.ContainsKey(id) ? ENotificationStatus.Displayed : ENotificationStatus.Unknown;

    public override void CancelDisplayedNotification(ENotificationType id)
    {
        if (displayed.Remove(id, out Action? remove)) remove();
    }

    public override void CancelNotification(ENotificationType id)
    {
        CancelScheduledNotification(id);
        CancelDisplayedNotification(id);
    }

    public override void CancelScheduledNotification(ENotificationType id)
    {
        if (waiting.Remove(id)) Save();
    }

    public override void CancelAllDisplayedNotifications()
    {
        foreach (ENotificationType id in displayed.Keys) CancelDisplayedNotification(id);
    }

    public override void CancelAllNotifications()
    {
        CancelAllScheduledNotifications();
        CancelAllDisplayedNotifications();
    }

    public override void CancelAllScheduledNotifications()
    {
        waiting.Clear();
        Save();
    }

    protected override void Update() => ShowDueNotification();

    void UpdateScheduledNotification(ENotificationType id, Notice notification)
    {
        waiting[id] = notification;
        Save();
    }

    void ShowDueNotification()
    {
        // No notifications while the player is looking at the game.
        if (Device.UnixTime < next || TakeDue() is not var (id, due) || Node.World.Input.Now.HasFocus || !PermissionManager.IsNotificationEnabled) return;
        CancelDisplayedNotification(id);
        displayed[id] = Device.Notify(due.Title, due.Text);
        Node.World.Backend.RequestAttention();
        OnNotificationReceived(id);
    }

    static void OnNotificationReceived(ENotificationType id) => LogUtil.Log($"Notification {id} is displayed");

    /// <summary>Removes all notifications that are due and returns only the latest one.</summary>
    (ENotificationType Type, Notice Notice)? TakeDue()
    {
        long now = Device.UnixTime;
        ENotificationType[] due = [.. waiting.Where(notice => notice.Value.Time <= now).OrderBy(notice => notice.Value.Time).Select(notice => notice.Key)];
        (ENotificationType, Notice)? latest = due.Length > 0 ? (due[^1], waiting[due[^1]]) : null;
        foreach (ENotificationType id in due) waiting.Remove(id);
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
        public string Title = GameConfig.Current.AppName, Text = "";
    }
}
