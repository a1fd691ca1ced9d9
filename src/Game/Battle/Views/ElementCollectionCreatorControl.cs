/*
 * Shows a stall that covers several cells but has one view, which belongs to the anchor cell, so a
 * click, hit or creation message is first led to the anchor. Hits only change the animation of the
 * stall. A creation message updates the remaining count, plays the stall's reaction and throws a
 * temporary piece, and the real piece on the board changes when that one lands.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A stall of two by two cells that hits fill with water. When it is full, it throws a watering can onto the board.</summary>
public sealed class ElementCollectionCreatorControl : ElementViewControlBase
{
    const float ThrowHeight = 3;

    public override ItemTypeEnum ItemType => ItemType_CollectionCreator;
    protected override bool IsSetDefaultPos => false;

    public override void OnClick(ItemBase item) => Play(FigureOf(ViewOf(Anchor(item))), $"click_{Anchor(item).ItemLevel}");

    protected override Node? DoCreate(ItemBase item)
    {
        // The other cells of the block get null here, so the stall is drawn once and not once per
        // cell.
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.CollectionCreator) is not { } view) return null;
        BattleHelper.StackRenderers(view, (int)EBattleOrderInLayer.FruitDish);
        view.WorldPosition = BlockCenter(item);
        Play(FigureOf(view), $"{item.ItemLevel}");
        ShowCount(view, (ItemCollectionCreator)item);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase creator = Anchor(msg.matchItem!);
        Sound("sfx_creator_fill");
        // The level has already dropped when the message arrives, so the old one is one higher: a
        // stall now at 2 plays "3_2".
        Play(FigureOf(ViewOf(creator)), $"{creator.ItemLevel + 1}_{creator.ItemLevel}");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_ItemCollectionCreate) return;
        var made = (MsgCollectionCreate)msg;
        if (ViewOf(Anchor(made.itemCC)) is { } view)
        {
            Sound("sfx_creator_make");
            Burst(view, EBattleParticleType.Effect_CollectionCreator);
            ShowCount(view, made.itemCC);
            // The count already excludes the can being thrown. At zero the stall plays its exit
            // and is returned afterwards, while the last can still flies.
            if (made.itemCC.getRemainCollectionCreateNum() > 0) Play(FigureOf(view), "make");
            else Play(FigureOf(view), "out", then: Return(view));
            Throw(made.targetPieces, view.WorldPosition);
        }
    }

    static Node? FigureOf(Node? view) => view?.Find("Stall");

    static void ShowCount(Node view, ItemCollectionCreator creator) => view.Find("Count")!.Get<Label>()!.Text = $"{creator.getRemainCollectionCreateNum()}";

    /// <summary>Throws a new piece to its cell, where it replaces the old one.</summary>
    static void Throw(Pieces pieces, Vector2 from)
    {
        Vector2 to = BattleHelper.GetPos(pieces.Column, pieces.Row);
        BattlePieces can = Battle.CreateTempPieces(pieces, from, (int)EBattleOrderInLayer.Effect_Egg_Fly, setDefaultPos: false);
        Action leave = Return(can.Node, isElement: false);
        can.Node.Scale = new Vector2(0.5f);
        // Each half of the scaling takes half the flight, so the can grows from 0.5 to 1.3 midway
        // and is back at 1 as it lands.
        can.Node.ScaleTo(1.3f, Cof_Time_CollectionCreateFly / 2).OnDone(() => can.Node.ScaleTo(1, Cof_Time_CollectionCreateFly / 2).Ease(Eases.InQuad));
        // The two middle points lie ThrowHeight beyond the ends, which bends the path into an arc.
        // The can does not reach that height: between ends on one level, a cubic curve rises by
        // three quarters of it, 2.25.
        can.Node.Follow(Route.Bezier(from, from + new Vector2(0, ThrowHeight), to + new Vector2(0, ThrowHeight), to),
            Cof_Time_CollectionCreateFly).Ease(Eases.Linear).OnDone(() =>
            {
                leave();
                Battle.PlayParticles(to, EBattleParticleType.Effect_Egg_PiecesUpdate);
                // The target cell may have no view for this piece yet. Then one is created,
                // otherwise the existing view only changes its picture.
                if (Battle.GetElementObject(pieces.ObjUUID) is null) Battle.CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, setDefaultPos: true);
                else Battle.UpdatePiecesSprite(pieces);
            });
    }
}
