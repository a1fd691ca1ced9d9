namespace Hedgerow;

/// <summary>The flags of a page, which its constructor sets.</summary>
public abstract partial class UIBase
{
    /// <summary>The page's position in the drawing order. Set by the window handler.</summary>
    public int SortingOrder { get; set; }

    /// <summary>Whether the page has the input focus. Set by the window handler.</summary>
    public bool IsFocusWindow { get; set; }

    /// <summary>The layer that the page belongs to.</summary>
    public abstract EWindowType WindowType { get; }

    /// <summary>The node that plays the coin bar's entry and exit animations, or null for pages without a coin bar.</summary>
    public virtual Node? PlayLeftTopCornerAnimationObj => null;

    /// <summary>The node that plays the entry and exit animations of panels.</summary>
    public virtual Node? PlayCommonAnimationObj => Node;

    /// <summary>Opacity of the popups that stay visible below this one. Lower it where their text would show through the shade.</summary>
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
    public virtual float ShadeAlpha { get; set; } = Permanent_Shade.DefaultAlpha;
    public virtual float ShadeInTime { get; set; } = Permanent_Shade.DefaultInTime;
    public virtual float ShadeOutTime { get; set; } = Permanent_Shade.DefaultOutTime;
    public virtual bool IsPlayShadeInAnimation { get; set; }
    public virtual bool IsPlayShadeOutAnimation { get; set; }
    public virtual bool IsPlayFullScreenAudio { get; set; }
    public virtual bool IsPlayFullScreenInAudio { get; set; }
    public virtual bool IsPlayFullScreenOutAudio { get; set; }
}
