namespace MatchThree;

/// <summary>A report of the rules to the host. What it carries is the live board, and lists of the poster: receivers copy what they keep.</summary>
public class MsgBase(MsgDispatchType msgType, object? commonData = null)
{
    public MsgDispatchType MsgType { get; set; } = msgType;

    /// <summary>The id of the block concerned, in the two bare messages that name one.</summary>
    public object? CommonData => commonData;

    /// <summary>Lets go of the payload; only messages that are posted again and again do.</summary>
    public virtual void Reset()
    {
    }
}

/// <summary>Whoever listens to the rules.</summary>
public interface MsgDispatchDelegate
{
    void receiveMsg(MsgDispatchType type, MsgBase msg);
}
