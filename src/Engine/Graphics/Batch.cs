using System.Numerics;

namespace Engine;

/// <summary>Collects the quads of a frame and merges consecutive ones that share a texture into one draw call.</summary>
public sealed class Batch
{
    Vertex[] vertices = new Vertex[4096];
    DrawCall[] calls = new DrawCall[64];
    int quads;
    int callCount;

    /// <summary>The transform from the coordinates of the current visual to the world.</summary>
    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    /// <summary>The opacity applied to every quad that is added.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>The paint of a motion, applied on top of every quad that is added.</summary>
    public Paint? Over { get; set; }

    /// <summary>The texture for areas of plain colour.</summary>
    public Texture White { get; set; } = null!;

    internal int Clip { get; set; }

    public int QuadCount => quads;
    public int CallCount => callCount;
    public ReadOnlySpan<Vertex> Vertices => vertices.AsSpan(0, quads * 4);
    public ReadOnlySpan<DrawCall> Calls => calls.AsSpan(0, callCount);

    public void Clear() => quads = callCount = Clip = 0;

    /// <summary>Draws a sprite into a rectangle.</summary>
    public void Sprite(Sprite sprite, Vector2 min, Vector2 max, in Paint paint)
    {
        Vector2 size = max - min;
        Quad(sprite.Texture, min + size * sprite.DrawnMin, min + size * sprite.DrawnMax, sprite.UvMin, sprite.UvMax, sprite.DrawnMin, sprite.DrawnMax, paint);
    }

    /// <summary>Draws only a part of a sprite, given by two corners as fractions of its size.</summary>
    public void Part(Sprite sprite, Vector2 min, Vector2 max, Vector2 from, Vector2 to, in Paint paint)
    {
        from = Vector2.Max(from, sprite.DrawnMin);
        to = Vector2.Min(to, sprite.DrawnMax);
        if (to.X <= from.X || to.Y <= from.Y) return;
        Vector2 size = max - min;
        Quad(sprite.Texture, min + size * from, min + size * to, UvAt(sprite, from), UvAt(sprite, to), from, to, paint);
    }

