namespace Hedgerow;

/// <summary>Options for opening, showing and closing a page. The page sets them; a request may override them.</summary>
public interface IWindowData
{
    /// <summary>Whether the loading spinner is shown while the page loads.</summary>
    bool IsShowLoading { get; set; }

    bool IsHideAllFormerWindow { get; set; }
    bool IsHideLastOneFormerWindow { get; set; }

    /// <summary>Whether earlier pages of the same layer are hidden. True by default.</summary>
    bool IsHideSameWindowTypeWindow { get; set; }

    bool IsDestroyAllFormerWindow { get; set; }
    bool IsDestroyLastOneFormerWindow { get; set; }

    /// <summary>Names of templates and effects that the page is about to use. They are loaded in the background when the page opens.</summary>
    List<string>? CacheAssets { get; set; }

    /// <summary>The scenes in which the page may open.</summary>
    ESceneType LoadScene { get; set; }

    /// <summary>Whether requests for other pages are queued while this is the current page.</summary>
    bool IsBlockOpenWindow { get; set; }

    /// <summary>Whether the back key (Escape) may close the page.</summary>
    bool IsCallSystemBack { get; set; }

    bool IsPlayLeftTopCornerInAnimation { get; set; }
    bool IsPlayLeftTopCornerOutAnimation { get; set; }
    bool IsPlayCommonInAnimation { get; set; }
    bool IsPlayCommonOutAnimation { get; set; }
    bool IsShowShade { get; set; }

    /// <summary>Whether a click outside the page closes it.</summary>
    bool IsHandleShadeClick { get; set; }

    float ShadeAlpha { get; set; }
    float ShadeInTime { get; set; }
    float ShadeOutTime { get; set; }
    bool IsPlayShadeInAnimation { get; set; }
    bool IsPlayShadeOutAnimation { get; set; }

    /// <summary>Whether the page opens and closes with the animations and sounds of full-screen pages.</summary>
    bool IsPlayFullScreenAudio { get; set; }

    bool IsPlayFullScreenInAudio { get; set; }
    bool IsPlayFullScreenOutAudio { get; set; }
}
