namespace Hedgerow;

/// <summary>The target of an <see cref="AlphaAnimation"/>: an element of a page, or a sprite in the world.</summary>
public enum EAlphaComponentType { Graphic, SpriteRenderer }

/// <summary>Fades its node's visual out and in continuously while it is active.</summary>
public sealed class AlphaAnimation : Component
{
    Tween? pulse;

    public EAlphaComponentType AlphaComponentType { get; set; }

    /// <summary>Seconds from opaque to transparent.</summary>
    public float Time { get; set; } = 1;

    public void SetAlphaComponentType(EAlphaComponentType alphaComponentType)
    {
        AlphaComponentType = alphaComponentType;
        Restart();
    }

    protected override void Enabled() => Restart();

    protected override void Disabled() => pulse?.Kill();

    void Restart()
    {
        pulse?.Kill();
        Visual? target = AlphaComponentType switch
        {
            EAlphaComponentType.Graphic => Node.Components.OfType<Visual>().FirstOrDefault(visual => visual is not Picture),
            EAlphaComponentType.SpriteRenderer => Node.Get<Picture>(),
            _ => null,
        };
        if (target is null) return;
        target.SetAlpha(1);
        pulse = Tween.Value(Node, 1, 0, Time, target.SetAlpha).Loop(backAndForth: true);
    }
}
