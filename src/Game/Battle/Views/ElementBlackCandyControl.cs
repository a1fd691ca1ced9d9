/*
 * Shows black candies and the links between neighbours. DoCreate adds a candy and links it to the
 * candies that the rules place beside it. Clear shows the loss of a level, while the final break
 * waits for Msg_BlackCandyMatch, which removes the whole group with its links. Links are separate
 * pool objects recorded in linkObjs, so each path that removes or moves a candy must update that
 * list too.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Black candies that stick together: links connect neighbours, and a whole group breaks at once.</summary>
public sealed class ElementBlackCandyControl : ElementViewControlBase
{
    static readonly (int Column, int Row)[] Neighbours = [(0, 1), (0, -1), (-1, 0), (1, 0)];

    /// <summary>
    /// One entry for each linked pair, in either order, with the IDs of both candies and the node
    /// of the link.
    /// </summary>
    readonly List<(ulong A, ulong B, Node Link)> linkObjs = [];

    public override ItemTypeEnum ItemType => ItemType_BlackCandy;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_BlackCandy, EBattleOrderInLayer.Pieces);
        PlayBreathAni(view, item.ItemLevel);
        CreateLink(item);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        // The last hit is shown when the whole group breaks.
        int left = msg.matchItem!.ItemLevel;
        // At level 0 the view stays until the group message arrives. Above that, a drop from 3 to
        // 2 plays "level_3_2" and then the idle "level_2".
        if (left <= 0 || ViewOf(msg.matchItem) is not { } view) return;
        Play(view, $"level_{left + 1}_{left}", then: () => PlayBreathAni(view, left));
        Burst(view, EBattleParticleType.Effect_BlackCandy_4_1);
        Sound("sfx_BlackCandy_Clear1");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_ItemTransBoard) CarryLinks((MsgItemTransBoard)msg);
        if (type != Msg_BlackCandyMatch) return;
        foreach (ItemBlackCandy candy in ((MsgBlackCandyMatch)msg).blackCandyMatchList)
        {
            Node? view = ViewOf(candy);
            Burst(view, EBattleParticleType.Effect_BlackCandy);
            PlayOut(view, "level_1_0");
            // Two candies of the group may share a link. The first one removes it, and the second
            // simply finds nothing.
            DeleteLink(candy);
        }
        Sound("sfx_BlackCandy_ClearAll");
    }

    protected override void DoGameRestart()
    {
        foreach ((_, _, Node link) in linkObjs) Pool.DespawnGameObject(link);
        linkObjs.Clear();
    }

    static void PlayBreathAni(Node? view, int level) => Play(view, $"level_{level}");

    /// <summary>
    /// Asks the rules, not the views, for neighbours, so a link may be made before the other candy
    /// has a view. When that candy is created, IndexOfLink finds the pair and no second link
    /// appears.
    /// </summary>
    void CreateLink(ItemBase item)
    {
        foreach ((int column, int row) in Neighbours)
        {
            if (CandyAt(item.Column + column, item.Row + row) is not { } other || IndexOfLink(item, other) >= 0) continue;
            BattlePieces link = Pool.SpawnBattlePieces();
            link.LoadPiecesSprite("Item_BlackCandy_0");
            link.ShowPiecesSprite();
            link.SetOrderInLayer((int)EBattleOrderInLayer.BlackCandy_Link);
            link.Node.SetParent(Battle.ElementRootObject, keepPlace: false);
            link.Node.Position = (BattleHelper.GetPos(item.Column, item.Row) + BattleHelper.GetPos(other.Column, other.Row)) / 2;
            // The unturned picture joins candies side by side, so a pair in the same column needs
            // a quarter turn.
            link.SetLocalEulerAngles(column == 0 ? 90 : 0);
            linkObjs.Add((item.ObjUUID, other.ObjUUID, link.Node));
        }
    }

    /// <summary>Removes the links of a candy that a conveyor moves, and links it to its new neighbours when it arrives.</summary>
    void CarryLinks(MsgItemTransBoard move)
    {
        if (move.transItemList.Find(static item => item is ItemBlackCandy) is not { } candy) return;
        DeleteLink(candy);
        After(Cof_TransBoardWaitTime, () =>
        {
            // The candy may have broken during the wait, so its view is checked first. CreateLink
            // reads the cell only now, after the move.
            if (ViewOf(candy) is not null) CreateLink(candy);
        });
    }

    /// <summary>Removes all links of a candy, even if the neighbour is already gone.</summary>
    void DeleteLink(ItemBase item)
    {
        // Goes backwards, because RemoveAt shifts the later entries and a forward loop would skip
        // one.
        for (int i = linkObjs.Count - 1; i >= 0; i--)
        {
            (ulong a, ulong b, Node link) = linkObjs[i];
            if (a != item.ObjUUID && b != item.ObjUUID) continue;
            Pool.DespawnGameObject(link);
            linkObjs.RemoveAt(i);
        }
    }

    /// <summary>
    /// Compares both orders, since the pair is stored from the side of whichever candy created the
    /// link.
    /// </summary>
    int IndexOfLink(ItemBase one, ItemBase other) => linkObjs.FindIndex(link =>
        (link.A == one.ObjUUID && link.B == other.ObjUUID) || (link.A == other.ObjUUID && link.B == one.ObjUUID));

    /// <summary>
    /// The bounds check comes first, so candies at the edge never query a cell outside the board.
    /// </summary>
    static ItemBase? CandyAt(int column, int row) =>
        GameDirector.getInstance().isValidColumnRow(column, row) ? GameDirector.getInstance().getFixedElement(Ele_BlackCandy, column, row) : null;
}
