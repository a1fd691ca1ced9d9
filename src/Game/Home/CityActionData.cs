namespace Hedgerow;

/// <summary>The kind of an action. There may be a pause between actions of different kinds.</summary>
public enum ECityActionType { Normal, OpenWindow, AddScore }

public enum ECityActionState { Waiting, DelayDoing, Doing, DelayComplete, Compete }

/// <summary>An action in the queue of the home page: something to show or a page to open.</summary>
public sealed class CityActionData
{
    static int _lastIndex;

    public ECityActionId CityActionId;
    public ECityActionType CityActionType;

    /// <summary>The button that the action belongs to, if any. The action is removed if the server withdraws the button's event.</summary>
    public HomeEntrance? Owner;

    /// <summary>The page that the action opens, or empty if it opens none.</summary>
    public string OpenWindowName = "";

    /// <summary>The arguments of that page. If null, the page counts as opened whatever its arguments are.</summary>
    public object?[]? Args;

    /// <summary>The subject of that page. The page doesn't open again for the same subject.</summary>
    public object? About;

    /// <summary>Called when that page has closed, even if the player opened it.</summary>
    public Action? Closed;

    /// <summary>Whether the action is dropped if that page has been opened in another way.</summary>
    public bool IsRemoveWhenOpenSameWindow;

    /// <summary>Runs the action. It must end with <see cref="Page_City.CompleteCityAction"/>, or the queue is blocked forever.</summary>
    public Action<CityActionData>? CityAction;

    /// <summary>Seconds between the action's turn and the call of <see cref="CityAction"/>.</summary>
    public float StartDelay = 0.2f;

    /// <summary>Seconds that the next action has to wait after this one, if it is of another kind.</summary>
    public float ActionTime;

    /// <summary>Whether the next action has to wait that long even if it is of the same kind.</summary>
    public bool IsMustExecutionComplete;

    /// <summary>Whether input is blocked during <see cref="StartDelay"/>.</summary>
    public bool IsBlockInteractOnStart;

    /// <summary>Whether another action with the same id can be queued behind this one.</summary>
    public bool IsAllowDumplicated;

    /// <summary>When the action's turn came, in seconds since the game started.</summary>
    public double CityActionStartTime;

    public ECityActionState CityActionState { get; private set; }

    /// <summary>A unique number that increases with every new action.</summary>
    public int Index { get; } = ++_lastIndex;

    public bool CanDoCityAction => CityActionState is ECityActionState.Waiting or ECityActionState.DelayDoing
        && World.Current.RealTime - CityActionStartTime >= StartDelay;

    public void ChangeCityActionState(ECityActionState state) => CityActionState = state;

    public void SetCityActionStartTime() => CityActionStartTime = World.Current.RealTime;

    /// <summary>Describes the action for the log. Empty if the log doesn't include information messages.</summary>
    public override string ToString() => LogUtil.LogLevel < E_LogLevel.Info ? "" :
        $"CityActionId = {CityActionId} \nCityActionType = {CityActionType} \nOpenWindowName = {OpenWindowName} \n"
        + $"IsRemoveWhenOpenSameWindow = {IsRemoveWhenOpenSameWindow} \nStartDelay = {StartDelay} \nActionTime = {ActionTime} \n"
        + $"IsBlockInteractOnStart = {IsBlockInteractOnStart} \nIsAllowDumplicated = {IsAllowDumplicated} \n"
        + $"IsMustExecutionComplete = {IsMustExecutionComplete} \nIndex = {Index} \n";
}
