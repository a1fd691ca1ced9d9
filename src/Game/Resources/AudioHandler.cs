namespace Hedgerow;

/// <summary>Plays music and sounds.</summary>
public class AudioHandler : Component
{
    public virtual void LogOut() { }
}
