using System.Numerics;

namespace Hedgerow;

/// <summary>A window that exists once and is shown over or beside the pages: the message box, loading screens, short notices.
/// The start-up makes it from the template of its name.</summary>
public abstract class SingletonWindow<T> : Component, ISingletonWindow where T : SingletonWindow<T>
{
    /// <summary>Sizes of the little bounce with which it appears, and the seconds to each.</summary>
    static readonly (float Size, float Time)[] Bounce = [(1.015f, 0.096f), (0.987f, 0.096f), (1, 0.08f)];

    static T? _instance;

    /// <summary>The one; null until the start-up has made it.</summary>
    public static T instance => _instance.Exists() ? _instance : null!;

    /// <summary>Called once, when it closes next.</summary>
    public Action? HandleClose { get; set; }

    public int SortingOrder { get; private set; }

    public virtual EWindowType WindowType => EWindowType.SingletonWidow;
    public virtual bool IsCallSystemBack => false;
    public virtual bool IsBlockSystemBack => false;
    public virtual bool IsCloseWhenChangeScene => true;
    public virtual bool IsBlockOpenWindow => false;

    /// <summary>What bounces when it opens.</summary>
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

    /// <summary>Closes it and goes on, also where it was not shown.</summary>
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
            LogUtil.LogWarning($"There is a {typeof(T).Name} already: the one on '{Node.Path}' is reached by nobody");
            return;
        }
        _instance = (T)this;
        NodeBinder.Bind(this, Node);
        Util.MoveInRealTime(Node);
    }

    protected virtual void OnShow() { }

    protected virtual void OnClose() { }

    /// <summary>Takes its picture away. It counts as closed from now on, also while the picture is still leaving.</summary>
    protected virtual void Disappear() => Node.IsActive = false;

    protected virtual void OnSystemBack() => Close();

    /// <summary>Lets it bounce, as its flags say, and goes on.</summary>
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
