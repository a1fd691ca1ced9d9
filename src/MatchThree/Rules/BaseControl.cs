namespace MatchThree;

/// <summary>A rule that works over several frames; the director calls it at fixed points of a level and of each frame.</summary>
public abstract class BaseControl
{
    public string name = "";

    /// <summary>Once per level, when the level text is read and the element controls exist.</summary>
    public virtual void initData() { }

    /// <summary>Once, when the game is torn down.</summary>
    public virtual void deleteData() { }

    /// <summary>Each time the player spends a move.</summary>
    public virtual void happenConsumeStep() { }

    /// <summary>Every frame while the board is matching.</summary>
    public virtual void update(float dt) { }

    /// <summary>Whether this rule has no work left in the running turn.</summary>
    public virtual bool handleComplete() => true;

    /// <summary>Asked when every rule is done; true when this one has started follow-up work.</summary>
    public virtual bool afterHandleComplete() => false;

    /// <summary>Once per level, after the starting pieces are placed.</summary>
    public virtual void readyAfterInitChessBoard() { }

    /// <summary>Once per level, before the starting pieces are placed.</summary>
    public virtual void readyBeforeInitChessBoard() { }

    protected static void post(MsgBase msg) => MsgDispatch.getInstance().postMsg(msg.MsgType, msg);
}
