using System.Reflection;

namespace Hedgerow;

public enum EWindowLoadState { None, Loading, Loaded }

/// <summary>A request to open a page and, once it is open, the record of that page. Never reused.</summary>
public sealed class UIWindow : IWindowData
{
    /// <summary>One delegate per flag that copies it. Plain reflection would compile a hundred methods while the first page opens.</summary>
    static readonly Action<IWindowData, IWindowData>[] Copies =
        [.. typeof(IWindowData).GetProperties().Where(flag => flag.Name != nameof(IsCallSystemBack)).Select(CopyOf)];

    static int _index;

    /// <summary>The name of the page's class and template. Starts with "Page_".</summary>
    public string WindowName = "";

    public Node? WindowObj;
    public UIBase? TargetUIBase;

    /// <summary>Passed to the page when it opens.</summary>
    public object?[]? Args;

    public EWindowType WindowType;
    public int SortingOrder;
    public bool IsFocusWindow;
    public EWindowLoadState LoadState;
    public Action? OnWindowLoadComplete;
    public Action? OnWindowClosed;
    public bool IsShowGold;

    /// <summary>Whether the flags of this request replace the page's own. Otherwise the page's flags are copied here.</summary>
    public bool IsUseCustomWindowArgs;

    /// <summary>The pages hidden by this one. They are shown again when it closes.</summary>
    public List<UIWindow> HidedWindowList { get; } = [];

    /// <summary>Increases with every request, so pages can be sorted by age.</summary>
    public int WindowIndex { get; } = ++_index;

    public bool IsShowLoading { get; set; }
    public bool IsHideAllFormerWindow { get; set; }
    public bool IsHideLastOneFormerWindow { get; set; }
    public bool IsHideSameWindowTypeWindow { get; set; } = true;
    public bool IsDestroyAllFormerWindow { get; set; }
    public bool IsDestroyLastOneFormerWindow { get; set; }
    public List<string>? CacheAssets { get; set; } = [];
    public ESceneType LoadScene { get; set; } = ESceneType.All;
    public bool IsBlockOpenWindow { get; set; }
    public bool IsCallSystemBack { get; set; }
    public bool IsPlayLeftTopCornerInAnimation { get; set; }
    public bool IsPlayLeftTopCornerOutAnimation { get; set; }
    public bool IsPlayCommonInAnimation { get; set; }
    public bool IsPlayCommonOutAnimation { get; set; }
    public bool IsShowShade { get; set; }
    public bool IsHandleShadeClick { get; set; }
    public float ShadeAlpha { get; set; } = Permanent_Shade.DefaultAlpha;
    public float ShadeInTime { get; set; } = Permanent_Shade.DefaultInTime;
    public float ShadeOutTime { get; set; } = Permanent_Shade.DefaultOutTime;
    public bool IsPlayShadeInAnimation { get; set; }
    public bool IsPlayShadeOutAnimation { get; set; }
    public bool IsPlayFullScreenAudio { get; set; }
    public bool IsPlayFullScreenInAudio { get; set; }
    public bool IsPlayFullScreenOutAudio { get; set; }

    /// <summary>Copies all flags except <see cref="IsCallSystemBack"/>, which only the page itself decides.</summary>
    public static void CopyData(IWindowData from, IWindowData to)
    {
        foreach (Action<IWindowData, IWindowData> copy in Copies) copy(from, to);
    }

    /// <summary>Whether another request is for the same page with the same arguments.</summary>
    public bool IsLike(UIWindow other) => WindowName == other.WindowName && (Args ?? []).SequenceEqual(other.Args ?? []);

    /// <summary>Merges an identical request into this one while both are queued.</summary>
    public void Join(UIWindow other)
    {
        OnWindowLoadComplete += other.OnWindowLoadComplete;
        OnWindowClosed += other.OnWindowClosed;
    }

    /// <summary>Drops all references to the page, its arguments and its callbacks.</summary>
    public void Release()
    {
        Args = null;
        TargetUIBase = null;
        OnWindowLoadComplete = OnWindowClosed = null;
    }

    /// <summary>Describes the request for the log; empty if the log level excludes information messages.</summary>
    public override string ToString() => LogUtil.LogLevel < E_LogLevel.Info ? ""
        : $"WindowName = {WindowName},WindowType = {WindowType},IsShowLoading = {IsShowLoading},SortingOrder = {SortingOrder},"
        + $"IsCallSystemBack = {IsCallSystemBack},IsHideAllFormerWindow = {IsHideAllFormerWindow},"
        + $"IsHideLastOneFormerWindow = {IsHideLastOneFormerWindow},IsHideSameWindowTypeWindow = {IsHideSameWindowTypeWindow},"
        + $"IsDestroyAllFormerWindow = {IsDestroyAllFormerWindow},IsDestroyLastOneFormerWindow = {IsDestroyLastOneFormerWindow},"
        + $"IsBlockOpenWindow = {IsBlockOpenWindow},";

    public void Destroy() => Util.DestroyGameObject(WindowObj);

    static Action<IWindowData, IWindowData> CopyOf(PropertyInfo flag) =>
        typeof(UIWindow).GetMethod(nameof(MakeCopy), BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(flag.PropertyType)
            .CreateDelegate<Func<PropertyInfo, Action<IWindowData, IWindowData>>>()(flag);

    static Action<IWindowData, IWindowData> MakeCopy<T>(PropertyInfo flag)
    {
        var get = flag.GetMethod!.CreateDelegate<Func<IWindowData, T>>();
        var set = flag.SetMethod!.CreateDelegate<Action<IWindowData, T>>();
        return (from, to) => set(to, get(from));
    }
}
