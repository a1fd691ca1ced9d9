namespace Hedgerow;

/// <summary>Shows texts in the player's language.</summary>
public class LocalizeHandler : Component
{
    public virtual void LogOut() { }
}
