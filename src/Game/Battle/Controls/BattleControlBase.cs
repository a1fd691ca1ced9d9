using MatchThree;

namespace Hedgerow;

/// <summary>Base class of all controls. Receives every message of the rules from its creation until its release.</summary>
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

    /// <summary>Handles a message. The rules reuse the lists and objects in it, so copy what you keep.</summary>
    protected virtual void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg) { }
}

/// <summary>Base class of controls with a single instance per level, accessible from everywhere.</summary>
public abstract class BattleSingletonControlBase<T> : BattleControlBase, IBattleSingletonControl where T : BattleSingletonControlBase<T>, new()
{
    /// <summary>The instance of the current level, or null outside a level.</summary>
    public static T instance { get; private set; } = null!;

    public static T getInstance() => instance;

    /// <summary>Gets the instance, creating it if necessary.</summary>
    public static T CreateInstance() => instance ??= new T();

    protected sealed override void OnRelease()
    {
        try
        {
            DoRelease();
        }
        finally
        {
            // The next level needs a new instance, even if this release fails.
            instance = null!;
        }
    }

    /// <summary>Cleans up at the end of the level, while <see cref="instance"/> is still set.</summary>
    protected virtual void DoRelease() { }
}

/// <summary>Base class of controls that handle one type of message.</summary>
public abstract class BattleMsgControlBase : BattleControlBase, IBattleMsgControl
{
    public abstract MsgDispatchType MsgType { get; }

    /// <summary>Receives every message, including those of its own type.</summary>
    protected virtual void OnReceiveOtherMsg(MsgDispatchType msgType, MsgBase msg) { }

    protected virtual void HandleMsg(MsgBase msg) { }

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        if (msgType == MsgType) HandleMsg(msg);
        OnReceiveOtherMsg(msgType, msg);
    }
}
