using System.Numerics;

namespace Hedgerow;

/// <summary>
/// The picture of a garden, alive: where a <see cref="Breeze"/> blows, the picture itself gives way.
/// The template "Garden_" with the picture's name, in content/templates/home/gardens.xml, says where that is, and what else lives there.
/// </summary>
public sealed class GardenPicture : Visual
{
    /// <summary>Width and height of the small pieces that move against each other, in canvas units.</summary>
    const float CellSize = 40;

    /// <summary>How the wind travels over the garden: by how much a place is behind one that is a unit further left or lower.</summary>
    static readonly Vector2 WaveLag = new(0.011f, 0.007f);

    /// <summary>Slower waves let the wind rise and fall.</summary>
    const float GustPace = 0.45f, GustLag = 0.003f;

    Joint[] joints = [];

    /// <summary>The cells by their lower left joint: first those that move.</summary>
    int[] cells = [];
    int columns, movingCells;
    Sprite? sprite;
    Node? life;
    float time;

    /// <summary>Shows a garden by the name of its picture.</summary>
    public void Show(string name)
    {
        Sprite? found = SpriteLoader.instance.GetSprite(name, Node);
        if (found is null || found == sprite) return;
        sprite = found;
        Node.AddBox().Size = found.Size;
        life?.Destroy();
        life = ResourceManager.instance.LoadGameObject("Garden_" + name, Node);
        Weave();
    }

    protected override void Update()
    {
        // Very tall screens need more garden than was painted.
        float scale = MathF.Max(1, (Node.GetAbove<RootCanvas>()?.Size.Y ?? 0) / Node.Box!.Height);
        if (Node.Scale.Y != scale) Node.Scale = new Vector2(scale);
    }

    protected override void Animate()
    {
        time += Node.World.Delta;
        for (int i = 0; i < joints.Length; i++)
        {
            ref Joint joint = ref joints[i];
            if (joint.Sway == Vector2.Zero) continue;
            float lag = Vector2.Dot(joint.Rest, WaveLag);
            float gust = 0.7f + 0.3f * MathF.Sin(time * GustPace - joint.Rest.X * GustLag);
            (float sideways, float upwards) = MathF.SinCos(time * joint.Turn - lag);
            joint.Place = joint.Rest + joint.Sway * gust * new Vector2(sideways, upwards);
        }
    }

    protected override void Draw(Batch batch)
    {
        if (sprite is null) return;
        // What moves is drawn over the whole picture. Where that is half clear one would see both, so it is put together from its cells.
        bool isSolid = batch.Alpha >= 1;
        if (isSolid) batch.Sprite(sprite, Node.Box!.Min, Node.Box.Max, Paint);
        foreach (int cell in cells.AsSpan(0, isSolid ? movingCells : cells.Length))
        {
            ref Joint a = ref joints[cell], b = ref joints[cell + 1], c = ref joints[cell + columns + 1], d = ref joints[cell + columns];
            batch.Free(sprite.Texture, a.Place, b.Place, c.Place, d.Place, a.Uv, b.Uv, c.Uv, d.Uv, Paint);
        }
    }

    /// <summary>Lays a net over the picture and finds out which of its cells ever move.</summary>
    void Weave()
    {
        Breeze[] breezes = [.. life?.GetAll<Breeze>() ?? []];
        Vector2 size = sprite!.Size, min = Node.Box!.Min;
        columns = (int)MathF.Ceiling(size.X / CellSize) + 1;
        int rows = (int)MathF.Ceiling(size.Y / CellSize) + 1;
        joints = new Joint[columns * rows];
        for (int i = 0; i < joints.Length; i++)
        {
            var share = new Vector2(i % columns / (columns - 1f), i / columns / (rows - 1f));
            Vector2 rest = min + share * size;
            joints[i] = new Joint { Rest = rest, Place = rest, Uv = Batch.UvAt(sprite, share) };
            float most = 0;
            foreach (Breeze breeze in breezes)
            {
                float reach = breeze.ReachAt(rest);
                if (reach <= most) continue;
                most = reach;
                joints[i].Sway = breeze.Sway * reach;
                joints[i].Turn = breeze.Pace * MathF.Tau;
            }
        }
        List<int> moving = [], still = [];
        for (int row = 0; row < rows - 1; row++)
        {
            for (int i = row * columns; i < row * columns + columns - 1; i++)
                (Moves(i) || Moves(i + 1) || Moves(i + columns) || Moves(i + columns + 1) ? moving : still).Add(i);
        }
        movingCells = moving.Count;
        cells = [.. moving, .. still];
    }

    bool Moves(int joint) => joints[joint].Sway != Vector2.Zero;

    /// <summary>A knot of the net.</summary>
    struct Joint
    {
        public Vector2 Rest, Place, Uv, Sway;
        public float Turn;
    }
}
