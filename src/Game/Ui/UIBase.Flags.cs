namespace Hedgerow;

/// <summary>What a page says about itself. It sets these in its constructor.</summary>
public abstract partial class UIBase
{
    /// <summary>Its place among the pages; the window handler sets it.</summary>
    public int SortingOrder { get; set; }

    /// <summary>Whether input is meant for it; the window handler sets it.</summary>
    public bool IsFocusWindow { get; set; }

    /// <summary>Its layer.</summary>
    public abstract EWindowType WindowType { get; }

    /// <summary>What slides in and out with the coin bar's motion; none for pages without one.</summary>
    public virtual Node? PlayLeftTopCornerAnimationObj => null;

    /// <summary>What comes and goes with the common motion of panels.</summary>
    public virtual Node? PlayCommonAnimationObj => Node;

    /// <summary>How much stays in sight of the pages on which it lies without hiding them. Words shine through any shade.</summary>
    public float AlphaBelow { get; protected init; } = 1;

    public virtual bool IsCallSystemBack { get; set; }
    public virtual bool IsShowLoading { get; set; }
    public virtual bool IsHideLastOneFormerWindow { get; set; }
    public virtual bool IsDestroyAllFormerWindow { get; set; }
    public virtual bool IsDestroyLastOneFormerWindow { get; set; }
    public virtual bool IsHideAllFormerWindow { get; set; }
    public virtual bool IsHideSameWindowTypeWindow { get; set; } = true;
    public virtual List<string>? CacheAssets { get; set; }
    public virtual ESceneType LoadScene { get; set; } = ESceneType.All;
    public virtual bool IsBlockOpenWindow { get; set; }
    public virtual bool IsPlayLeftTopCornerInAnimation { get; set; }
    public virtual bool IsPlayLeftTopCornerOutAnimation { get; set; }
    public virtual bool IsPlayCommonInAnimation { get; set; }
    public virtual bool IsPlayCommonOutAnimation { get; set; }
    public virtual bool IsShowShade { get; set; }
    public virtual bool IsHandleShadeClick { get; set; }
    public virtual float ShadeAlpha { get; set; } = Permanent_Shade.UsualAlpha;
    public virtual float ShadeInTime { get; set; } = Permanent_Shade.UsualInTime;
    public virtual float ShadeOutTime { get; set; } = Permanent_Shade.UsualOutTime;
    public virtual bool IsPlayShadeInAnimation { get; set; }
    public virtual bool IsPlayShadeOutAnimation { get; set; }
    public virtual bool IsPlayFullScreenAudio { get; set; }
    public virtual bool IsPlayFullScreenInAudio { get; set; }
    public virtual bool IsPlayFullScreenOutAudio { get; set; }
}
