using System.Numerics;

namespace Engine;

/// <summary>A button. It shrinks in the same step in which it is pressed, and then springs back.</summary>
public class Button : Component, IPressHandler, IClickHandler, IHoverHandler
{
    /// <summary>The scale of a pressed button. Its lower edge stays in place.</summary>
    const float PressedHeight = 0.91f, PressedWidth = 0.985f;
    const float HoverSize = 1.03f;
    const float SpringTime = 0.28f, HoverTime = 0.1f;

    bool isPressed, isHovered;
    double lastClick = double.NegativeInfinity;
    Tween? motion;

    /// <summary>Called when it is clicked. Use += to add a callback, and = to replace the existing ones.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Called as soon as it is pressed, to prepare whatever a click will need.</summary>
    public Action? Touched { get; set; }

    /// <summary>Whether the button can be pressed. If not, it still blocks presses on whatever is behind it.</summary>
    public bool IsInteractable
    {
        get;
        set
        {
            field = value;
            if (!value) Rest();
        }
    } = true;

    /// <summary>Whether the button is disabled because its row is partly scrolled out of view. Independent of <see cref="IsInteractable"/>.</summary>
    public bool IsCutOff
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) Rest();
        }
    }

    /// <summary>Whether each click reverses the previous one. A double click then counts as one click.</summary>
    public bool IsSwitch { get; set; }

    /// <summary>Whether a click costs the user something. For a moment, such a button ignores clicks in a place where something else was clicked before:
    /// the user may have clicked once too often.</summary>
    public bool IsCostly { get; set; }

    /// <summary>The name of the sound that a press plays. Empty for none.</summary>
    public string Sound { get; set; } = "click";

    /// <summary>Whether the button changes its size under the pointer.</summary>
    protected bool ReactsToPointer { get; set; } = true;

    /// <summary>The easing with which it springs back when it is released.</summary>
    protected Ease Return { get; set; } = Eases.OutBack;

    bool CanPress => IsInteractable && !IsCutOff;

    /// <summary>Triggers a click, as if by the player.</summary>
    public void Click()
    {
        if (CanPress && IsLive) Clicked?.Invoke();
    }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    protected override void Disabled() => Rest();

    void IPressHandler.PointerDown(PointerEvent e)
    {
        if (!CanPress) return;
        isPressed = true;
        motion?.Kill();
        Show(new Vector2(PressedWidth, PressedHeight));
        if (Sound.Length > 0) Node.World.Ui.PlaySound?.Invoke(Sound);
        Touched?.Invoke();
    }

    void IPressHandler.PointerUp(PointerEvent e)
    {
        if (!isPressed) return;
        isPressed = false;
        GoTo(isHovered ? HoverSize : 1, SpringTime, Return);
    }

    void IClickHandler.PointerClick(PointerEvent e)
    {
        double now = Node.World.RealTime;
        bool isRepeated = now - lastClick < UiEvents.DoubleClickTime;
        lastClick = now;
        if (!IsSwitch || !isRepeated) Click();
    }

    void IHoverHandler.PointerEnter()
    {
        if (!CanPress) return;
        isHovered = true;
        if (ReactsToPointer) Node.World.Backend.HasHandCursor = true;
        GoTo(HoverSize, HoverTime, Eases.OutQuad);
    }

    void IHoverHandler.PointerLeave()
    {
        if (!isHovered) return;
        isHovered = Node.World.Backend.HasHandCursor = false;
        GoTo(1, HoverTime, Eases.OutQuad);
    }

    void GoTo(float size, float seconds, Ease ease)
    {
        Vector2 from = Node.AddPose().Press, to = new(size);
        motion?.Kill();
        motion = Tween.Value(Node, 0, 1, seconds, share => Show(from + (to - from) * share)).Ease(ease);
    }

    void Rest()
    {
        if (isHovered) Node.World.Backend.HasHandCursor = false;
        isPressed = isHovered = false;
        motion?.Kill();
        if (Node.Pose is not null) Show(Vector2.One);
    }

    void Show(Vector2 size)
    {
        if (!ReactsToPointer) return;
        Pose pose = Node.AddPose();
        pose.Press = size;
        pose.Sink = size.Y < 1 ? (size.Y - 1) * (Node.Box?.Height ?? 0) / 2 : 0;
        Node.Touch();
    }
}
