namespace Hedgerow;

/// <summary>What the player lets the game do on this machine.</summary>
public static class PermissionManager
{
    /// <summary>Whether the game may show notices. Desktops never refuse.</summary>
    public static bool IsNotificationEnabled { get; internal set; } = true;
}
