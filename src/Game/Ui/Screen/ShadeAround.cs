namespace Hedgerow;

/// <summary>Lets the picture around the game lie in the same shade as what this picture darkens within it.</summary>
public sealed class ShadeAround : Component
{
    /// <summary>How dark it makes the picture around when it is solid. That one is dim by itself.</summary>
    const float Darkness = 0.7f;

    Visual? shade;

    protected override void LateUpdate()
    {
        shade ??= Node.Get<Visual>();
        if (shade is not null) Node.World.Renderer.Surround.Darken(this, shade.Color.A * Node.Alpha * Darkness);
    }

    protected override void Disabled() => Node.World.Renderer.Surround.Darken(this, 0);
}
