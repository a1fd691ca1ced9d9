namespace MatchThree;

/// <summary>Base class for a rule that works over several frames. The director calls it at fixed points of each level and frame.</summary>
public abstract class BaseControl
{
    public string name = "";

    /// <summary>Called once per level, after the level text has been read and its elements have been created.</summary>
    public virtual void initData() { }

    /// <summary>Called once, when the game is torn down.</summary>
    public virtual void deleteData() { }

    /// <summary>Called each time the player spends a move.</summary>
    public virtual void happenConsumeStep() { }

    /// <summary>Called every frame while the board is matching.</summary>
    public virtual void update(float dt) { }

    /// <summary>Whether this rule has no work left in the current turn.</summary>
    public virtual bool handleComplete() => true;

    /// <summary>Called when all rules have finished. Returns true if this one has started follow-up work.</summary>
    public virtual bool afterHandleComplete() => false;

    /// <summary>Called once per level, after the starting pieces have been placed.</summary>
    public virtual void readyAfterInitChessBoard() { }

    /// <summary>Called once per level, before the starting pieces are placed.</summary>
    public virtual void readyBeforeInitChessBoard() { }

    protected static void post(MsgBase msg) => MsgDispatch.getInstance().postMsg(msg.MsgType, msg);
}
