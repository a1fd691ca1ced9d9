using System.Numerics;

namespace Hedgerow;

/// <summary>
/// The animated picture of a garden. Wherever there is a <see cref="Breeze"/>, the picture itself moves.
/// These areas, and any animals, are defined in content/templates/home/gardens.xml, in the template "Garden_" plus the name of the picture.
/// </summary>
public sealed class GardenPicture : Visual
{
    /// <summary>Size of the grid cells that move independently of each other, in canvas units.</summary>
    const float CellSize = 40;

    /// <summary>The phase delay of the wind for each unit to the right and upwards. It makes the wind travel across the garden.</summary>
    static readonly Vector2 WaveLag = new(0.011f, 0.007f);

    /// <summary>A slower wave that makes the wind stronger and weaker.</summary>
    const float GustPace = 0.45f, GustLag = 0.003f;

    Joint[] joints = [];

    /// <summary>The rectangles to draw, by their lower left and upper right joints: single cells that move, and merged neighbours that don't.</summary>
    (int From, int To)[] patches = [];
    int columns;
    Sprite? sprite;
    Node? life;
    float time;

    /// <summary>Shows a garden, given by the name of its picture.</summary>
    public void Show(string name)
    {
        Sprite? found = SpriteLoader.instance.GetSprite(name, Node);
        if (found is null || found == sprite) return;
        sprite = found;
        Node.AddBox().Size = found.Size;
        life?.Destroy();
        life = ResourceManager.instance.LoadGameObject("Garden_" + name, Node);
        BuildMesh();
    }

    protected override void Update()
    {
        // Enlarge the picture if the screen is taller than the picture itself.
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

    /// <summary>Divides the picture into a grid and finds the cells that can move.</summary>
    void BuildMesh()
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
            // Nothing is drawn behind the picture, so its edge must not move.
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

    /// <summary>Whether any corner of a cell moves. The cell is given by its lower left joint.</summary>
    bool Moves(int cell)
    {
        return Sways(cell) || Sways(cell + 1) || Sways(cell + columns) || Sways(cell + columns + 1);
        bool Sways(int joint) => joints[joint].Sway != Vector2.Zero;
    }

    /// <summary>A corner of grid cells.</summary>
    struct Joint
    {
        public Vector2 Rest, Place, Uv, Sway;
        public float Turn;
    }
}
