using System.Collections;

namespace Hedgerow;

/// <summary>Asks the server once a start whether the game must be updated. The answer locks the game at its next start.</summary>
public sealed class ResourceUpdateManager : SingletonBehaviour<ResourceUpdateManager>
{
    const float MAX_CHECK_TIME = 3;

    double _reqestRealtime;
    Action? _handleOnUpdateComplete;

    /// <summary>Sends the question and hands the answer over when it comes.
    /// False while the server's address is not known yet; none without a network.</summary>
    public Func<Action<Proto_UpdateABResp>, bool>? Send { get; set; }

    /// <summary>Calls back once: when the server has answered, or after some seconds without an answer.</summary>
    public void RequestABUpdateCheck(Action onComplete)
    {
        _handleOnUpdateComplete = onComplete;
        if (!GameManager.instance.IsEnableAssetBundleUpdate || Send is null)
        {
            OnUpdateComplete();
            return;
        }
        _reqestRealtime = Node.World.RealTime;
        Run(Ask());
        Run(StartUpdateRequestTiming());
    }

    IEnumerator Ask()
    {
        while (Send is not null && !Send(OnAnswer)) yield return null;
    }

    IEnumerator StartUpdateRequestTiming()
    {
        while (_handleOnUpdateComplete is not null && Node.World.RealTime - _reqestRealtime <= MAX_CHECK_TIME) yield return null;
        if (_handleOnUpdateComplete is null) yield break;
        LogUtil.Log("The server does not tell in time whether the game must be updated");
        OnUpdateComplete();
    }

    /// <summary>An answer that comes too late still counts for the next start.</summary>
    void OnAnswer(Proto_UpdateABResp answer)
    {
        if (answer.is_force_update)
        {
            LogUtil.Log("The server demands that the game is updated");
            MemoryHelper.SetForceUpdate(true);
            MemoryHelper.SetForceUpdateAppVersion(CommonHelper.GetAppVersion());
        }
        if (_handleOnUpdateComplete is not null) OnUpdateComplete();
    }

    void OnUpdateComplete()
    {
        Action? complete = _handleOnUpdateComplete;
        _handleOnUpdateComplete = null;
        complete?.Invoke();
    }
}
