namespace Hedgerow;

/// <summary>The kind of an action. Between two kinds there may be a pause.</summary>
public enum ECityActionType { Normal, OpenWindow, AddScore }

public enum ECityActionState { Waiting, DelayDoing, Doing, DelayComplete, Compete }

/// <summary>Something that the home page shall show or open in its turn.</summary>
public sealed class CityActionData
{
    static int _lastIndex;

    public ECityActionId CityActionId;
    public ECityActionType CityActionType;

    /// <summary>The page that it opens, if it opens one.</summary>
    public string OpenWindowName = "";

    /// <summary>What that page gets; none where anything will do.</summary>
    public object?[]? Args;

    /// <summary>What that page has to tell: the same is told once.</summary>
    public object? About;

    /// <summary>Follows when that page has closed, whoever has opened it.</summary>
    public Action? Closed;

    /// <summary>Whether the action has become idle once that page was opened some other way.</summary>
    public bool IsRemoveWhenOpenSameWindow;

    /// <summary>Does the work. It ends with <see cref="Page_City.CompleteCityAction"/>, or the queue waits for ever.</summary>
    public Action<CityActionData>? CityAction;

    /// <summary>Seconds from its turn to its work.</summary>
    public float StartDelay = 0.2f;

    /// <summary>Seconds after its end in which an action of another kind has to wait.</summary>
    public float ActionTime;

    /// <summary>Whether every other action has to wait as long.</summary>
    public bool IsMustExecutionComplete;

    /// <summary>Whether the player can press nothing between its turn and its work.</summary>
    public bool IsBlockInteractOnStart;

    /// <summary>Whether another one with its id may wait behind it.</summary>
    public bool IsAllowDumplicated;

    /// <summary>When its turn came, in seconds since the game started.</summary>
    public double CityActionStartTime;

    public ECityActionState CityActionState { get; private set; }

    /// <summary>Its own number: no two actions have the same.</summary>
    public int Index { get; } = ++_lastIndex;

    public bool CanDoCityAction => CityActionState is ECityActionState.Waiting or ECityActionState.DelayDoing
        && World.Current.RealTime - CityActionStartTime >= StartDelay;

    public void ChangeCityActionState(ECityActionState state) => CityActionState = state;

    public void SetCityActionStartTime() => CityActionStartTime = World.Current.RealTime;
}
