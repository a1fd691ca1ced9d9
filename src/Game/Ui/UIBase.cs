using System.Numerics;

namespace Hedgerow;

/// <summary>
/// Base class of pages. A page is a template and a class of the same name. The window handler adds the class to the template,
/// fills its members that have a <see cref="NodeAttribute"/>, and calls it when the page is loaded, initialised, hidden, shown again and released.
/// </summary>
public abstract partial class UIBase : Component, IWindowData
{
    /// <summary>Nodes that guides find by a custom name.</summary>
    protected readonly Dictionary<string, Node> _selectedObjs = [];

    IDisposable? ownBlock;

    /// <summary>Whether the page accepts presses at the moment.</summary>
    public virtual bool AcceptsPresses => true;

    /// <summary>When the page last appeared, in seconds since the game started.</summary>
    public virtual double SeenSince => 0;

    /// <summary>Whether the page accepts a press on one of its nodes at the moment.</summary>
    public virtual bool AcceptsPressOn(Node part) => AcceptsPresses;

    /// <summary>Whether neither a message nor another page is in front of this page.
    /// Only then, clicks and drags anywhere on the screen are meant for it.</summary>
    public bool IsInFront => IsFocusWindow && !GameManager.instance.Window.IsBlockedByOverlay;

    /// <summary>Whether the page is open. Check this in callbacks of animations.</summary>
    protected bool IsAlive { get; set; }

    public void LoadUIObj()
    {
        IsAlive = true;
        NodeBinder.Bind(this, Node);
        OnAutoLoadedUIObj();
        DoLoadUIObj();
        if (IsAlive) OnLoadedUIObj();
        if (!IsAlive) return;
        KeyEventManager keys = KeyEventManager.instance;
        keys.HandleOnScreenClick += OnScreenClick;
        keys.HandleOnBeginDrag += OnDragBegin;
        keys.HandleOnDrag += OnDrag;
        keys.HandleOnEndDrag += OnEndDrag;
    }

    /// <summary>Receives the arguments that the page was opened with.</summary>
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

    /// <summary>Handles the back key.</summary>
    public void HandleSystemBack()
    {
        if (IsCallSystemBack && IsFocusWindow && AcceptsPresses && GameManager.instance.Window.IsInteractEnable()) OnSystemBack();
    }

    /// <summary>Handles a click on the shade around the page.</summary>
    public void OnShadeClick()
    {
        if (!IsFocusWindow || !IsHandleShadeClick || !AcceptsPresses) return;
        HandleOnShadeClick();
    }

    /// <summary>Returns one of the arguments that the page was opened with. Throws if it is missing or of another type.</summary>
    protected T GetArgument<T>(object?[]? args, int index = 0) =>
        args?.ElementAtOrDefault(index) is T data
            ? data
            : throw new ArgumentException($"{GetType().Name} needs a {typeof(T).Name} as argument {index + 1}");

    /// <summary>Finds a node for a guide, either by a member's name or by "type=name", which <see cref="DoGetGameObject"/> resolves.</summary>
    public Node? GetGameObject(string flag)
    {
        if (string.IsNullOrEmpty(flag))
        {
            LogUtil.LogError($"Can't find a part of {Node.Name} without a name");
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
        LogUtil.LogError($"Can't find a part of {Node.Name} without a name");
        return null;
    }

    /// <summary>Blocks input while this page is in front, or removes the page's own block. Closing the page removes it too.
    /// In coroutines, write <c>using IDisposable blocked = GameManager.instance.Window.Block(this);</c> instead.</summary>
    public void BlockInteract(bool isTrue)
    {
        IDisposable? before = ownBlock;
        ownBlock = isTrue ? GameManager.instance.Window.Block(this) : null;
        before?.Dispose();
    }

    /// <summary>Closes this page and, if <paramref name="depth"/> is greater than 1, the pages below it.</summary>
    public virtual void ReturnBack(int depth = 1, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        GameManager.instance.Window.ReturnBack(depth, onComplete, callLifeTimeMethod, allowNoWindow, args, from: this);

    /// <summary>Closes all pages above <paramref name="targetWindow"/>.</summary>
    public virtual void ReturnBack(string targetWindow, Action? onComplete = null,
        bool callLifeTimeMethod = true, bool allowNoWindow = false, object?[]? args = null) =>
        GameManager.instance.Window.ReturnBack(targetWindow, onComplete, callLifeTimeMethod, allowNoWindow, args);

    /// <summary>Whether the page is playing its exit animation.</summary>
    public virtual bool IsClosing => false;

    /// <summary>Whether a callback runs when the page has closed, which most likely opens another page.</summary>
    public virtual bool HasCloseCallback => false;

    /// <summary>Whether the page is playing its entry or exit animation.</summary>
    public virtual bool IsMoving => false;

    /// <summary>Whether the popup below fades in while this one is closing.</summary>
    public virtual bool IsUncovering => false;

    /// <summary>Closes the page at once if it is playing its exit animation.</summary>
    public virtual void FinishClosing() { }

    public virtual void OnCloseBtnClick() => ReturnBack(1);

    /// <summary>Called when the page is shown again after being hidden.</summary>
    public virtual void Reshow(object?[]? args) { }

    /// <summary>Called when the page is shown again below a page that has the focus.</summary>
    public virtual void ReshowAndNotRefocus(object?[]? args) { }

    public virtual void ReshowAndRefocus(object?[]? args) { }

    /// <summary>Called when the page gets the focus back without having been hidden.</summary>
    public virtual void RefocusAndNotReshow(object?[]? args) { }

    public virtual void Refocus(object?[]? args) { }

    public virtual void HideAndLoseFocus() { }

    public virtual void LoseFocusAndNotHide() { }

    public virtual void LoseFocus() { }

    /// <summary>Called when the page is hidden while another page has the focus.</summary>
    public virtual void Hide() { }

    /// <summary>Called when the members are filled. Finds nodes that have no fixed path.</summary>
    protected virtual void OnAutoLoadedUIObj() { }

    protected virtual void DoLoadUIObj() { }

    /// <summary>Called when all nodes have been found. Subscribe to buttons and events here.</summary>
    protected virtual void OnLoadedUIObj() { }

    protected virtual void DoRelease() { }

    protected virtual void OnRelease() { }

    protected virtual void OnAutoRelease() { }

    /// <summary>Called when the scene in which the page has opened is complete.</summary>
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
        if (IsInFront) HandleOnScreenClick();
    }

    void OnDragBegin(Node? target)
    {
        if (IsInFront) HandleOnDragBegin(target);
    }

    void OnDrag(Vector2 offset)
    {
        if (IsInFront) HandleOnDrag(offset);
    }

    void OnEndDrag(Node? target)
    {
        if (IsInFront) HandleOnEndDrag(target);
    }
}
