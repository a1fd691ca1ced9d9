using System.Numerics;

namespace Engine;

/// <summary>Scrolls content that is larger than its viewport: by dragging, with the mouse wheel, and by inertia.</summary>
public class ScrollView : Component, IDragHandler, IWheelHandler
{
    /// <summary>The fraction of the speed that is left after one second of inertia.</summary>
    const float SpeedKept = 0.13f;

    /// <summary>How quickly the content returns after it was pulled beyond its end.</summary>
    const float ReturnSpeed = 12;

    const float WheelDistance = 160, WheelSpeed = 14;
    const float StillSpeed = 8;

    Vector2 lastPosition, lastSize, lastRoom, wheelLeft;

    /// <summary>How far the player has dragged the content in this step. Excludes jumps caused by code: they must not add to the speed.</summary>
    Vector2 dragged;

    Tween? gliding;
    Action? arrived;

    /// <summary>The content that scrolls. Its parent's rectangle is the viewport.</summary>
    public Node? Content
    {
        get;
        set
        {
            field = value;
            if (value?.Parent is not { } view) return;
            view.GetOrAdd<Clip>();
            view.GetOrAdd<HitArea>();
        }
    }

    public bool IsHorizontal { get; set; }

    public bool IsVertical { get; set; } = true;

    /// <summary>Whether the content can be pulled a little beyond its ends, from where it springs back.</summary>
    public bool IsElastic { get; set; } = true;

    /// <summary>Whether the content keeps moving after a drag.</summary>
    public bool HasInertia { get; set; } = true;

    /// <summary>Called late in every step in which the content has moved or a size has changed.</summary>
    public Action? Changed { get; set; }

    /// <summary>The speed of the content in canvas units per second.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragged { get; private set; }

    /// <summary>The offset of the content from its anchors.</summary>
    public Vector2 Position
    {
        get => Content?.Box?.Offset ?? default;
        set
        {
            MoveContent(value);
            wheelLeft = default;
        }
    }

    /// <summary>The start of the current drag, in the coordinates of the viewport.</summary>
    protected Vector2 DragStart { get; set; }

    /// <summary>The offset of the content when the drag started.</summary>
    protected Vector2 ContentStart { get; set; }

    /// <summary>Stops all automatic movement.</summary>
    public void Stop()
    {
        Velocity = default;
        wheelLeft = default;
        EndGlide();
    }

    /// <summary>Scrolls to a position over some seconds. The player can interrupt this.</summary>
    /// <param name="done">Called when the movement ends, even if it was interrupted.</param>
    public void Glide(Vector2 position, float seconds, Action? done = null)
    {
        Stop();
        Vector2 from = Position;
        arrived = done;
        gliding = Tween.Value(Node, 0, 1, seconds, share => MoveContent(Vector2.Lerp(from, position, share))).Ease(Eases.Linear).OnDone(EndGlide);
    }

    public virtual void DragReady(PointerEvent e) => Stop();

    public virtual void DragBegin(PointerEvent e)
    {
        if (Content?.Parent is not { } window) return;
        IsDragged = true;
        DragStart = window.ToLocal(e.Place);
        ContentStart = Position;
    }

    public virtual void Drag(PointerEvent e)
    {
        if (!IsDragged || Content?.Parent is not { } window) return;
        Vector2 target = ContentStart + window.ToLocal(e.Place) - DragStart;
        Vector2 excess = Excess(target - Position);
        target += excess;
        if (IsElastic) target -= Resist(excess, window.Box!.Size);
        Vector2 before = Position;
        MoveContent(target);
        dragged += Position - before;
    }

    public virtual void DragEnd(PointerEvent e)
    {
        IsDragged = false;
        if (!HasInertia) Velocity = default;
    }

    public virtual void PointerWheel(PointerEvent e)
    {
        Velocity = default;
        EndGlide();
        wheelLeft += IsVertical ? new Vector2(0, -e.Wheel * WheelDistance) : new Vector2(e.Wheel * WheelDistance, 0);
    }

