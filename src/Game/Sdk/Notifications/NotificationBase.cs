namespace Hedgerow;

/// <summary>The state of a notification.</summary>
public enum ENotificationStatus { Unknown, Scheduled, Displayed }

/// <summary>A system that shows local notifications. There is at most one of each type: a new one replaces the old one.</summary>
public abstract class NotificationBase : Component
{
    public abstract void Init();

    /// <summary>Schedules a notification.</summary>
    /// <param name="fireTime">The time at which it appears, in seconds since 1970.</param>
    /// <param name="repeatInterval">Not used: every notification appears once.</param>
    public abstract void SetNotification(ENotificationType id, string title, string text, long fireTime, TimeSpan? repeatInterval = null);

    public abstract ENotificationStatus CheckScheduledNotificationStatus(ENotificationType id);

    /// <summary>Removes a notification from the desktop.</summary>
    public abstract void CancelDisplayedNotification(ENotificationType id);

    /// <summary>Removes a notification, whether it is still to come or already displayed.</summary>
    public abstract void CancelNotification(ENotificationType id);

    public abstract void CancelScheduledNotification(ENotificationType id);

    public abstract void CancelAllDisplayedNotifications();

    public abstract void CancelAllNotifications();

    public abstract void CancelAllScheduledNotifications();
}
