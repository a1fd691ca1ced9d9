using System.Collections;

namespace Hedgerow;

/// <summary>The action queue of the home page. Actions run one after another, in the order of content/tables/home.txt,
/// and only while nothing else has the player's attention.</summary>
public sealed partial class Page_City
{
    /// <summary>The queued actions. The current one stays in the list until it has ended.</summary>
    readonly List<CityActionData> _cityActions = [];

    /// <summary>Actions whose page the player has already opened. They end when that page closes.</summary>
    readonly List<CityActionData> answered = [];

    /// <summary>Pages that have closed since the home page was opened, by action and subject. They don't open by themselves again.</summary>
    readonly HashSet<(ECityActionId Action, object? About)> seen = [];

    CityActionData? _currentCityAction;

    /// <summary>Whether a page has opened by itself since the player came home. If so, invitations and offers of films wait until the next time.</summary>
    public bool HasOpenedPage { get; set; }

    /// <summary>Lets invitations open again, as if the player had just come home. Called when a day begins while the home page is open.</summary>
    public void StartDay()
    {
        HasOpenedPage = false;
        seen.Clear();
    }

    public void AddCityAction(ECityActionId cityActionId, ECityActionType cityActionType,
        Action<CityActionData> handle, float startDelay = 0.2f, float actionTime = 0,
        bool isAllowDumplicated = false, string openWindowName = "", bool isRemoveWhenOpenSameWindow = false,
        bool isBlockInteractOnStart = false, bool isMustExecutionComplete = false, HomeEntrance? owner = null) =>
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
            Owner = owner,
        });

    /// <summary>Queues an action. Ignored if it is already queued or if the table disables it.</summary>
    public void AddCityAction(CityActionData data)
    {
        if (_cityActions.Exists(queued => queued.CityActionId == data.CityActionId && !queued.IsAllowDumplicated)) return;
        if (!ConfigUtil.ConfigCityActionData.TryGetValue(data.CityActionId.ToString(), out ConfigCityAction? row))
            LogUtil.LogWarning($"{data.CityActionId} is ignored: add it to the table of the home page's actions");
        else if (row.IsOpen != 0) _cityActions.Add(data);
    }

    /// <summary>Ends an action. If others are queued, they may have to wait, see <see cref="CityActionData.ActionTime"/>.</summary>
    public void CompleteCityAction(CityActionData? data)
    {
        if (data is null)
        {
            LogUtil.LogError("Can't end an action of the home page that is null");
            return;
        }
        // An action that was removed may still finish its work.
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

    public void ClearActions(List<ECityActionId>? types) => ClearActions(data => types?.Contains(data.CityActionId) == true);

    /// <summary>Removes all actions of a button.</summary>
    public void ClearActions(HomeEntrance owner) => ClearActions(data => data.Owner == owner);

    public void RemoveCityAction(ECityActionId id) => ClearActions([id]);

    public bool ExistAction(ECityActionId id) => _cityActions.Exists(data => data.CityActionId == id);

    public bool IsActionExcuting(ECityActionId id) => _currentCityAction?.CityActionId == id;

    public bool CanDoCurrentCityAction() => _currentCityAction is { CanDoCityAction: true };

    public void ResetCurrentCityActionStartTime() => _currentCityAction?.SetCityActionStartTime();

    /// <summary>Removes all matching actions. If the current action is one of them, it ends and no longer blocks input.</summary>
    void ClearActions(Predicate<CityActionData> match)
    {
        if (_currentCityAction is { } current && match(current))
        {
            if (current.IsBlockInteractOnStart) BlockInteract(false);
            CompleteCityActionImmediately(current);
        }
        _cityActions.RemoveAll(match);
        answered.RemoveAll(match);
    }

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
        LogUtil.Log($"The home page starts an action:\n{data}");
        try
        {
            data.CityAction?.Invoke(data);
        }
        catch
        {
            // Otherwise the action would never end, and block the queue.
            if (data == _currentCityAction) CompleteCityActionImmediately(data);
            throw;
        }
    }

    void CompleteCityActionImmediately(CityActionData data)
    {
        data.ChangeCityActionState(ECityActionState.Compete);
        if (_currentCityAction == data) _currentCityAction = null;
        else LogUtil.LogError($"{data.CityActionId} ended, but {_currentCityAction?.CityActionId.ToString() ?? "nothing"} is running");
        if (!_cityActions.Remove(data)) LogUtil.LogError($"{data.CityActionId} ended, but was never queued");
    }

    /// <summary>Runs the steps of an action with input blocked. The action ends with them, even if they are interrupted.</summary>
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

    /// <summary>Queues a page that opens by itself when its turn comes, unless the player opens it earlier.
    /// Once closed, it doesn't open again until the player returns to the home page or its subject changes.</summary>
    /// <param name="isWanted">Called when the page's turn comes. Returns whether there is still a reason to open it.</param>
    /// <param name="onClosed">Called when the page has closed, even if the player opened it.</param>
    /// <param name="args">The arguments of the page.</param>
    /// <param name="about">The subject of the page. By default, its first argument.</param>
    public void OpenInTurn(ECityActionId id, string windowName, Func<bool>? isWanted = null, Action? onClosed = null,
        object?[]? args = null, object? about = null, float startDelay = 0.2f, HomeEntrance? owner = null)
    {
        about ??= args?.FirstOrDefault();
        if (!seen.Contains((id, about)) && !IsResting(id)) AddCityAction(new CityActionData
        {
            CityActionId = id,
            Owner = owner,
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

    /// <summary>Opens the page of an action. The action ends when the page closes, or at once if it can't be opened.</summary>
    void OpenWindowOfAction(CityActionData data)
    {
        HasOpenedPage = true;
        BeginRest(data);
        GameManager.instance.Window.ShowWindow(data.OpenWindowName, data.Args, onClosed: Close);
        if (!GameManager.instance.Window.ExistWindow(data.OpenWindowName) && !GameManager.instance.Window.IsWaiting(data.OpenWindowName)) Close();

        void Close()
        {
            if (data.CityActionState != ECityActionState.Doing) return;
            // End the action first, since the callback may queue the same action again.
            CompleteCityAction(data);
            EndPageOf(data);
        }
    }

    /// <summary>Marks the page of an action as seen, then runs its callback, which may already look for the next action.</summary>
    void EndPageOf(CityActionData data)
    {
        seen.Add((data.CityActionId, data.About));
        data.Closed?.Invoke();
    }

    /// <summary>Starts the rest period of an action as soon as its page opens, so that it counts even if the player quits the game there.</summary>
    static void BeginRest(CityActionData data)
    {
        if (RowOf(data).RestDays is > 0 and int days) MemoryHelper.SetRestEnd(data.CityActionId, MemoryHelper.GetDay() + days);
    }

    /// <summary>Whether the rest period of an action is still running. One that is longer than the table allows started while the clock was ahead.</summary>
    static bool IsResting(ECityActionId id) =>
        MemoryHelper.GetRestEnd(id) - MemoryHelper.GetDay() is > 0 and int left
        && left <= ConfigUtil.ConfigCityActionData.GetValueOrDefault(id.ToString())?.RestDays;

    /// <summary>Removes the actions that were queued to open the page that the player has just opened.</summary>
    void OnPageOpened(string windowName)
    {
        if (GameManager.instance.Window.GetWindow(windowName) is not { } window) return;
        List<CityActionData> idle = _cityActions.FindAll(data => data is { IsRemoveWhenOpenSameWindow: true, CityActionState: ECityActionState.Waiting }
            && data.OpenWindowName == windowName && (data.Args is null || data.Args.SequenceEqual(window.Args ?? [])));
        if (idle.Count == 0) return;
        if (idle.Contains(_currentCityAction!)) RequeueCurrentAction();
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

    /// <summary>Puts the current action back into the queue if it hasn't started yet.</summary>
    void RequeueCurrentAction()
    {
        if (_currentCityAction is not { CityActionState: ECityActionState.Waiting } waiting) return;
        if (waiting.IsBlockInteractOnStart) BlockInteract(false);
        _currentCityAction = null;
    }

    /// <summary>Compares by the order in the table, then by age.</summary>
    static int CompareOrder(CityActionData left, CityActionData right)
    {
        int order = RowOf(left).Order.CompareTo(RowOf(right).Order);
        return order != 0 ? order : left.Index.CompareTo(right.Index);
    }

    static ConfigCityAction RowOf(CityActionData data) => ConfigUtil.ConfigCityActionData[data.CityActionId.ToString()];
}