    /// <summary>Moves the content. All scrolling goes through this method. An axis that doesn't scroll stays unchanged.</summary>
    protected virtual void MoveContent(Vector2 position)
    {
        if (Content?.Box is not { } box) return;
        Vector2 now = box.Offset;
        position = new Vector2(IsHorizontal ? position.X : now.X, IsVertical ? position.Y : now.Y);
        if (position != now) box.Offset = position;
    }

    protected override void Disabled()
    {
        IsDragged = false;
        Stop();
    }

    protected override void LateUpdate()
    {
        if (Content?.Parent?.Box is not { } view || Content.Box is not { } box) return;
        if (IsDragged) Velocity = Vector2.Lerp(Velocity, dragged / World.StepTime, 0.4f);
        else Roll();
        dragged = default;
        Report(box.Size, view.Size);
    }

    void EndGlide()
    {
        gliding?.Kill();
        Action? done = arrived;
        arrived = null;
        if (!IsGone) done?.Invoke();
    }

    void Roll()
    {
        if (wheelLeft != default)
        {
            Vector2 part = wheelLeft * MathF.Min(1, WheelSpeed * World.StepTime);
            Vector2 step = part + Excess(part);
            wheelLeft = step.LengthSquared() < 0.01f ? default : wheelLeft - part;
            MoveContent(Position + step);
        }
        if (Velocity != default)
        {
            MoveContent(Position + Velocity * World.StepTime);
            Velocity *= MathF.Pow(SpeedKept, World.StepTime);
            if (Velocity.LengthSquared() < StillSpeed * StillSpeed) Velocity = default;
        }
        Vector2 excess = Excess();
        if (excess == default) return;
        // Beyond its end, the content slows down quickly and is pulled back.
        Velocity = new Vector2(excess.X == 0 ? Velocity.X : Velocity.X * 0.7f, excess.Y == 0 ? Velocity.Y : Velocity.Y * 0.7f);
        bool arrives = !IsElastic || excess.LengthSquared() < 0.25f;
        if (arrives) Velocity = default;
        MoveContent(Position + (arrives ? excess : excess * ReturnSpeed * World.StepTime));
    }

    void Report(Vector2 size, Vector2 room)
    {
        if (Position == lastPosition && size == lastSize && room == lastRoom) return;
        (lastPosition, lastSize, lastRoom) = (Position, size, room);
        Changed?.Invoke();
    }

    /// <summary>The corners of the content in the coordinates of the viewport, and the viewport itself.</summary>
    (Vector2 Min, Vector2 Max, Box View) Bounds()
    {
        Box box = Content!.Box!;
        return (Content.Position + box.Min * Content.Scale, Content.Position + box.Max * Content.Scale, Content.Parent!.Box!);
    }

    /// <summary>The distance that brings the content back within its ends after a move. Content smaller than the viewport stays at the upper left.</summary>
    Vector2 Excess(Vector2 move = default)
    {
        (Vector2 min, Vector2 max, Box view) = Bounds();
        min += move;
        max += move;
        Vector2 low = view.Min, high = view.Max;
        float x = !IsHorizontal ? 0 : min.X > low.X || max.X - min.X <= high.X - low.X ? low.X - min.X : MathF.Max(0, high.X - max.X);
        float y = !IsVertical ? 0 : max.Y < high.Y || max.Y - min.Y <= high.Y - low.Y ? high.Y - max.Y : MathF.Min(0, low.Y - min.Y);
        return new Vector2(x, y);
    }

    /// <summary>Calculates how far the content follows when it is pulled beyond its end: the further the pull, the less it follows.</summary>
    static Vector2 Resist(Vector2 excess, Vector2 room)
    {
        return new Vector2(Along(excess.X, room.X), Along(excess.Y, room.Y));

        static float Along(float distance, float room) =>
            room <= 0 ? 0 : MathF.Sign(distance) * room * (1 - 1 / (MathF.Abs(distance) * 0.55f / room + 1));
    }
}
