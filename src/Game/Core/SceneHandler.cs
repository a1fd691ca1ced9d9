namespace Hedgerow;

/// <summary>Switches from one scene to another.</summary>
public class SceneHandler : Component
{
    public virtual void LogOut() { }
}
