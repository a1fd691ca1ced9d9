/*
 * Starts voices and moves their volumes in a straight line: FadeTo records a target and a speed,
 * and each Step brings the voices closer, then steps the audio itself.
 */
namespace Engine;

/// <summary>All voices of a world: starts sounds and fades them.</summary>
public sealed class Sounds
{
    readonly IAudio audio;
    readonly List<Fade> fades = [];

    internal Sounds(IAudio audio) => this.audio = audio;

    /// <summary>Plays a sound.</summary>
    public IVoice Play(AudioClip clip, float volume = 1, float pitch = 1, bool loop = false) => audio.Play(clip, volume, pitch, loop);

    /// <summary>Brings a voice to another volume; one that arrives at silence stops.</summary>
    public void FadeTo(IVoice voice, float volume, float seconds)
    {
        // A new fade replaces the voice's old one, so two never pull at the same volume.
        fades.RemoveAll(fade => fade.Voice == voice);
        // From 1 to 0 in 2 seconds gives a speed of 0.5 a second. The minimum avoids dividing by
        // zero.
        fades.Add(new Fade(voice, volume, MathF.Abs(volume - voice.Volume) / MathF.Max(seconds, 0.001f)));
    }

    internal void Step(float seconds)
    {
        // Runs backwards because finished fades are removed on the way.
        for (int i = fades.Count - 1; i >= 0; i--)
        {
            Fade fade = fades[i];
            float left = fade.Target - fade.Voice.Volume, change = fade.Speed * seconds;
            if (MathF.Abs(left) > change)
            {
                fade.Voice.Volume += MathF.Sign(left) * change;
                continue;
            }
            fade.Voice.Volume = fade.Target;
            if (fade.Target <= 0) fade.Voice.Stop();
            fades.RemoveAt(i);
        }
        audio.Step();
    }

    readonly record struct Fade(IVoice Voice, float Target, float Speed);
}
