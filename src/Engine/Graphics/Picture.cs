using System.Numerics;

namespace Engine;

/// <summary>Shows one sprite; a motion may show another in its place for a while.</summary>
public abstract class SpriteVisual : Visual
{
    string? otherName;
    Sprite? other;

    public Sprite? Sprite { get; set; }

    /// <summary>What is shown right now.</summary>
    protected Sprite? Shown
    {
        get
        {
            if (Node.Pose?.Sprite is not { } name) return Sprite;
            if (name != otherName) (otherName, other) = (name, Node.World.FindSprite(name));
            return other;
        }
    }
}

/// <summary>A sprite that stands in the world at its own size, like a piece on a board.</summary>
public sealed class Picture : SpriteVisual
{
    /// <summary>Size to stretch a sliced sprite to, in canvas units; none draws it as it is.</summary>
    public Vector2? Size { get; set; }

    /// <summary>What is drawn of a large sprite that is mostly clear, as shares of it; none draws all.</summary>
    public (Vector2 From, Vector2 To)[]? Parts { get; set; }

    protected internal override void Draw(Batch batch)
    {
        if (Shown is not { } sprite) return;
        // Outside a canvas the node measures in world units.
        float unit = Node.Box is null ? 0.01f : 1;
        Vector2 size = (Size ?? sprite.Size) * unit;
        Vector2 min = -sprite.Pivot * size;
        if (Parts is not null)
            foreach ((Vector2 from, Vector2 to) in Parts) batch.Part(sprite, min, min + size, from, to, Paint);
        else if (Size is not null && sprite.IsSliced) batch.Sliced(sprite, min, min + size, Paint, unit);
        else batch.Sprite(sprite, min, min + size, Paint);
    }
}

/// <summary>A sprite that fills the rectangle of its node.</summary>
public sealed class Image : SpriteVisual
{
    /// <summary>How it fills its rectangle.</summary>
    public ImageFit Fit { get; set; }

    /// <summary>How much of it is shown, for the fits that fill up.</summary>
    public float Amount { get; set; } = 1;

    /// <summary>Gives its rectangle the size of the sprite.</summary>
    public void TakeNativeSize()
    {
        if (Sprite is not null && Node.Box is { } box) box.Size = Sprite.Size;
    }

    protected internal override void Draw(Batch batch)
    {
        if (Node.Box is not { } box) return;
        Vector2 min = box.Min, max = box.Max;
        if (Shown is not { } sprite)
        {
            batch.Fill(min, max, Paint);
            return;
        }
        switch (Fit)
        {
            case ImageFit.Stretch when sprite.IsSliced:
                batch.Sliced(sprite, min, max, Paint, 1);
                break;
            case ImageFit.Stretch:
                batch.Sprite(sprite, min, max, Paint);
                break;
            case ImageFit.Contain:
            case ImageFit.Cover:
                (min, max) = Fitted(sprite.Size, min, max, Fit == ImageFit.Cover);
                batch.Sprite(sprite, min, max, Paint);
                break;
            case ImageFit.FillRight:
                batch.Part(sprite, min, max, Vector2.Zero, new Vector2(Amount, 1), Paint);
                break;
            case ImageFit.FillUp:
                batch.Part(sprite, min, max, Vector2.Zero, new Vector2(1, Amount), Paint);
                break;
            case ImageFit.FillRound:
                batch.Pie(sprite, min, max, Amount, Paint);
                break;
        }
    }

    static (Vector2 Min, Vector2 Max) Fitted(Vector2 size, Vector2 min, Vector2 max, bool cover)
    {
        Vector2 room = (max - min) / size;
        Vector2 half = size * (cover ? MathF.Max(room.X, room.Y) : MathF.Min(room.X, room.Y)) / 2;
        Vector2 middle = (min + max) / 2;
        return (middle - half, middle + half);
    }
}

public enum ImageFit
{
    /// <summary>Over the whole rectangle; sliced sprites keep their edges.</summary>
    Stretch,

    /// <summary>As large as it fits, keeping its shape.</summary>
    Contain,

    /// <summary>So large that nothing shows around it, keeping its shape.</summary>
    Cover,

    /// <summary>From the left as far as its amount.</summary>
    FillRight,

    /// <summary>From below as far as its amount.</summary>
    FillUp,

    /// <summary>Clockwise from the top as far as its amount.</summary>
    FillRound,
}
