using System.Reflection;

namespace Hedgerow;

public enum EWindowLoadState { None, Loading, Loaded }

/// <summary>One request for a page and, once it is open, the record of the open page. It is never used twice.</summary>
public sealed class UIWindow : IWindowData
{
    /// <summary>Each copies a flag. Reading and setting them by reflection would compile a hundred methods while the first page opens.</summary>
    static readonly Action<IWindowData, IWindowData>[] Copies =
        [.. typeof(IWindowData).GetProperties().Where(flag => flag.Name != nameof(IsCallSystemBack)).Select(CopyOf)];

    static int _index;

    /// <summary>The page's name: "Page_" and what it is.</summary>
    public string WindowName = "";

    public Node? WindowObj;
    public UIBase? TargetUIBase;

    /// <summary>Handed to the page when it opens.</summary>
    public object?[]? Args;

    public EWindowType WindowType;
    public int SortingOrder;
    public bool IsFocusWindow;
    public EWindowLoadState LoadState;
    public Action? OnWindowLoadComplete;
    public Action? OnWindowClosed;

    /// <summary>Whether the page takes its flags from this record rather than the other way round.</summary>
    public bool IsUseCustomWindowArgs;

    /// <summary>The pages that this one hid. They come back when it closes.</summary>
    public List<UIWindow> HidedWindowList { get; } = [];

    /// <summary>Grows with every request, so it orders pages by age.</summary>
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
    public float ShadeAlpha { get; set; } = Permanent_Shade.UsualAlpha;
    public float ShadeInTime { get; set; } = Permanent_Shade.UsualInTime;
    public float ShadeOutTime { get; set; } = Permanent_Shade.UsualOutTime;
    public bool IsPlayShadeInAnimation { get; set; }
    public bool IsPlayShadeOutAnimation { get; set; }
    public bool IsPlayFullScreenAudio { get; set; }
    public bool IsPlayFullScreenInAudio { get; set; }
    public bool IsPlayFullScreenOutAudio { get; set; }

    /// <summary>Copies all flags but the one for the back key, which only the page itself decides.</summary>
    public static void CopyData(IWindowData from, IWindowData to)
    {
        foreach (Action<IWindowData, IWindowData> copy in Copies) copy(from, to);
    }

    /// <summary>Whether another request would show the player the same once more.</summary>
    public bool IsLike(UIWindow other) => WindowName == other.WindowName && (Args ?? []).SequenceEqual(other.Args ?? []);

    /// <summary>Answers another request with the page of this one, while both wait.</summary>
    public void Join(UIWindow other)
    {
        OnWindowLoadComplete += other.OnWindowLoadComplete;
        OnWindowClosed += other.OnWindowClosed;
    }

    /// <summary>Lets go of the page and of those who asked for it.</summary>
    public void Release()
    {
        Args = null;
        TargetUIBase = null;
        OnWindowLoadComplete = OnWindowClosed = null;
    }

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
