namespace Hedgerow;

/// <summary>Darkens the picture around the game in a wide window as much as its own image darkens the game.</summary>
public sealed class LetterboxShade : Component
{
    /// <summary>Opacity of the outer shade when the inner one is opaque. It is lower because the outer picture is already dim.</summary>
    const float Darkness = 0.7f;

    Visual? shade;

    protected override void LateUpdate()
    {
        shade ??= Node.Get<Visual>();
        if (shade is not null) Node.World.Renderer.Letterbox.Darken(this, shade.Color.A * Node.Alpha * Darkness);
    }

    protected override void Disabled() => Node.World.Renderer.Letterbox.Darken(this, 0);
}
