namespace Hedgerow;

/// <summary>What the player lets the game do on this machine.</summary>
public static class PermissionManager
{
    /// <summary>Whether the game may show notices. Desktops never refuse; developers switch it off to see how the game asks.</summary>
    public static bool IsNotificationEnabled
    {
        get => MemoryHelper.GetBool("NotificationEnabled", otherwise: true);
        set => MemoryHelper.SetValue("NotificationEnabled", value);
    }

    /// <summary>Leads the player to where notices are allowed. Here that is done at once.</summary>
    public static void IntentToNotification() => IsNotificationEnabled = true;
}
