using System.Numerics;

namespace Engine;

/// <summary>Collects everything visible once per frame, sorts it and passes it to the backend.</summary>
public sealed class Renderer
{
    // The lower half of the sorting key contains the depth and the position in the tree.
    const int DepthSteps = 64, DepthBits = 14, PlaceBits = 18;

    /// <summary>The speed, in world units per second, above which a movement needs the full frame rate to look smooth.</summary>
    const float Fast = 5;

    readonly World world;
    readonly Batch batch = new();
    readonly List<ClipArea> clips = [];
    VisibleItem[] seen = new VisibleItem[512];
    ulong[] keys = new ulong[512];
    int count;
    double lastDrawn;

    internal Renderer(World world)
    {
        this.world = world;
        Letterbox = new Letterbox(world);
        batch.White = new Texture(world.Backend, [255, 255, 255, 255], 1, 1, mipmaps: false);
    }

    public Letterbox Letterbox { get; }

    /// <summary>The number of quads and draw calls in the last frame.</summary>
    public (int Quads, int Calls) Load => (batch.QuadCount, batch.CallCount);

    /// <summary>The last time that something moved fast, as <see cref="World.RealTime"/>.</summary>
    public double LastFastMovement { get; internal set; }

    /// <summary>The area of the window in which the game is drawn.</summary>
    public Viewport Viewport => Viewport.In(world.Backend.WindowSize);

    /// <summary>Half the width and height of the camera's view, in world units.</summary>
    public Vector2 HalfSize => new(world.Camera.HalfHeight * Viewport.Width / Viewport.Height, world.Camera.HalfHeight);

    /// <summary>The size of a world unit in pixels.</summary>
    public float PixelsPerUnit => Viewport.Height / (2 * world.Camera.HalfHeight);

    /// <summary>Converts a pixel of the window to a position in the world.</summary>
    public Vector2 ToWorld(Vector2 pixel)
    {
        Viewport view = Viewport;
        var share = new Vector2((pixel.X - view.X) / view.Width * 2 - 1, 1 - (pixel.Y - view.Y) / view.Height * 2);
        return world.Camera.Node.WorldPosition + share * HalfSize;
    }

    /// <summary>Converts a position in the world to a pixel of the window.</summary>
    public Vector2 ToPixel(Vector2 place)
    {
        Viewport view = Viewport;
        Vector2 share = (place - world.Camera.Node.WorldPosition) / HalfSize;
        return new Vector2(view.X + (share.X + 1) / 2 * view.Width, view.Y + (1 - share.Y) / 2 * view.Height);
    }

    /// <summary>Finds all visuals at a position in the world that catch presses, frontmost first.</summary>
    public IEnumerable<Visual> Under(Vector2 place)
    {
        // Only the border is drawn outside the view.
        Vector2 share = Vector2.Abs(place - world.Camera.Node.WorldPosition) / HalfSize;
        if (share.X > 1 || share.Y > 1) yield break;
        Collect();
        for (int i = count - 1; i >= 0; i--)
        {
            Visual visual = seen[i].Visual;
            if (!visual.CatchesPointer || !visual.IsLive || visual.Node.WorldScale == 0) continue;
            Vector2 there = place + PressedAtRest.WayOf(visual.Node);
            if (Shows(seen[i].Clip, there) && visual.IsHit(visual.Node.ToLocal(there))) yield return visual;
        }
    }

    internal void Draw()
    {
        Collect();
        batch.Clear();
        double before = lastDrawn;
        lastDrawn = world.RealTime;
        float far = Fast * (float)(lastDrawn - before);
        for (int i = 0; i < count; i++)
        {
            ref VisibleItem item = ref seen[i];
            batch.Transform = item.Visual.Node.WorldMatrix;
            Vector2 place = batch.Transform.Translation;
            // A visual that was not in the previous frame has appeared, not moved.
            if (item.Visual.Seen.Time == before && Vector2.DistanceSquared(place, item.Visual.Seen.Place) > far * far) LastFastMovement = lastDrawn;
            item.Visual.Seen = (place, lastDrawn);
            batch.Alpha = item.Alpha;
            batch.Clip = item.Clip;
            batch.Over = item.Visual.Node.Pose is { } pose ? pose.Paint with { Tint = pose.Paint.Tint with { A = 1 } } : null;
            item.Visual.Draw(batch);
        }
        world.Backend.Show(new FrameData
        {
            Vertices = batch.Vertices,
            Calls = batch.Calls,
            Clips = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(clips),
            Center = world.Camera.Node.WorldPosition,
            HalfSize = HalfSize,
            Viewport = Viewport,
            Background = world.Camera.Background,
            Letterbox = Letterbox,
        });
    }

    void Collect()
    {
        int before = count;
        count = 0;
        clips.Clear();
        clips.Add(default);
        Visit(world.Root, 1, 0, 0);
        // Clear the rest, or removed visuals would stay in memory.
        if (count < before) Array.Clear(seen, count, before - count);
        bool sorted = true;
        for (int i = 1; i < count && sorted; i++) sorted = keys[i - 1] <= keys[i];
        if (!sorted) Array.Sort(keys, seen, 0, count);
    }

    void Visit(Node node, float alpha, int order, int clip)
    {
        alpha *= node.IsActive ? node.Alpha : node.Alpha * node.InactiveAlpha;
        if (node.Pose is { } pose)
        {
            if (pose.Shown == false) return;
            alpha *= pose.Paint.Tint.A;
        }
        if (alpha <= 0.002f) return;
        ReadOnlySpan<Component> components = node.ComponentSpan;
        foreach (Component component in components)
        {
            if (!component.IsEnabled) continue;
            if (component is Canvas { Order: { } own }) order = own;
            else if (component is Clip cut) clip = Cut(cut, clip);
        }
        foreach (Component component in components)
            if (component is Visual { IsEnabled: true } visual) Add(visual, alpha, visual.Order ?? order, clip);
        foreach (Node child in node.ChildSpan)
            if (child.IsActive || child.InactiveAlpha > 0) Visit(child, alpha, order, clip);
    }

    void Add(Visual visual, float alpha, int order, int clip)
    {
        if (count == seen.Length)
        {
            Array.Resize(ref seen, count * 2);
            Array.Resize(ref keys, count * 2);
        }
        int depth = Math.Clamp((int)(visual.Node.Depth * -DepthSteps) + (1 << DepthBits - 1), 0, (1 << DepthBits) - 1);
        seen[count] = new VisibleItem(visual, alpha, clip);
        keys[count] = (ulong)((long)order - int.MinValue) << DepthBits + PlaceBits | (ulong)depth << PlaceBits | (uint)Math.Min(count, (1 << PlaceBits) - 1);
        count++;
    }

    int Cut(Clip cut, int outer)
    {
        if (cut.Node.Box is not { } box) return outer;
        Vector2 a = cut.Node.ToWorld(box.Min), b = cut.Node.ToWorld(box.Max);
        var area = new ClipArea(Vector2.Min(a, b), Vector2.Max(a, b), cut.Softness * cut.Node.WorldScale);
        if (outer > 0) area = area with { Min = Vector2.Max(area.Min, clips[outer].Min), Max = Vector2.Min(area.Max, clips[outer].Max) };
        clips.Add(area);
        return clips.Count - 1;
    }

    bool Shows(int clip, Vector2 place) =>
        clip == 0 || (place.X >= clips[clip].Min.X && place.Y >= clips[clip].Min.Y && place.X <= clips[clip].Max.X && place.Y <= clips[clip].Max.Y);

    readonly record struct VisibleItem(Visual Visual, float Alpha, int Clip);
}
