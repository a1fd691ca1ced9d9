namespace MatchThree;

/// <summary>Passes every message of the rules to the registered receivers, synchronously and in the order in which they registered.</summary>
public sealed class MsgDispatch
{
    List<MsgDispatchType> msgDispatchLimit = [];
    readonly List<MsgDispatchDelegate> receiverVector = [];

    internal MsgDispatch()
    {
    }

    public static MsgDispatch getInstance() => RulesContext.Current.Messages;

    public void registMsgReceive(MsgDispatchDelegate receiver)
    {
        if (!receiverVector.Contains(receiver)) receiverVector.Add(receiver);
    }

    public void removeMsgReceive(MsgDispatchDelegate receiver) => receiverVector.Remove(receiver);

    public void clearMsgReceive() => receiverVector.Clear();

    /// <summary>Lets only the listed types through. The list is not copied: later changes to it take effect.</summary>
    public void setMsgDispatchLimit(List<MsgDispatchType> limit) => msgDispatchLimit = limit;

    public void clearMsgDispatchLimit() => msgDispatchLimit.Clear();

    public void postMsg(MsgDispatchType type, MsgBase msg)
    {
        if (msgDispatchLimit.Count > 0
            && type is > Msg_MatchSystem_Start and < Msg_MatchSystem_End
            && !msgDispatchLimit.Contains(type))
        {
            return;
        }

        foreach (MsgDispatchDelegate receiver in receiverVector) receiver.receiveMsg(type, msg);
    }
}
