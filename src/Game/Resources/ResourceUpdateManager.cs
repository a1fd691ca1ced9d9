using System.Collections;

namespace Hedgerow;

/// <summary>Asks the server once a start whether the game must be updated. The answer locks the game at its next start.</summary>
public sealed class ResourceUpdateManager : SingletonBehaviour<ResourceUpdateManager>
{
    const float MAX_CHECK_TIME = 3;

    double _reqestRealtime;
    Action? _handleOnUpdateComplete;

    /// <summary>Sends the question and hands the answer over when it comes. False while the server's address is not known yet.</summary>
    internal Func<Action<Proto_UpdateABResp>, bool> Send { get; set; } = static onAnswer => HttpWrapper.instance.RequestUpdateCheck(onAnswer);

    /// <summary>Calls back once: when the server has answered, or after some seconds without an answer.</summary>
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
        // A demand that was taken back locks nobody out.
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
