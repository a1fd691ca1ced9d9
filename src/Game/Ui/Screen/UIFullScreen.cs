using System.Numerics;

namespace Hedgerow;

/// <summary>Scales its node so that it covers the whole screen, even after the player resizes the window.</summary>
public sealed class UIFullScreen : Component
{
    RootCanvas? canvas;
    Vector2 drawn, fitted;

    /// <summary>Whether the node is never scaled below its original size.</summary>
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

/// <summary>Scales its node once to the height or width of another node, usually its parent.</summary>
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
