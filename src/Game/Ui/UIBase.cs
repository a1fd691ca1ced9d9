using System.Numerics;

namespace Hedgerow;

/// <summary>
/// A page: a template and the class of the same name. The window handler adds the class, fills its members with a
/// <see cref="NodeAttribute"/>, and leads it through its life: load, initialise, hide, show again, release.
/// </summary>
public abstract partial class UIBase : Component, IWindowData
{
    /// <summary>Things that guides find by a name of their own.</summary>
    protected readonly Dictionary<string, Node> _selectedObjs = [];

    IDisposable? ownBlock;

    /// <summary>Whether presses are meant for it.</summary>
    public virtual bool TakesPresses => true;

    /// <summary>When it came into sight, in seconds since the game started.</summary>
    public virtual double SeenSince => 0;

    /// <summary>Whether a press on one of its parts is meant for that.</summary>
    public virtual bool TakesPressOn(Node part) => TakesPresses;

    /// <summary>Whether the page is open. Ends of motions ask this before they act.</summary>
    protected bool IsAlive { get; set; }

    public void LoadUIObj()
    {
        IsAlive = true;
        NodeBinder.Bind(this, Node);
        OnAutoLoadedUIObj();
        DoLoadUIObj();
        OnLoadedUIObj();
        KeyEventManager keys = KeyEventManager.instance;
        keys.HandleOnScreenClick += OnScreenClick;
        keys.HandleOnBeginDrag += OnDragBegin;
        keys.HandleOnDrag += OnDrag;
        keys.HandleOnEndDrag += OnEndDrag;
    }

    /// <summary>Reads what the request brought.</summary>
    public virtual void InitData(object?[]? args) { }

    public void Release()
    {
        DoRelease();
        OnRelease();
        OnAutoRelease();
        KeyEventManager keys = KeyEventManager.instance;
        keys.HandleOnScreenClick -= OnScreenClick;
        keys.HandleOnBeginDrag -= OnDragBegin;
        keys.HandleOnDrag -= OnDrag;
        keys.HandleOnEndDrag -= OnEndDrag;
        IsAlive = false;
    }

    public void LoadSceneComplete() => OnSceneLoadComplete();

    /// <summary>The back key was pressed.</summary>
    public void HandleSystemBack()
    {
        if (IsCallSystemBack && IsFocusWindow && TakesPresses && GameManager.instance.Window.IsInteractEnable()) OnSystemBack();
    }

    /// <summary>The shade beside the page was clicked.</summary>
    public void OnShadeClick()
    {
        if (!IsFocusWindow || !IsHandleShadeClick || !TakesPresses) return;
        HandleOnShadeClick();
    }

    /// <summary>What the page was opened with, as the type that it needs.</summary>
    protected T Given<T>(object?[]? args, int index = 0) =>
        args?.ElementAtOrDefault(index) is T data
            ? data
            : throw new ArgumentException($"{GetType().Name} needs a {typeof(T).Name} as number {index + 1} of what it is opened with");

    /// <summary>Finds a part for a guide: by the name of a member, or by "type=name", which the page itself answers.</summary>
    public Node? GetGameObject(string flag)
    {
        if (string.IsNullOrEmpty(flag))
        {
            LogUtil.LogError($"{Node.Name} is asked for a part without a name");
            return null;
        }
        string[] parts = flag.Split('=');
        switch (parts)
        {
            case [var name]: return GetGameObjectByName(name);
            case [var type, var name]:
                Node? found = DoGetGameObject(type, name);
                if (found is null) LogUtil.LogError($"{Node.Name} has no part '{flag}'");
                return found;
            default:
                LogUtil.LogError($"{Node.Name} has no part '{flag}': write a member's name, or type=name");
                return null;
        }
    }

    public Node? GetGameObjectByName(string objName)
    {
        if (!string.IsNullOrEmpty(objName)) return _selectedObjs.GetValueOrDefault(objName) ?? Util.GetGameObject(this, objName);
        LogUtil.LogError($"{Node.Name} is asked for a part without a name");
        return null;
    }

    /// <summary>Stops all input, or ends this page's own stop. It ends with the page too.
    /// Routines write <c>using IDisposable blocked = GameManager.instance.Window.Block(this);</c></summary>
    public void BlockInteract(bool isTrue)
    {
        IDisposable? before = ownBlock;
        ownBlock = isTrue ? GameManager.instance.Window.Block(this) : null;
        before?.Dispose();
    }

    /// <summary>Closes this page and, where more than one is wished, those below it.</summary>
    public virtual void ReturnBack(int depth = 1, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        GameManager.instance.Window.ReturnBack(depth, onComplete, callLifeTimeMethod, allowNoWindow, args, from: this);

    /// <summary>Closes all pages above one.</summary>
    public virtual void ReturnBack(string targetWindow, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        GameManager.instance.Window.ReturnBack(targetWindow, onComplete, callLifeTimeMethod, allowNoWindow, args);

    /// <summary>Whether the page is on its way out.</summary>
    public virtual bool IsLeaving => false;

    /// <summary>Whether something follows as soon as it has left: another page, most likely.</summary>
    public virtual bool LeadsOn => false;

    /// <summary>Closes the page at once if it is on its way out.</summary>
    public virtual void EndLeaving() { }

    public virtual void OnCloseBtnClick() => ReturnBack(1);

    /// <summary>Shown again after it was hidden.</summary>
    public virtual void Reshow(object?[]? args) { }

    /// <summary>Shown again below a page that has the focus.</summary>
    public virtual void ReshowAndNotRefocus(object?[]? args) { }

    public virtual void ReshowAndRefocus(object?[]? args) { }

    /// <summary>Was in sight all the time and has the focus again.</summary>
    public virtual void RefocusAndNotReshow(object?[]? args) { }

    public virtual void Refocus(object?[]? args) { }

    public virtual void HideAndLoseFocus() { }

    public virtual void LoseFocusAndNotHide() { }

    public virtual void LoseFocus() { }

    /// <summary>Hidden while it did not have the focus.</summary>
    public virtual void Hide() { }

    /// <summary>Runs when its members are filled: for parts that no path tells.</summary>
    protected virtual void OnAutoLoadedUIObj() { }

    protected virtual void DoLoadUIObj() { }

    /// <summary>Runs when its parts are there: for buttons and listeners.</summary>
    protected virtual void OnLoadedUIObj() { }

    protected virtual void DoRelease() { }

    protected virtual void OnRelease() { }

    protected virtual void OnAutoRelease() { }

    /// <summary>A scene has been loaded and this is the current page.</summary>
    protected virtual void OnSceneLoadComplete() { }

    protected virtual Node? DoGetGameObject(string type, string name) => null;

    protected virtual void OnSystemBack() => OnCloseBtnClick();

    protected virtual void HandleOnShadeClick() => ReturnBack(1);

    protected virtual void HandleOnScreenClick() { }

    protected virtual void HandleOnDragBegin(Node? target) { }

    protected virtual void HandleOnDrag(Vector2 offset) { }

    protected virtual void HandleOnEndDrag(Node? target) { }

    void OnScreenClick()
    {
        if (IsFocusWindow) HandleOnScreenClick();
    }

    void OnDragBegin(Node? target)
    {
        if (IsFocusWindow) HandleOnDragBegin(target);
    }

    void OnDrag(Vector2 offset)
    {
        if (IsFocusWindow) HandleOnDrag(offset);
    }

    void OnEndDrag(Node? target)
    {
        if (IsFocusWindow) HandleOnEndDrag(target);
    }
}
