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

    Vertex[] vertices = [];

    /// <summary>The rectangles to draw, by their lower left and upper right vertices: single cells that move, and merged neighbours that don't.</summary>
    (int From, int To)[] quads = [];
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
        for (int i = 0; i < vertices.Length; i++)
        {
            ref Vertex vertex = ref vertices[i];
            if (vertex.Sway == Vector2.Zero) continue;
            float lag = Vector2.Dot(vertex.Rest, WaveLag);
            float gust = 0.7f + 0.3f * MathF.Sin(time * GustPace - vertex.Rest.X * GustLag);
            (float sideways, float upwards) = MathF.SinCos(time * vertex.AngularSpeed - lag);
            vertex.Position = vertex.Rest + vertex.Sway * gust * new Vector2(sideways, upwards);
        }
    }

    protected override void Draw(Batch batch)
    {
        if (sprite is null) return;
        foreach ((int from, int to) in quads)
        {
            ref Vertex a = ref vertices[from], b = ref vertices[to - columns], c = ref vertices[to], d = ref vertices[from + columns];
            batch.Free(sprite.Texture, a.Position, b.Position, c.Position, d.Position, a.Uv, b.Uv, c.Uv, d.Uv, Paint);
        }
    }

    /// <summary>Divides the picture into a grid and finds the cells that can move.</summary>
    void BuildMesh()
    {
        Breeze[] breezes = [.. life?.GetAll<Breeze>() ?? []];
        Vector2 size = sprite!.Size, min = Node.Box!.Min;
        columns = (int)MathF.Ceiling(size.X / CellSize) + 1;
        int rows = (int)MathF.Ceiling(size.Y / CellSize) + 1;
        vertices = new Vertex[columns * rows];
        for (int i = 0; i < vertices.Length; i++)
        {
            var share = new Vector2(i % columns / (columns - 1f), i / columns / (rows - 1f));
            Vector2 rest = min + share * size;
            vertices[i] = new Vertex { Rest = rest, Position = rest, Uv = Batch.UvAt(sprite, share) };
            // Nothing is drawn behind the picture, so its edge must not move.
            if (share.X is 0 or 1 || share.Y is 0 or 1) continue;
            float most = 0;
            foreach (Breeze breeze in breezes)
            {
                float reach = breeze.ReachAt(rest);
                if (reach <= most) continue;
                most = reach;
                vertices[i].Sway = breeze.Sway * reach;
                vertices[i].AngularSpeed = breeze.Pace * MathF.Tau;
            }
        }
        var found = new List<(int, int)>();
        for (int row = 0; row < rows - 1; row++)
        {
            int end = row * columns + columns - 1;
            for (int from = row * columns, to; from < end; from = to)
            {
                to = from + 1;
                while (to < end && !Moves(from) && !Moves(to)) to++;
                found.Add((from, to + columns));
            }
        }
        quads = [.. found];
    }

    /// <summary>Whether any corner of a cell moves. The cell is given by its lower left vertex.</summary>
    bool Moves(int cell)
    {
        return Sways(cell) || Sways(cell + 1) || Sways(cell + columns) || Sways(cell + columns + 1);
        bool Sways(int vertex) => vertices[vertex].Sway != Vector2.Zero;
    }

    /// <summary>A corner of grid cells.</summary>
    struct Vertex
    {
        /// <summary>The position without wind, the current one, that in the texture, and how far the wind moves the vertex.</summary>
        public Vector2 Rest, Position, Uv, Sway;

        /// <summary>The speed of that movement in radians per second.</summary>
        public float AngularSpeed;
    }
}
