using System.Collections;

namespace Hedgerow;

/// <summary>Asks the server at each start if the game must be updated. A positive reply that arrives too late takes effect at the next start.</summary>
[AutoCreateOnGameStart(Priority = 70)]
public sealed partial class ResourceUpdateManager : SingletonBehaviour<ResourceUpdateManager>
{
    const float MAX_CHECK_TIME = 3;

    double _reqestRealtime;
    Action? _handleOnUpdateComplete;

    /// <summary>Sends the request and passes on the reply. Returns false while the server's address is unknown.</summary>
    internal Func<Action<Proto_UpdateABResp>, bool> Send { get; set; } = static onAnswer => HttpWrapper.instance.RequestUpdateCheck(onAnswer);

    /// <summary>Calls back once: when the server has replied, or after a timeout.</summary>
    public void RequestABUpdateCheck(Action onComplete)
    {
        _handleOnUpdateComplete = onComplete;
        if (!GameManager.instance.IsEnableAssetBundleUpdate)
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
        while (!Send(OnAnswer)) yield return null;
    }

    IEnumerator StartUpdateRequestTiming()
    {
        while (_handleOnUpdateComplete is not null && Node.World.RealTime - _reqestRealtime <= MAX_CHECK_TIME) yield return null;
        if (_handleOnUpdateComplete is null) yield break;
        LogUtil.Log("The server did not report in time whether the game must be updated");
        OnUpdateComplete();
    }

    /// <summary>Stores the reply. After the timeout it still applies to the next start.</summary>
    void OnAnswer(Proto_UpdateABResp answer)
    {
        _ = int.TryParse(answer.res_version, out _serverResVersion);
        if (answer.is_force_update)
        {
            LogUtil.Log("The server requires an update of the game");
            MemoryHelper.SetForceUpdate(true);
            MemoryHelper.SetForceUpdateAppVersion(CommonHelper.GetAppVersion());
        }
        // The server no longer requires an update.
        else if (answer.status == 0) MemoryHelper.SetForceUpdate(false);
        if (_handleOnUpdateComplete is not null) OnUpdateComplete();
    }

    void OnUpdateComplete()
    {
        Action? complete = _handleOnUpdateComplete;
        _handleOnUpdateComplete = null;
        complete?.Invoke();
    }
}
