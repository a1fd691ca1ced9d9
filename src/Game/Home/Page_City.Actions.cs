using System.Collections;

namespace Hedgerow;

/// <summary>The queue of the home page: what it wants to show comes one after the other, in the order of the table, and only while nothing else has the player's attention.</summary>
public sealed partial class Page_City
{
    /// <summary>What waits. The current action stays here until it has ended.</summary>
    readonly List<CityActionData> _cityActions = [];

    /// <summary>Pages that were opened since this one came.</summary>
    readonly List<string> _openedWindows = [];

    CityActionData? _currentCityAction;

    public void AddCityAction(ECityActionId cityActionId, ECityActionType cityActionType, Action<CityActionData> handle, float startDelay = 0.2f, float actionTime = 0,
        bool isAllowDumplicated = false, string openWindowName = "", bool isRemoveWhenOpenSameWindow = false, bool isBlockInteractOnStart = false, bool isMustExecutionComplete = false) =>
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
        LogUtil.LogFormat("AddCityAction,data = {0}", data);
        if (_cityActions.Exists(queued => queued.CityActionId == data.CityActionId && !queued.IsAllowDumplicated))
            LogUtil.LogFormat("已有相同的主界面事件,CityActionType = {0}", data.CityActionId);
        else if (!ConfigUtil.ConfigCityActionData.TryGetValue(data.CityActionId.ToString(), out ConfigCityAction? row))
            LogUtil.LogFormat("主界面事件表里无此事件,CityActionType = {0}", data.CityActionId);
        else if (row.IsOpen == 0) LogUtil.LogFormat("主界面事件表里的此事件 IsOpen 为false,CityActionType = {0}", data.CityActionId);
        else _cityActions.Add(data);
    }

    /// <summary>Ends an action. If others wait, it may first hold them back for a while.</summary>
    public void CompleteCityAction(CityActionData? data)
    {
        if (data is null)
        {
            LogUtil.LogError("CompleteCityAction error，action is null!");
            return;
        }
        if (_cityActions.Count > 1 && (data.IsMustExecutionComplete || (_cityActions[1].CityActionType != data.CityActionType && data.ActionTime > 0)))
        {
            LogUtil.LogFormat("CompleteCityActionOnExecutionComplete,data = {0}", data);
            data.ChangeCityActionState(ECityActionState.DelayComplete);
            Delay(data.ActionTime, () => CompleteCityActionImmediately(data));
        }
        else CompleteCityActionImmediately(data);
    }

    /// <summary>Drops all actions with one of these ids, and ends the current one if it has such an id.</summary>
    public void ClearActions(List<ECityActionId>? types)
    {
        if (types is not { Count: > 0 })
        {
            LogUtil.Log("ClearActions error,types is empty!");
            return;
        }
        LogUtil.LogFormat("ClearActions!count = {0}", types.Count);
        if (_currentCityAction is { } current && types.Contains(current.CityActionId)) CompleteCityAction(current);
        _cityActions.RemoveAll(data => types.Contains(data.CityActionId));
    }

    public void RemoveCityAction(ECityActionId id)
    {
        LogUtil.LogFormat("RemoveCityAction,actionType = {0}", id);
        _cityActions.RemoveAll(data => data.CityActionId == id);
    }

    public bool ExistAction(ECityActionId id) => _cityActions.Exists(data => data.CityActionId == id);

    public bool IsActionExcuting(ECityActionId id) => _currentCityAction?.CityActionId == id;

    public bool CanDoCurrentCityAction() => _currentCityAction is { CanDoCityAction: true };

    public void ResetCurrentCityActionStartTime() => _currentCityAction?.SetCityActionStartTime();

    void UpdateCityAction()
    {
        if (!CanUpdateCityAction()) return;
        if (_currentCityAction is null or { CityActionState: ECityActionState.Compete })
        {
            _cityActions.Sort(CompareOrder);
            _currentCityAction = _cityActions[0];
            if (_currentCityAction.IsBlockInteractOnStart) BlockInteract(true);
            _currentCityAction.SetCityActionStartTime();
        }
        if (!CanDoCurrentCityAction()) return;
        CityActionData data = _currentCityAction;
        LogUtil.LogFormat("DoCityActionImmediately,data = {0}", data);
        if (data.IsBlockInteractOnStart) BlockInteract(false);
        data.ChangeCityActionState(ECityActionState.Doing);
        data.CityAction?.Invoke(data);
    }

    /// <summary>Whether the player looks at this page and at nothing else.</summary>
    bool CanUpdateCityAction() => _cityActions.Count > 0 && IsFocusWindow && !GameManager.instance.Scene.IsLoadingScene
        && Permanent_CircleLoading.instance is not { Node.IsActiveInTree: true } && Permanent_Tips.instance is not { Node.IsActiveInTree: true };

    void CompleteCityActionImmediately(CityActionData data)
    {
        LogUtil.LogFormat("CompleteCityActionImmediately,data = {0}", data);
        data.ChangeCityActionState(ECityActionState.Compete);
        if (_currentCityAction == data) _currentCityAction = null;
        else LogUtil.LogError(GString.Format("CompleteCityActionImmediately error，data is not _currentCityAction.data = {0}._currentCityAction = {1}", data, _currentCityAction));
        if (!_cityActions.Remove(data)) LogUtil.LogError(GString.Format("CompleteCityActionImmediately error，data 不在 _cityActions 列表里.data = {0}", data));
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

    /// <summary>Opens the page of an action and ends the action when the page closes, or at once where it can't be opened.</summary>
    void OpenWindowOfAction(CityActionData data, Action? onClosed = null)
    {
        GameManager.instance.Window.ShowWindow(data.OpenWindowName, onClosed: Close);
        if (!GameManager.instance.Window.ExistWindow(data.OpenWindowName)) Close();

        void Close()
        {
            if (data.CityActionState != ECityActionState.Doing) return;
            onClosed?.Invoke();
            CompleteCityAction(data);
        }
    }

    /// <summary>The player has opened a page: what was to open it for the first time is done with that.</summary>
    void DropActionsOf(string windowName)
    {
        if (_openedWindows.Contains(windowName)) return;
        _openedWindows.Add(windowName);
        for (int i = _cityActions.Count - 1; i >= 0; i--)
        {
            CityActionData data = _cityActions[i];
            if (!data.IsRemoveWhenOpenSameWindow || data.OpenWindowName != windowName || data == _currentCityAction) continue;
            LogUtil.LogFormat("RemoveOpenWindowCityAction,item = {0}", data);
            _cityActions.RemoveAt(i);
        }
    }

    /// <summary>By the table; who came first goes first among equals.</summary>
    static int CompareOrder(CityActionData left, CityActionData right)
    {
        Dictionary<string, ConfigCityAction> rows = ConfigUtil.ConfigCityActionData;
        string leftKey = left.CityActionId.ToString(), rightKey = right.CityActionId.ToString();
        int order = 0;
        if (!rows.TryGetValue(leftKey, out ConfigCityAction? leftRow)) LogUtil.LogError("主界面事件触发表里没有目标键值leftKey:" + leftKey);
        else if (!rows.TryGetValue(rightKey, out ConfigCityAction? rightRow)) LogUtil.LogError("主界面事件触发表里没有目标键值rightCongfig:" + rightKey);
        else order = leftRow.Order.CompareTo(rightRow.Order);
        return order != 0 ? order : left.Index.CompareTo(right.Index);
    }
}
