using System.Collections;

namespace Hedgerow;

/// <summary>The queue of the home page: what it wants to show comes one after the other,
/// in the order of content/tables/home.txt, and only while nothing else has the player's attention.</summary>
public sealed partial class Page_City
{
    /// <summary>What waits. The current action stays here until it has ended.</summary>
    readonly List<CityActionData> _cityActions = [];

    /// <summary>What waited to open a page that the player has opened. It ends when that closes.</summary>
    readonly List<CityActionData> answered = [];

    /// <summary>Pages that were to open by themselves and have closed since this one came, with what they had to tell: none comes back.</summary>
    readonly HashSet<(ECityActionId Action, object? About)> seen = [];

    CityActionData? _currentCityAction;

    /// <summary>Whether a page has opened by itself since the player came home. Invitations wait for the next time then, and so do offers of films.</summary>
    public bool HasOpenedPage { get; set; }

    public void AddCityAction(ECityActionId cityActionId, ECityActionType cityActionType,
        Action<CityActionData> handle, float startDelay = 0.2f, float actionTime = 0,
        bool isAllowDumplicated = false, string openWindowName = "", bool isRemoveWhenOpenSameWindow = false,
        bool isBlockInteractOnStart = false, bool isMustExecutionComplete = false) =>
        AddCityAction(new CityActionData
        {
            CityActionId = cityActionId,
            CityActionType = cityActionType,
            CityAction = handle,
            StartDelay = startDelay,
            ActionTime = actionTime,
            IsAllowDumplicated = isAllowDumplicated,
            OpenWindowName = openWindowName,
            IsRemoveWhenOpenSameWindow = isRemoveWhenOpenSameWindow,
            IsBlockInteractOnStart = isBlockInteractOnStart,
            IsMustExecutionComplete = isMustExecutionComplete,
        });

    /// <summary>Lets an action wait for its turn. One that waits already, or that the table does not allow, is dropped.</summary>
    public void AddCityAction(CityActionData data)
    {
        if (_cityActions.Exists(queued => queued.CityActionId == data.CityActionId && !queued.IsAllowDumplicated)) return;
        if (!ConfigUtil.ConfigCityActionData.TryGetValue(data.CityActionId.ToString(), out ConfigCityAction? row))
            LogUtil.LogWarning($"{data.CityActionId} never has its turn: the table of the home page's actions has no row for it");
        else if (row.IsOpen != 0) _cityActions.Add(data);
    }

    /// <summary>Ends an action. If others wait, it may first hold them back for a while.</summary>
    public void CompleteCityAction(CityActionData? data)
    {
        if (data is null)
        {
            LogUtil.LogError("No action of the home page is named that shall end");
            return;
        }
        // One that was dropped may still come to the end of its work.
        if (data.CityActionState == ECityActionState.Compete) return;
        if (_cityActions.Count > 1 && (data.IsMustExecutionComplete || (_cityActions[1].CityActionType != data.CityActionType && data.ActionTime > 0)))
        {
            data.ChangeCityActionState(ECityActionState.DelayComplete);
            Delay(data.ActionTime, () =>
            {
                if (data.CityActionState == ECityActionState.DelayComplete) CompleteCityActionImmediately(data);
            });
        }
        else CompleteCityActionImmediately(data);
    }

    /// <summary>Drops all actions with one of these ids. The current one ends with that, and so does its hold on the player.</summary>
    public void ClearActions(List<ECityActionId>? types)
    {
        if (types is not { Count: > 0 }) return;
        if (_currentCityAction is { } current && types.Contains(current.CityActionId))
        {
            if (current.IsBlockInteractOnStart) BlockInteract(false);
            CompleteCityActionImmediately(current);
        }
        _cityActions.RemoveAll(data => types.Contains(data.CityActionId));
        answered.RemoveAll(data => types.Contains(data.CityActionId));
    }

    public void RemoveCityAction(ECityActionId id) => ClearActions([id]);

    public bool ExistAction(ECityActionId id) => _cityActions.Exists(data => data.CityActionId == id);

    public bool IsActionExcuting(ECityActionId id) => _currentCityAction?.CityActionId == id;

    public bool CanDoCurrentCityAction() => _currentCityAction is { CanDoCityAction: true };

    public void ResetCurrentCityActionStartTime() => _currentCityAction?.SetCityActionStartTime();

    void UpdateCityAction()
    {
        if (!CanUpdateCityAction()) return;
        if (_currentCityAction is null or { CityActionState: ECityActionState.Compete })
        {
            if (HasOpenedPage) _cityActions.RemoveAll(static data => RowOf(data).IsInvitation != 0);
            if (_cityActions.Count == 0) return;
            _cityActions.Sort(CompareOrder);
            _currentCityAction = _cityActions[0];
            if (_currentCityAction.IsBlockInteractOnStart) BlockInteract(true);
            _currentCityAction.SetCityActionStartTime();
            if (_currentCityAction.OpenWindowName.Length > 0) ResourceManager.instance.Prepare(_currentCityAction.OpenWindowName);
        }
        if (!CanDoCurrentCityAction() || ComesTooEarly(_currentCityAction)) return;
        CityActionData data = _currentCityAction;
        if (data.IsBlockInteractOnStart) BlockInteract(false);
        data.ChangeCityActionState(ECityActionState.Doing);
        try
        {
            data.CityAction?.Invoke(data);
        }
        catch
        {
            // It would never end, and all others would wait for it.
            if (data == _currentCityAction) CompleteCityActionImmediately(data);
            throw;
        }
    }

