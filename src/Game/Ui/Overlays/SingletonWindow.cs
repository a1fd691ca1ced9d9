using System.Numerics;

namespace Hedgerow;

/// <summary>Base class of windows with a single instance, which are shown independently of the pages: message box, loading screens, toasts.
/// They are created at start-up from the templates of the same name.</summary>
public abstract class SingletonWindow<T> : Component, ISingletonWindow where T : SingletonWindow<T>
{
    /// <summary>Scales of the bounce with which the window appears, and the seconds to reach each of them.</summary>
    static readonly (float Size, float Time)[] Bounce = [(1.015f, 0.096f), (0.987f, 0.096f), (1, 0.08f)];

    static T? _instance;

    /// <summary>The only instance, or null until it is created at start-up.</summary>
    public static T instance => _instance.Exists() ? _instance : null!;

    /// <summary>Called once, when the window closes next time.</summary>
    public Action? HandleClose { get; set; }

    public int SortingOrder { get; private set; }

    public virtual EWindowType WindowType => EWindowType.SingletonWidow;
    public virtual bool IsCallSystemBack => false;
    public virtual bool IsBlockSystemBack => false;
    public virtual bool IsCloseWhenChangeScene => true;
    public virtual bool IsBlockOpenWindow => false;

    /// <summary>The node that bounces when the window opens.</summary>
    public virtual Node? PlayCommonAnimationObj => Node;

    public virtual bool IsPlayCommonInAnimation { get; set; } = true;
    public virtual bool IsPlayCommonOutAnimation { get; set; }

    public virtual bool IsShow() => Node.IsActiveInTree;

    public virtual void Show() => Show(GameManager.instance.Window.GetMaximumSortingOrder(WindowType));

    public virtual void Show(int sortingOrder)
    {
        Node.IsActive = true;
        SetSortingOrder(sortingOrder);
        OnShow();
    }

    public virtual void SetSortingOrder(int sortingOrder)
    {
        SortingOrder = sortingOrder;
        Util.SetCanvasSortingOrder(Node, sortingOrder);
    }

    public virtual void Close()
    {
        if (!IsShow()) return;
        Disappear();
        OnClose();
        Action? closed = HandleClose;
        HandleClose = null;
        closed?.Invoke();
    }

    /// <summary>Closes the window if it is shown. In any case, calls <paramref name="onComplete"/> afterwards.</summary>
    public virtual void Close(Action? onComplete)
    {
        Close();
        onComplete?.Invoke();
    }

    public virtual void CallSystemBack()
    {
        if (IsShow() && IsCallSystemBack) OnSystemBack();
    }

    protected override void Created()
    {
        if (_instance.Exists())
        {
            LogUtil.LogWarning($"Duplicate {typeof(T).Name} on '{Node.Path}' is ignored");
            return;
        }
        _instance = (T)this;
        NodeBinder.Bind(this, Node);
        Util.UseRealTime(Node);
    }

    protected virtual void OnShow() { }

    protected virtual void OnClose() { }

    /// <summary>Hides the window. It counts as closed from now on, even if an exit animation is still playing.</summary>
    protected virtual void Disappear() => Node.IsActive = false;

    protected virtual void OnSystemBack() => Close();

    /// <summary>Plays the bounce if the flags allow it, then calls <paramref name="onComplete"/>.</summary>
    protected virtual void PlayAnimation(bool isIn, Action? onComplete = null)
    {
        if (!(isIn ? IsPlayCommonInAnimation : IsPlayCommonOutAnimation) || PlayCommonAnimationObj is not { } target)
        {
            onComplete?.Invoke();
            return;
        }
        float size = target.Scale.X;
        var bounce = new Sequence(target);
        foreach ((float part, float time) in Bounce) bounce.Append(target.ScaleTo(new Vector2(size * part), time).Ease(Eases.Linear));
        if (onComplete is not null) bounce.Call(onComplete);
    }
}
