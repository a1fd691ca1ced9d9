namespace Hedgerow;

/// <summary>The permissions that the player has granted on this machine.</summary>
public static class PermissionManager
{
    /// <summary>Whether the game may show notifications. Always allowed on desktops, but developers can switch it off to test the request.</summary>
    public static bool IsNotificationEnabled
    {
        get => MemoryHelper.GetBool("NotificationEnabled", otherwise: true);
        set => MemoryHelper.SetValue("NotificationEnabled", value);
    }

    /// <summary>Opens the settings where notifications are allowed. Here it allows them directly.</summary>
    public static void IntentToNotification() => IsNotificationEnabled = true;
}
