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

    /// <summary>What is drawn, by its lower left and upper right joint: each cell that moves, and its still neighbours in a row as one.</summary>
    (int From, int To)[] patches = [];
    int columns;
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
        foreach ((int from, int to) in patches)
        {
            ref Joint a = ref joints[from], b = ref joints[to - columns], c = ref joints[to], d = ref joints[from + columns];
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
            // Nothing lies behind the picture: its edge holds still.
            if (share.X is 0 or 1 || share.Y is 0 or 1) continue;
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
        var woven = new List<(int, int)>();
        for (int row = 0; row < rows - 1; row++)
        {
            int end = row * columns + columns - 1;
            for (int from = row * columns, to; from < end; from = to)
            {
                to = from + 1;
                while (to < end && !Moves(from) && !Moves(to)) to++;
                woven.Add((from, to + columns));
            }
        }
        patches = [.. woven];
    }

    /// <summary>Whether any corner of the cell with this lower left joint sways.</summary>
    bool Moves(int cell)
    {
        return Sways(cell) || Sways(cell + 1) || Sways(cell + columns) || Sways(cell + columns + 1);
        bool Sways(int joint) => joints[joint].Sway != Vector2.Zero;
    }

    /// <summary>A knot of the net.</summary>
    struct Joint
    {
        public Vector2 Rest, Place, Uv, Sway;
        public float Turn;
    }
}