    /// <summary>Draws a nine-slice sprite, whose edges keep their shape when it is stretched.</summary>
    /// <param name="unit">The size of a canvas unit in the current coordinates.</param>
    public void Sliced(Sprite sprite, Vector2 min, Vector2 max, in Paint paint, float unit)
    {
        Vector2 size = max - min;
        Vector4 border = sprite.Border * unit;
        // If opposite edges don't fit side by side, all edges shrink by the same factor.
        float squeeze = MathF.Min(1, MathF.Min(size.X / MathF.Max(border.X + border.Z, 0.001f), size.Y / MathF.Max(border.Y + border.W, 0.001f)));
        border *= squeeze;
        // The texture doesn't contain the sprite's empty margins: another picture lies there.
        Vector2 low = Vector2.Min(sprite.DrawnMin, new Vector2(sprite.Border.X, sprite.Border.Y) / sprite.Size);
        Vector2 high = Vector2.Min(Vector2.One - sprite.DrawnMax, new Vector2(sprite.Border.Z, sprite.Border.W) / sprite.Size);
        Vector2 from = min + low * sprite.Size * unit * squeeze, to = max - high * sprite.Size * unit * squeeze;
        Span<float> x = [from.X, min.X + border.X, max.X - border.Z, to.X];
        Span<float> y = [from.Y, min.Y + border.Y, max.Y - border.W, to.Y];
        Span<float> u = [low.X, sprite.Border.X / sprite.Size.X, 1 - sprite.Border.Z / sprite.Size.X, 1 - high.X];
        Span<float> v = [low.Y, sprite.Border.Y / sprite.Size.Y, 1 - sprite.Border.W / sprite.Size.Y, 1 - high.Y];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                var corner = new Vector2(x[column], y[row]);
                var opposite = new Vector2(x[column + 1], y[row + 1]);
                if (opposite.X - corner.X <= 0 || opposite.Y - corner.Y <= 0) continue;
                Quad(sprite.Texture, corner, opposite, UvAt(sprite, new Vector2(u[column], v[row])), UvAt(sprite, new Vector2(u[column + 1], v[row + 1])),
                    (corner - min) / size, (opposite - min) / size, paint);
            }
        }
    }

    /// <summary>Draws a sector of a sprite, clockwise from the top. An amount of 1 is the full turn.</summary>
    public void Pie(Sprite sprite, Vector2 min, Vector2 max, float amount, in Paint paint)
    {
        if (amount <= 0) return;
        if (amount >= 1)
        {
            Sprite(sprite, min, max, paint);
            return;
        }
        // The corners of the rectangle are at the odd eighths of a turn.
        var middle = new Vector2(0.5f, 0.5f);
        Vector2 last = Rim(0);
        float at = 0;
        while (at < amount)
        {
            float next = MathF.Min(amount, (MathF.Floor((at + 0.125f) * 4 + 0.0001f) + 1) / 4 - 0.125f);
            Vector2 point = Rim(next);
            Vector2 size = max - min;
            Free(sprite.Texture, min + size * middle, min + size * last, min + size * point, min + size * point,
                UvAt(sprite, middle), UvAt(sprite, last), UvAt(sprite, point), UvAt(sprite, point), paint);
            (last, at) = (point, next);
        }

        static Vector2 Rim(float turn)
        {
            (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
            return new Vector2(0.5f, 0.5f) + new Vector2(sin, cos) / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)) / 2;
        }
    }

    /// <summary>Fills a rectangle with colour.</summary>
    public void Fill(Vector2 min, Vector2 max, in Paint paint) =>
        Quad(White, min, max, new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, Vector2.One, paint);

    /// <summary>Draws a part of a texture into a rectangle. The last two corners are its position within the whole picture, from 0 to 1.</summary>
    public void Quad(Texture texture, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, Vector2 localMin, Vector2 localMax, in Paint paint)
    {
        Span<Vertex> corners = Next(texture);
        Matrix3x2 m = Transform;
        (uint color, uint effects) = Mixed(paint);
        corners[0] = new Vertex { Position = Vector2.Transform(min, m), Uv = uvMin, Local = localMin, Color = color, Effects = effects };
        corners[1] = new Vertex
        {
            Position = Vector2.Transform(new Vector2(max.X, min.Y), m), Uv = new Vector2(uvMax.X, uvMin.Y),
            Local = new Vector2(localMax.X, localMin.Y), Color = color, Effects = effects,
        };
        corners[2] = new Vertex { Position = Vector2.Transform(max, m), Uv = uvMax, Local = localMax, Color = color, Effects = effects };
        corners[3] = new Vertex
        {
            Position = Vector2.Transform(new Vector2(min.X, max.Y), m), Uv = new Vector2(uvMin.X, uvMax.Y),
            Local = new Vector2(localMin.X, localMax.Y), Color = color, Effects = effects,
        };
    }

    /// <summary>Draws a quad with any four corners.</summary>
    public void Free(Texture texture, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD, in Paint paint)
    {
        Span<Vertex> corners = Next(texture);
        (uint color, uint effects) = Mixed(paint);
        corners[0] = new Vertex { Position = Vector2.Transform(a, Transform), Uv = uvA, Color = color, Effects = effects };
        corners[1] = new Vertex { Position = Vector2.Transform(b, Transform), Uv = uvB, Color = color, Effects = effects };
        corners[2] = new Vertex { Position = Vector2.Transform(c, Transform), Uv = uvC, Color = color, Effects = effects };
        corners[3] = new Vertex { Position = Vector2.Transform(d, Transform), Uv = uvD, Color = color, Effects = effects };
    }

    /// <summary>Adds quads unchanged from an earlier frame.</summary>
    public void Again(Texture texture, ReadOnlySpan<Vertex> corners) => corners.CopyTo(Next(texture, corners.Length / 4));

    /// <summary>Changes the colour of the upper corners of the last quad, for gradients.</summary>
    public void TintTop(in Paint paint)
    {
        Span<Vertex> corners = LastQuad;
        corners[2].Color = corners[3].Color = Mixed(paint).Color;
    }

    /// <summary>The corners of the last quad, for giving each its own colour.</summary>
    public Span<Vertex> LastQuad => vertices.AsSpan(quads * 4 - 4, 4);

    /// <summary>Converts a position within a sprite, as a fraction of its size, to texture coordinates.</summary>
    public static Vector2 UvAt(Sprite sprite, Vector2 share) =>
        sprite.UvMin + (share - sprite.DrawnMin) / (sprite.DrawnMax - sprite.DrawnMin) * (sprite.UvMax - sprite.UvMin);

    (uint Color, uint Effects) Mixed(in Paint paint)
    {
        if (Over is null) return (paint.Tint.Faded(Alpha).Packed(paint.Glow), Effects(paint));
        Paint mixed = paint.Over(Over.Value);
        return (mixed.Tint.Faded(Alpha).Packed(mixed.Glow), Effects(mixed));
    }

    /// <summary>Packs the effects into one byte each. At a shine of 1 the band of light has left the picture, which is stored as 0, none.</summary>
    static uint Effects(in Paint paint) =>
        Byte(paint.Grey) | Byte(paint.Flash) << 8 | (paint.Shine is > 0 and < 1 ? Byte(paint.Shine) << 16 | Angle(paint.ShineAngle) << 24 : 0);

    static uint Angle(float degrees) => degrees == 0 ? Paint.DefaultShineAngle : (uint)Math.Clamp(degrees, 1, 179);

    static uint Byte(float share) => (uint)(Math.Clamp(share, 0, 1) * 255 + 0.5f);

    Span<Vertex> Next(Texture texture, int added = 1)
    {
        if (callCount == 0 || calls[callCount - 1].Texture != texture.Id || calls[callCount - 1].Clip != Clip)
        {
            if (callCount == calls.Length) Array.Resize(ref calls, callCount * 2);
            calls[callCount++] = new DrawCall { Texture = texture.Id, FirstQuad = quads, Clip = Clip };
        }
        calls[callCount - 1].Quads += added;
        quads += added;
        if (vertices.Length < quads * 4) Array.Resize(ref vertices, Math.Max(vertices.Length * 2, quads * 4));
        return vertices.AsSpan((quads - added) * 4, added * 4);
    }
}
