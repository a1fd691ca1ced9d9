namespace Hedgerow;

/// <summary>The busy indicator of a list. It only appears after a moment, because most replies arrive within a few frames.</summary>
public sealed class Sol_LoadingAni : Component
{
    const float Pause = 0.3f, FadeTime = 0.2f;

    Tween? fade;

    protected override void Enabled()
    {
        fade?.Kill();
        Node.Alpha = 0;
        fade = Node.FadeTo(1, FadeTime).After(Pause);
    }

    protected override void Disabled()
    {
        fade?.Kill();
        Node.InactiveAlpha = 1;
        fade = Node.FadeTo(0, FadeTime);
    }
}
