namespace Hedgerow;

/// <summary>Fades its node in when it becomes active, and out when it becomes inactive.</summary>
public sealed class Fading : Component
{
    const float Time = 0.15f;

    Tween? fade;

    protected override void Enabled() => FadeTo(1);

    protected override void Disabled() => FadeTo(0);

    void FadeTo(float target)
    {
        fade?.Kill();
        Show(Node.InactiveAlpha);
        fade = Tween.Value(Node, Node.InactiveAlpha, target, Time, Show).Ease(Eases.Linear);
    }

    void Show(float alpha)
    {
        Node.InactiveAlpha = alpha;
        if (Node.IsActive) Node.Alpha = alpha;
    }
}
