namespace Hedgerow;

/// <summary>Fades its node in when it becomes active, and out when it becomes inactive. When its page disappears, it does so with the page.</summary>
public sealed class Fading : Component
{
    /// <summary>The duration of a fade in seconds.</summary>
    public const float Time = 0.15f;

    Tween? fade;
    bool hasLeftWithPage;

    /// <summary>Seconds until the node fades in. With a pause, a busy indicator isn't seen if the reply arrives within a few frames.</summary>
    public float Pause { get; set; }

    protected override void Enabled()
    {
        if (!hasLeftWithPage)
        {
            FadeTo(1).After(Pause);
            return;
        }
        Node.Alpha = 1;
        // If the page hides the part right away, nobody has seen it, so it mustn't fade out.
        fade = Delay(0, () => Show(1));
    }

    protected override void Disabled()
    {
        hasLeftWithPage = Node.IsActive;
        if (!hasLeftWithPage)
        {
            FadeTo(0);
            return;
        }
        fade?.Kill();
        Node.InactiveAlpha = 0;
    }

    Tween FadeTo(float target)
    {
        fade?.Kill();
        Show(Node.InactiveAlpha);
        return fade = Tween.Value(Node, Node.InactiveAlpha, target, Time, Show).Ease(Eases.Linear);
    }

    void Show(float alpha)
    {
        Node.InactiveAlpha = alpha;
        // A hidden page may become visible before it is active. A part that has gone must not be seen there before it fades in again.
        if (Node.IsActive || alpha == 0) Node.Alpha = alpha;
    }
}
