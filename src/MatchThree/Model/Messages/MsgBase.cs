namespace MatchThree;

/// <summary>A message from the rules to the host. It contains live objects and the sender's lists, so receivers must copy what they want to keep.</summary>
public class MsgBase(MsgDispatchType msgType, object? commonData = null)
{
    public MsgDispatchType MsgType { get; set; } = msgType;

    /// <summary>The id of the block concerned. Only Msg_TransmitOver and Msg_ItemFlyParry have one.</summary>
    public object? CommonData => commonData;

    /// <summary>Clears the references to the payload. Only messages that are reused override this.</summary>
    public virtual void Reset()
    {
    }
}

/// <summary>Receives the messages of the rules.</summary>
public interface MsgDispatchDelegate
{
    void receiveMsg(MsgDispatchType type, MsgBase msg);
}
