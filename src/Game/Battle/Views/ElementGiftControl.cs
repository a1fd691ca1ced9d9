using MatchThree;

namespace Hedgerow;

/// <summary>Creates the views of everything that comes out of a gift.</summary>
public sealed class ElementGiftControl : ElementViewControlBase
{
    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_GiftPiecesMatch) return;
        foreach (BlockBase? block in ((MsgGiftPiecesMatch)msg).newCreateList)
            if (block is not null) Battle.CreateElement(block);
    }
}
