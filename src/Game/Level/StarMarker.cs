/*
 * Light starts the star's motion, particle burst and sound together, while Dim resets the motion
 * and leaves the burst alone.
 */
namespace Hedgerow;

/// <summary>A star beside the score bar.</summary>
public sealed class StarMarker : Component
{
    [Node("")] MotionPlayer motion = null!;
    [Node("Burst")] Particles burst = null!;

    public void Light()
    {
        motion.Play("light");
        burst.Play();
        GameManager.instance.Audio.PlayAudio("sfx_starlighten");
    }

    public void Dim() => motion.Reset();
}
