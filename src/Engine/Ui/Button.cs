using System.Numerics;

namespace Engine;

/// <summary>Something to click. It gives way under the pointer in the same step and springs back.</summary>
public class Button : Component, IPressHandler, IClickHandler, IHoverHandler
{
    /// <summary>Share of its height that is left under the pointer; its lower edge stays.</summary>
    const float PressedHeight = 0.91f, PressedWidth = 0.985f;
    const float HoverSize = 1.03f;
    const float SpringTime = 0.28f, HoverTime = 0.1f;

    bool isInteractable = true;
    bool isPressed, isHovered;
    double lastClick = double.NegativeInfinity;
    Tween? motion;

    /// <summary>Called when it is clicked. Listeners are added with += and replaced with =.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Called as soon as the pointer goes down on it: time to get ready what a click will need.</summary>
    public Action? Touched { get; set; }

    /// <summary>Whether the button answers. One that does not still covers what lies behind it.</summary>
    public bool IsInteractable
    {
        get => isInteractable;
        set
        {
            isInteractable = value;
            if (!value) Rest();
        }
    }

    /// <summary>Whether a click takes back what the one before has done. Whoever clicks twice then means one click.</summary>
    public bool IsSwitch { get; set; }

    /// <summary>Name of the sound of a press; empty for none.</summary>
    public string Sound { get; set; } = "click";

    /// <summary>Whether the button moves under the pointer.</summary>
    protected bool GivesWay { get; set; } = true;

    /// <summary>How it returns when it is let go.</summary>
    protected Ease Return { get; set; } = Eases.OutBack;

    /// <summary>Clicks it as the player would.</summary>
    public void Click()
    {
        if (isInteractable && IsLive) Clicked?.Invoke();
    }

    protected override void Created() => Node.GetOrAdd<HitArea>();

    protected override void Disabled() => Rest();

    void IPressHandler.PointerDown(PointerEvent e)
    {
        if (!isInteractable) return;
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
        if (!isInteractable) return;
        isHovered = true;
        if (GivesWay) Node.World.Backend.HasHand = true;
        GoTo(HoverSize, HoverTime, Eases.OutQuad);
    }

    void IHoverHandler.PointerLeave()
    {
        if (!isHovered) return;
        isHovered = Node.World.Backend.HasHand = false;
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
        if (isHovered) Node.World.Backend.HasHand = false;
        isPressed = isHovered = false;
        motion?.Kill();
        if (Node.Pose is not null) Show(Vector2.One);
    }

    void Show(Vector2 size)
    {
        if (!GivesWay) return;
        Pose pose = Node.AddPose();
        pose.Press = size;
        pose.Sink = size.Y < 1 ? (size.Y - 1) * (Node.Box?.Height ?? 0) / 2 : 0;
        Node.Touch();
    }
}
