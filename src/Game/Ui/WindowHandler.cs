namespace Hedgerow;

/// <summary>Opens, stacks and closes the pages.</summary>
public class WindowHandler : Component
{
    public virtual void Logout() { }
}
