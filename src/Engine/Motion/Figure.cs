using System.Numerics;

namespace Engine;

/// <summary>Draws a figure and plays its motions. In a rectangle it is as large as it fits.</summary>
public sealed class Figure : Visual
{
    /// <summary>Long enough that a breathing figure does not snap into a cheer, short enough that a hit stays one.</summary>
    const float UsualMix = 0.12f;

    FigureData? data;
    Part[] parts = [];
    Playback? playback;
    string? skin;

    /// <summary>What it shows.</summary>
    public FigureData? Data
    {
        get => data;
        set
        {
            if (data == value) return;
            playback?.Reset();
            data = value;
            parts = value is null ? [] : [.. value.Parts.Select(part => new Part(part))];
            foreach (Part part in parts) part.Parent = Array.Find(parts, other => other.Data.Name == part.Data.Parent);
            DressUp();
        }
    }

    /// <summary>Name of its look; none is the one it was drawn with.</summary>
    public string? Skin
    {
        get => skin;
        set
        {
            skin = value;
            DressUp();
        }
    }

    /// <summary>Name of the motion to play whenever the node becomes active.</summary>
    public string? AutoPlay { get; set; }

    /// <summary>What plays now.</summary>
    public Playback Playback => playback ??= new Playback(Find, Moved) { Mix = UsualMix };

    /// <summary>Plays a motion from its start.
    /// Where there is none of that name it says so and reports the end at once, so that nobody waits for ever.</summary>
    public void Play(string name, Action? done = null, bool? loop = null)
    {
        if (Data?.Motions.Motions.GetValueOrDefault(name) is { } motion)
        {
            Playback.Play(motion, done, loop);
            return;
        }
        Log.Error($"Figure '{Data?.Name ?? "none"}' on '{Node.Path}' has no motion '{name}'");
        done?.Invoke();
    }

    /// <summary>Where a part's pivot is in the world, and how it is turned and scaled there.</summary>
    public Matrix3x2? PartMatrix(string name)
    {
        Place();
        foreach (Part part in parts)
            if (part.Data.Name == name) return part.Matrix * Frame * Node.WorldMatrix;
        return null;
    }

    protected override void Enabled()
    {
        playback?.Cut();
        if (AutoPlay is not null) Play(AutoPlay);
    }

    protected override void Animate() => playback?.Step(Node.World);

    protected internal override void Draw(Batch batch)
    {
        if (Data is null) return;
        Place();
        Matrix3x2 world = Frame * batch.Transform;
        foreach (Part part in parts)
        {
            if (part.IsHidden || part.Shown is not { } sprite) continue;
            batch.Transform = part.Matrix * world;
            Vector2 min = -sprite.Pivot * sprite.Size;
            batch.Sprite(sprite, min, min + sprite.Size, part.Pose.Paint.Over(Paint));
        }
    }

    /// <summary>From canvas units around the lower left corner of the picture to the node's own coordinates.</summary>
    Matrix3x2 Frame
    {
        get
        {
            Vector2 size = Data!.Size;
            if (Node.Box is not { } box) return Matrix3x2.CreateTranslation(-size / 2) * Matrix3x2.CreateScale(0.01f);
            Vector2 room = box.Size / size;
            return Matrix3x2.CreateTranslation(-size / 2) * Matrix3x2.CreateScale(MathF.Min(room.X, room.Y)) * Matrix3x2.CreateTranslation(box.Center);
        }
    }

    void Place()
    {
        foreach (Part part in parts) part.IsPlaced = false;
        foreach (Part part in parts) part.Place();
    }

    Pose? Find(string path) => path.Length == 0 ? Node.AddPose() : Array.Find(parts, part => part.Data.Name == path)?.Pose;

    void Moved(Pose pose)
    {
        if (pose == Node.Pose) Node.Touch();
    }

    void DressUp()
    {
        Dictionary<string, string>? look = null;
        if (skin is not null && data is not null && !data.Skins.TryGetValue(skin, out look))
            Log.Error($"Figure '{data.Name}' has no skin '{skin}'");
        foreach (Part part in parts) part.Dress(look?.GetValueOrDefault(part.Data.Name));
    }

    sealed class Part(FigurePart data)
    {
        string? dressed, shownName;
        Sprite? shown;

        public FigurePart Data => data;
        public Pose Pose { get; } = new();
        public Part? Parent { get; set; }
        public bool IsPlaced { get; set; }
        public Matrix3x2 Matrix { get; private set; }

        /// <summary>A motion that speaks of it decides; else a skin shows what belongs to it, and the rest is as drawn.</summary>
        public bool IsHidden => !(Pose.Shown ?? (dressed is not null || !data.Hidden));

        public Sprite? Shown
        {
            get
            {
                string name = Pose.Sprite ?? dressed ?? data.Sprite;
                if (name == shownName) return shown;
                shownName = name;
                shown = World.Current.FindSprite(name);
                if (shown is null) Log.Warning($"Figure part '{data.Name}' shows sprite '{name}', which nobody drew");
                return shown;
            }
        }

        public void Dress(string? sprite) => dressed = sprite;

        public void Place()
        {
            if (IsPlaced) return;
            IsPlaced = true;
            if (Parent is null)
            {
                Matrix = Pose.Matrix(data.Pivot, Vector2.One, 0);
                return;
            }
            Parent.Place();
            Matrix = Pose.Matrix(data.Pivot - Parent.Data.Pivot, Vector2.One, 0) * Parent.Matrix;
        }
    }
}

/// <summary>Keeps a node at a part of a figure.</summary>
public sealed class PartFollower : Component
{
    public Figure? Figure { get; set; }
    public string Part { get; set; } = "";
    public bool FollowsRotation { get; set; } = true;
    public bool FollowsScale { get; set; }

    protected override void LateUpdate()
    {
        if (!Figure.Exists() || Figure.PartMatrix(Part) is not { } place) return;
        Node.WorldPosition = place.Translation;
        if (FollowsRotation) Node.Rotation = MathF.Atan2(place.M12, place.M11) * 180 / MathF.PI;
        if (FollowsScale) Node.Scale = new Vector2(new Vector2(place.M11, place.M12).Length() * (Figure.Node.Box is null ? 100 : 1));
    }
}
