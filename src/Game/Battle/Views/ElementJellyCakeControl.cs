/*
 * Keeps one view for the whole cake, created for the anchor cell, and tells it which slice to
 * clear. The index comes from the cell that was hit, the view from its anchor. When the cake goes
 * off, the view receives the action that returns it.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A cake of two by two cells, cut into eight slices.</summary>
public sealed class ElementJellyCakeControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_JellyCake;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.JellyCake)?.Get<JellyCakeData>() is not { } view) return null;
        view.Node.Name = "JellyCake";
        view.ResetData();
        view.SetOrderInLayer();
        view.Node.WorldPosition = BlockCenter(item);
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        var part = (ItemJellyCake)msg.matchItem!;
        ViewOf(Anchor(part))?.Get<JellyCakeData>()?.Clear(GetIndex(part));
        PlayAudio();
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_JellyCakeBombStart) return;
        if (ViewOf(((MsgJellyCakeBombStart)msg).realityJellyCake)?.Get<JellyCakeData>() is { } view) view.Bomb(Return(view.Node));
    }

    /// <summary>Gets the index of the slice that was hit. Each quarter of the cake has two slices.</summary>
    static int GetIndex(ItemJellyCake part)
    {
        int first = part.CornerType switch
        {
            SquareCorner_LeftTop => 2,
            SquareCorner_RightBottom => 6,
            SquareCorner_LeftBottom => 4,
            _ => 0,
        };
        // A quarter gives its even slice while it has a level left and its odd one at level 0, so
        // the left top corner yields 2 and then 3.
        return first + (part.ItemLevel == 0 ? 1 : 0);
    }
}
