using System.Numerics;

namespace Engine;

/// <summary>Draws a figure and plays its motions. If its node has a rectangle, the figure is scaled to fit into it.</summary>
public sealed class Figure : Visual
{
    /// <summary>The cross-fade in seconds: long enough for a breathing figure not to snap into a cheer, short enough for a hit to look like one.</summary>
    const float DefaultMix = 0.12f;

    FigureData? data;
    Part[] parts = [];
    Playback? playback;
    string? skin;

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

    /// <summary>The name of its skin. Null is the look in which it was drawn.</summary>
    public string? Skin
    {
        get => skin;
        set
        {
            skin = value;
            DressUp();
        }
    }

    /// <summary>The name of the motion to play whenever the node becomes active.</summary>
    public string? AutoPlay { get; set; }

    public Playback Playback => playback ??= new Playback(Find, Moved) { Mix = DefaultMix };

    /// <summary>Plays a motion from its start.
    /// If it doesn't exist, logs an error and calls <paramref name="done"/> immediately, so that the caller doesn't wait forever.</summary>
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

    /// <summary>The world transform of a part at its pivot, or null if there is no such part.</summary>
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
        if (AutoPlay is not null && playback is not { Continues: true }) Play(AutoPlay);
    }

    protected override void Disabled() => playback?.Leave(Node);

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
            Paint paint = part.Pose.Paint.Over(Paint);
            batch.Sprite(sprite, min, min + sprite.Size, paint with { Tint = paint.Tint.Faded(part.ParentAlpha) });
        }
    }

    /// <summary>The transform from canvas units, measured from the lower left corner of the picture, to the coordinates of the node.</summary>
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

        /// <summary>The opacity of the parts that this one is attached to. It fades with them.</summary>
        public float ParentAlpha => Parent is null ? 1 : Parent.Pose.Paint.Tint.A * Parent.ParentAlpha;

        /// <summary>The motion decides if it shows or hides this part. Otherwise a part is visible if the skin changes it or if it was drawn visible.</summary>
        public bool IsHidden => !(Pose.Shown ?? (dressed is not null || !data.Hidden));

        public Sprite? Shown
        {
            get
            {
                string name = Pose.Sprite ?? dressed ?? data.Sprite;
                if (name == shownName) return shown;
                shownName = name;
                shown = World.Current.FindSprite(name);
                if (shown is null) Log.Warning($"Figure part '{data.Name}' uses sprite '{name}', which does not exist");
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

/// <summary>Makes a node follow a part of a figure.</summary>
public sealed class PartFollower : Component
{
    public Figure? Figure { get; set; }
    public string Part { get; set; } = "";
    public bool FollowsPosition { get; set; } = true;
    public bool FollowsRotation { get; set; } = true;
    public bool FollowsScale { get; set; }

    /// <summary>Whether the node is mirrored together with the figure.</summary>
    public bool FollowsFlip { get; set; }

    protected override void LateUpdate()
    {
        if (!Figure.Exists() || Figure.PartMatrix(Part) is not { } place) return;
        if (FollowsPosition) Node.WorldPosition = place.Translation;
        if (FollowsRotation) Node.Rotation = MathF.Atan2(place.M12, place.M11) * 180 / MathF.PI;
        if (FollowsScale) Node.Scale = new Vector2(new Vector2(place.M11, place.M12).Length() * (Figure.Node.Box is null ? 100 : 1));
        if (!FollowsFlip) return;
        // The rotation of a figure that faces the other way includes a half turn.
        float side = place.GetDeterminant();
        Node.Scale = FollowsRotation ? Node.Scale with { Y = MathF.CopySign(Node.Scale.Y, side) } : Node.Scale with { X = MathF.CopySign(Node.Scale.X, side) };
    }
}
