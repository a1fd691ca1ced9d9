using System.Numerics;

namespace Hedgerow;

/// <summary>Lets its node grow so that it covers the whole screen, also when the player pulls the window to another shape.</summary>
public sealed class UIFullScreen : Component
{
    RootCanvas? canvas;
    Vector2 drawn, fitted;

    /// <summary>Whether the node never gets smaller than it was drawn.</summary>
    public bool FitOnlyTheScaleIncrease { get; set; } = true;
    public bool IsFitHeight { get; set; }
    public bool IsFitWidth { get; set; }
    public bool IsFitHeightOrWidth { get; set; } = true;

    protected override void Started() => (canvas, drawn) = (Node.GetAbove<RootCanvas>(), Node.Scale);

    protected override void Update()
    {
        if (Node.Box is not { } box || canvas is null || canvas.Size == fitted) return;
        fitted = canvas.Size;
        Vector2 ratio = fitted / box.Size;
        float factor = IsFitHeight ? ratio.Y : IsFitWidth ? ratio.X : IsFitHeightOrWidth ? MathF.Max(ratio.X, ratio.Y) : 1;
        Node.Scale = drawn * (FitOnlyTheScaleIncrease ? MathF.Max(factor, 1) : factor);
    }
}

/// <summary>Lets its node grow or shrink once to the height or the width of another, usually its parent.</summary>
public sealed class UIScaler : Component
{
    public Node? TargetParent { get; set; }
    public bool FitOnlyTheScaleIncrease { get; set; }
    public bool FitParentHeight { get; set; }
    public bool FitParentWidth { get; set; }

    protected override void Started()
    {
        TargetParent ??= Node.Parent;
        if (TargetParent?.Box is not { } target || Node.Box is not { } box) return;
        Layouts.Rebuild(GameManager.instance.RootCanvas!.Node);
        if (FitParentHeight) Fit(target.Height / box.Height);
        if (FitParentWidth) Fit(target.Width / box.Width);
    }

    void Fit(float factor) => Node.Scale *= FitOnlyTheScaleIncrease ? MathF.Max(factor, 1) : factor;
}
