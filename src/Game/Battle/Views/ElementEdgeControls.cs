/*
 * Shows things that sit on the edge of a cell or cover a block, and creates the views for what
 * gifts turn into. The classes work independently of each other. Portals, exit arrows and fences
 * switch off the default position and place themselves half a tile from the cell's centre, the
 * first two by the direction in which pieces fall there and the fence by its own side. The curtain
 * leaves its behaviour to BattleCurtain, and the gift control only reacts to a message.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A portal: pieces leave through the edge of one cell and come out of the edge of another.</summary>
public sealed class ElementTransmitControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Transmit;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        bool isEntrance = ((ItemTransmit)item).TransmitType == TransmitType_In;
        if (Pool.SpawnAnimator(isEntrance ? EBattleAnimatorType.Ani_Transmit_In : EBattleAnimatorType.Ani_Transmit_Out) is not { } door) return null;
        CoordinateInt fall = GameDirector.getInstance().getMoveDiretionAtTile(item.Column, item.Row);
        // Half a tile from the centre towards the side where pieces leave. With a fall of column 1
        // and row 0 this is half a tile width along x and nothing along y.
        Vector2 edge = new Vector2(fall.column * Cof_TileWidth, fall.row * Cof_TileHeight) / 2;
        door.Name = "Door";
        // Pieces leave the entrance cell on the side they fall to, but enter the exit cell from
        // the opposite side, so the exit door takes the negated offset.
        door.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + (isEntrance ? edge : -edge);
        // Zero is the rotation for a fall that is neither up, left nor right, so the door picture
        // must be drawn for falling down.
        door.Rotation = BattleHelper.IsTop(fall) ? 180 : BattleHelper.IsLeft(fall) ? 90 : BattleHelper.IsRight(fall) ? -90 : 0;
        BattleHelper.SetRendererSortingOrder(door, (int)EBattleOrderInLayer.Door);
        return door;
    }
}

/// <summary>The arrow at the edge through which collected things leave the board.</summary>
public sealed class ElementCollectionHoleControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_CollectionHole;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        // It points out of the board, so it lies over what hides everything outside.
        if (SpawnFigure(EBattleSpineType.Spine_Chess_CollectionHole, EBattleOrderInLayer.Door) is not { } view) return null;
        CoordinateInt fall = GameDirector.getInstance().getMoveDiretionAtTile(item.Column, item.Row);
        view.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + new Vector2(fall.column, fall.row) * Cof_TileHeight / 2;
        // Left and right have the opposite signs to those of the portal doors, so the two
        // rotations cannot share one expression.
        view.Rotation = BattleHelper.IsTop(fall) ? 180 : BattleHelper.IsLeft(fall) ? -90 : BattleHelper.IsRight(fall) ? 90 : 0;
        Play(view, "breath", loop: true);
        return view;
    }

    /// <summary>
    /// The message is not tied to one arrow: the sound plays once for it, whatever cell it came
    /// from.
    /// </summary>
    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_DropCollectOccur) Sound("sfx_collecta");
    }
}

/// <summary>A fence on one side of a cell.</summary>
public sealed class ElementFenceControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Fence;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        CoordinateInt side = ((ItemFence)item).DirectionType;
        // The picture depends on the side and not on the item alone, so automatic loading is off
        // and the next line picks it.
        BattlePieces view = SpawnPicture(item, EBattleOrderInLayer.Fence, loadSprite: false);
        // A side with a column offset, such as (1, 0), is a left or right edge and needs the
        // upright picture. An offset in rows only needs the lying one.
        view.LoadPiecesSprite(side.column != 0 ? "Item_Fence_Vertical" : "Item_Fence_Horizontal");
        view.Node.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + new Vector2(side.column, side.row) * Cof_TileWidth / 2;
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Sound("sfx_Fence_Clear");
        // The sound comes before this check, so a fence without a view is still heard.
        if (ViewOf(msg.matchItem) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_Fence);
        Pool.DespawnGameObject(view, true);
    }
}

/// <summary>What a gift piece turned into gets its views.</summary>
public sealed class ElementGiftControl : ElementViewControlBase
{
    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_GiftPiecesMatch) return;
        // Entries of the list may be null and are skipped.
        foreach (BlockBase? block in ((MsgGiftPiecesMatch)msg).newCreateList)
            if (block is not null) Battle.CreateElement(block);
    }
}

/// <summary>A curtain over a block of cells. Its view counts and clears itself.</summary>
public sealed class ElementCurtainControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Curtain;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (Pool.SpawnGameObject((int)EBattleGameObjectType.Curtain)?.Get<BattleCurtain>() is not { } view) return null;
        view.Node.Name = $"BattleCurtain_{item.ObjUUID}";
        // The view needs its curtain item before it can count, so Init runs before the node is
        // handed out.
        view.Init((ItemCurtain)item);
        return view.Node;
    }
}
