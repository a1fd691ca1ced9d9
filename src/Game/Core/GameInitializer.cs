namespace Hedgerow;

/// <summary>Brings the game up, step by step.</summary>
public class GameInitializer : Component
{
    public virtual void LogOut() { }
}
