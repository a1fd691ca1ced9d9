namespace Hedgerow;

/// <summary>Plays music and sounds.</summary>
public class AudioHandler : Component
{
    public virtual void PlayAudio(string audioName) { }

    public void StopAllAudio() { }

    public void PlayCurrentSceneBgMusic() { }

    public virtual void LogOut() { }
}