    void CompleteCityActionImmediately(CityActionData data)
    {
        data.ChangeCityActionState(ECityActionState.Compete);
        if (_currentCityAction == data) _currentCityAction = null;
        else LogUtil.LogError($"{data.CityActionId} ends, but {_currentCityAction?.CityActionId.ToString() ?? "nothing"} is going on");
        if (!_cityActions.Remove(data)) LogUtil.LogError($"{data.CityActionId} ends, but it never began");
    }

    /// <summary>Goes through the steps of an action while the player waits. It ends with them, whatever cuts them off.</summary>
    void Perform(CityActionData data, IEnumerator steps)
    {
        Run(Perform());

        IEnumerator Perform()
        {
            using IDisposable blocked = GameManager.instance.Window.Block(this);
            try
            {
                yield return steps;
            }
            finally
            {
                CompleteCityAction(data);
            }
        }
    }

    /// <summary>Lets a page open by itself in its turn, unless the player opens it before then.
    /// Once closed it does not come back, whatever its feature says, until the player comes home again or it has something else to tell.</summary>
    /// <param name="isWanted">Asked when its turn has come: whether there is still a reason.</param>
    /// <param name="onClosed">Follows when the page has closed, whoever has opened it.</param>
    /// <param name="args">What the page gets.</param>
    /// <param name="about">What it has to tell, where that is not what it gets first.</param>
    public void OpenInTurn(ECityActionId id, string windowName, Func<bool>? isWanted = null, Action? onClosed = null,
        object?[]? args = null, object? about = null, float startDelay = 0.2f)
    {
        about ??= args?.FirstOrDefault();
        if (!seen.Contains((id, about)) && MemoryHelper.GetDay() >= MemoryHelper.GetRestEnd(id)) AddCityAction(new CityActionData
        {
            CityActionId = id,
            CityActionType = ECityActionType.OpenWindow,
            CityAction = data =>
            {
                if (isWanted?.Invoke() == false) CompleteCityAction(data);
                else OpenWindowOfAction(data);
            },
            StartDelay = startDelay,
            OpenWindowName = windowName,
            Args = args,
            About = about,
            Closed = onClosed,
            IsRemoveWhenOpenSameWindow = true,
        });
    }

    /// <summary>Opens the page of an action and ends the action when the page closes, or at once where it can't be opened.</summary>
    void OpenWindowOfAction(CityActionData data)
    {
        HasOpenedPage = true;
        BeginRest(data);
        GameManager.instance.Window.ShowWindow(data.OpenWindowName, data.Args, onClosed: Close);
        if (!GameManager.instance.Window.ExistWindow(data.OpenWindowName) && !GameManager.instance.Window.IsWaiting(data.OpenWindowName)) Close();

        void Close()
        {
            if (data.CityActionState != ECityActionState.Doing) return;
            // What follows may want the same turn again.
            CompleteCityAction(data);
            EndPageOf(data);
        }
    }

    /// <summary>The page of an action has closed. What follows may already look for the next one.</summary>
    void EndPageOf(CityActionData data)
    {
        seen.Add((data.CityActionId, data.About));
        data.Closed?.Invoke();
    }

    /// <summary>What has opened rests for its days, also for a player who ends the game there.</summary>
    static void BeginRest(CityActionData data)
    {
        if (RowOf(data).RestDays is > 0 and int days) MemoryHelper.SetRestEnd(data.CityActionId, MemoryHelper.GetDay() + days);
    }

    /// <summary>The player has opened a page: what was to open it is done with that.</summary>
    void OnPageOpened(string windowName)
    {
        if (GameManager.instance.Window.GetWindow(windowName) is not { } window) return;
        List<CityActionData> idle = _cityActions.FindAll(data => data is { IsRemoveWhenOpenSameWindow: true, CityActionState: ECityActionState.Waiting }
            && data.OpenWindowName == windowName && (data.Args is null || data.Args.SequenceEqual(window.Args ?? [])));
        if (idle.Count == 0) return;
        if (idle.Contains(_currentCityAction!)) FreeTurn();
        _cityActions.RemoveAll(idle.Contains);
        answered.AddRange(idle);
        idle.ForEach(BeginRest);
    }

    void OnPageClosed(string windowName)
    {
        foreach (CityActionData data in answered.FindAll(data => data.OpenWindowName == windowName))
        {
            answered.Remove(data);
            EndPageOf(data);
        }
    }

    /// <summary>Takes the turn from an action whose work has not begun. It waits again.</summary>
    void FreeTurn()
    {
        if (_currentCityAction is not { CityActionState: ECityActionState.Waiting } waiting) return;
        if (waiting.IsBlockInteractOnStart) BlockInteract(false);
        _currentCityAction = null;
    }

    /// <summary>By the table; who came first goes first among equals.</summary>
    static int CompareOrder(CityActionData left, CityActionData right)
    {
        int order = RowOf(left).Order.CompareTo(RowOf(right).Order);
        return order != 0 ? order : left.Index.CompareTo(right.Index);
    }

    static ConfigCityAction RowOf(CityActionData data) => ConfigUtil.ConfigCityActionData[data.CityActionId.ToString()];
}
