using MatchThree;

namespace Hedgerow;

/// <summary>Base of all controls: hears every message of the rules from its making until its release.</summary>
public abstract class BattleControlBase : IBattleControl, MsgDispatchDelegate
{
    protected BattleControlBase() => MsgDispatch.getInstance().registMsgReceive(this);

    public virtual void GameStart() => OnGameStart();
    public virtual void GameOver() => OnGameOver();
    public virtual void GameRestart() => OnGameRestart();

    public virtual void Release()
    {
        MsgDispatch.getInstance().removeMsgReceive(this);
        OnRelease();
    }

    public virtual void receiveMsg(MsgDispatchType msgType, MsgBase msg) => OnReceiveMsg(msgType, msg);

    protected virtual void OnGameStart() { }
    protected virtual void OnGameOver() { }
    protected virtual void OnRelease() { }
    protected virtual void OnGameRestart() { }

    /// <summary>Lists and objects in a message are used again by the rules: copy what you keep.</summary>
    protected virtual void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg) { }
}

/// <summary>Base of the controls of which there is one a level, reachable from everywhere while it lasts.</summary>
public abstract class BattleSingletonControlBase<T> : BattleControlBase, IBattleSingletonControl where T : BattleSingletonControlBase<T>, new()
{
    /// <summary>The one of this level; null outside of levels.</summary>
    public static T instance { get; private set; } = null!;

    public static T getInstance() => instance;

    /// <summary>Makes it, or returns the one that is there.</summary>
    public static T CreateInstance() => instance ??= new T();

    protected sealed override void OnRelease()
    {
        try
        {
            DoRelease();
        }
        finally
        {
            // The next level needs a new one, however this one ends.
            instance = null!;
        }
    }

    /// <summary>The level is over; the control can still be reached.</summary>
    protected virtual void DoRelease() { }
}

/// <summary>Base of the controls that answer one type of message.</summary>
public abstract class BattleMsgControlBase : BattleControlBase, IBattleMsgControl
{
    public abstract MsgDispatchType MsgType { get; }

    /// <summary>Hears every message, its own type included.</summary>
    protected virtual void OnReceiveOtherMsg(MsgDispatchType msgType, MsgBase msg) { }

    protected virtual void HandleMsg(MsgBase msg) { }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        if (msgType == MsgType) HandleMsg(msg);
        OnReceiveOtherMsg(msgType, msg);
    }
}
