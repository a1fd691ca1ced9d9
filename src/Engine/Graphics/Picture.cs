using System.Numerics;

namespace Engine;

/// <summary>Shows one sprite. A motion can replace it temporarily.</summary>
public abstract class SpriteVisual : Visual
{
    string? otherName;
    Sprite? other;

    public Sprite? Sprite { get; set; }

    /// <summary>The sprite that is currently visible.</summary>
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

/// <summary>A sprite drawn in the world at its native size, such as a piece on a board.</summary>
public sealed class Picture : SpriteVisual
{
    /// <summary>The size to which the sprite is stretched, in canvas units. Null keeps the native size.</summary>
    public Vector2? Size { get; set; }

    /// <summary>The parts to draw of a large, mostly transparent sprite, as fractions of its size. Null draws all of it.</summary>
    public (Vector2 From, Vector2 To)[]? Parts { get; set; }

    protected internal override void Draw(Batch batch)
    {
        if (Shown is not { } sprite) return;
        // Outside a canvas, the node uses world units.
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
    public ImageFit Fit { get; set; }

    /// <summary>The fraction that is visible, for the fits that show only a part.</summary>
    public float Amount { get; set; } = 1;

    /// <summary>Resizes the rectangle to the native size of the sprite.</summary>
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
    /// <summary>Fills the whole rectangle. Sliced sprites keep the shape of their edges.</summary>
    Stretch,

    /// <summary>As large as possible within the rectangle, keeping the aspect ratio.</summary>
    Contain,

    /// <summary>Covers the whole rectangle, keeping the aspect ratio.</summary>
    Cover,

    /// <summary>Visible from the left edge up to <see cref="Image.Amount"/>.</summary>
    FillRight,

    /// <summary>Visible from the bottom edge up to <see cref="Image.Amount"/>.</summary>
    FillUp,

    /// <summary>Visible clockwise from the top up to <see cref="Image.Amount"/>.</summary>
    FillRound,
}
