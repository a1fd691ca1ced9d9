using MatchThree;

namespace Hedgerow;

/// <summary>What a gift piece turned into gets its views.</summary>
public sealed class ElementGiftControl : ElementViewControlBase
{
    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_GiftPiecesMatch) return;
        foreach (BlockBase? block in ((MsgGiftPiecesMatch)msg).newCreateList)
            if (block is not null) Battle.CreateElement(block);
    }
}
