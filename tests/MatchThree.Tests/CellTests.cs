/*
 * Tests the parts below the running game: pieces, the items in a cell, fences, move counters and
 * the message dispatcher. Most tests build these objects directly or load a level without running
 * it, so each call's effect can be checked at once.
 */
namespace MatchThree.Tests;

public class CellTests
{
    /// <summary>
    /// The test framework creates a new instance for each case, so this clears shared state every
    /// time. Otherwise a setting such as Cof_EffectWithColor could leak into the next case.
    /// </summary>
    public CellTests() => TestBoard.Reset();

    [Theory]
    [InlineData(PiecesType_Walnut, PiecesEffect_Bomb, 2, PiecesType_Walnut, PiecesEffect_None)]
    [InlineData(PiecesType_B, PiecesEffect_Bomb, 2, PiecesType_None, PiecesEffect_Bomb)]
    [InlineData(PiecesType_B, PiecesEffect_Bomb, 1, PiecesType_B, PiecesEffect_Bomb)]
    [InlineData(PiecesType_B, PiecesEffect_Color, 1, PiecesType_None, PiecesEffect_Color)]
    [InlineData(PiecesType_B, PiecesEffect_Chameleon, 2, PiecesType_B, PiecesEffect_Chameleon)]
    public void Some_effects_remove_the_colour_of_a_piece(
        PiecesType type, PiecesEffectType asked, int effectWithColor, PiecesType newType, PiecesEffectType effect)
    {
        // With 2 a bomb loses its colour, with 1 it keeps it. A rainbow loses it even with 1, a
        // chameleon keeps it even with 2, and a walnut refuses the effect.
        Cof_EffectWithColor = effectWithColor;
        Pieces piece = new() { PiecesType = type };
        piece.changePiecesEffect(asked);
        Assert.Equal((newType, effect), (piece.PiecesType, piece.EffectType));
    }

    [Fact]
    public void A_cell_contains_one_item_per_layer_and_any_number_of_others()
    {
        MatchItem cell = new();
        ItemBase below = new ItemIceCake(1), cover = new ItemHoney(1), otherCover = new ItemVine(1), mark = new ItemJam(0, 0);
        // Honey and vine share a layer, so the vine added later replaces the honey. The jam is
        // passed twice but kept once.
        cell.addItems([below, cover, otherCover, mark, mark]);
        Assert.Equal([below, otherCover, mark], cell.getWholeItems());

        Assert.False(cell.removeItem(cover));
        Assert.True(cell.removeItem(mark));
        Assert.False(cell.removeItem(mark));

        List<ItemBase> carried = [];
        // Empties the cell into the given list. The jam was removed before, so only two items
        // travel.
        cell.removeAwayWithTransBoard(carried);
        Assert.Equal([below, otherCover], carried);
        Assert.True(cell.isNotAnyOrderItem());
    }

    [Fact]
    public void A_click_selects_the_cover_unless_its_piece_moves_or_is_gone()
    {
        Pieces piece = new();
        ItemFly fly = new(1) { AttachPieces = piece };
        ItemSnowCake snow = new(1);
        MatchItem cell = new();
        cell.addItems([fly, snow]);
        Assert.Same(fly, cell.getClickRespondItemAtColumnRow(0, 0));

        // While the piece falls, the click is lost. It must not go through to the snow cake below.
        piece.DropState = DropState_Dropping;
        Assert.Null(cell.getClickRespondItemAtColumnRow(0, 0));
        fly.AttachPieces = null;
        Assert.Null(cell.getClickRespondItemAtColumnRow(0, 0));

        // A cover that is being matched no longer takes clicks, so the snow cake gets its turn.
        fly.MatchState = MatchState_Matching;
        Assert.Same(snow, cell.getClickRespondItemAtColumnRow(0, 0));
    }

    [Fact]
    public void A_fence_separates_two_cells_whichever_it_belongs_to()
    {
        MatchDataPool level = TestBoard.Load("""
            . . .
            . . .
            fence:
            . ] .
            . . .
            """);
        // The fence is stored once, on the right of (1, 1), but has to be found from (2, 1) as
        // well.
        Assert.True(level.checkItemFenceExist(1, 1, CoorDirection_Right));
        Assert.True(level.checkItemFenceExist(2, 1, CoorDirection_Left));
        Assert.False(level.checkItemFenceExist(1, 1, CoorDirection_Left));

        List<CoordinateInt> around = [];
        level.getSingleRoundPos(new CoordinateInt(1, 1), around, checkFenceBlock: true);
        // There is no row above, and the fence cuts off (2, 1), which leaves the cells below and
        // to the left.
        Assert.Equal([new(1, 0), new(0, 1)], around);
        around.Clear();
        level.getMultipleRoundPos([new(1, 1), new(1, 0)], around, checkFenceBlock: true);
        // The two given cells are not listed as each other's neighbours, and (2, 1) is again
        // behind the fence.
        Assert.Equal([new(0, 1), new(0, 0), new(2, 0)], around);
    }

    [Fact]
    public void Moves_trigger_new_collectables_and_chameleons()
    {
        MatchDataPool level = TestBoard.Load("""
            . . .
            goals 3 collect A
            collect keep 1, due 2 5
            chameleons 2 every 3 moves
            """);
        List<int> chameleons = [], collectables = [];
        for (int move = 1; move <= 6; move++)
        {
            level.consumeStep();
            chameleons.Add(level.NeedCreateChameleonNum);
            collectables.Add(level.NeedCreateCollectNum);
            // The need stays at 1 after this piece is created and rises only at move 5, the second
            // due move.
            if (move == 2) level.createPiecesAtColumnRow(0, 0, PiecesType_CollectA, PiecesEffect_None);
            if (move == 2) level.collectCurrentList[Mission_CollectA] = 1;
        }

        Assert.Equal([0, 0, 2, 0, 0, 2], chameleons);
        Assert.Equal([0, 1, 1, 1, 2, 2], collectables);
        // Six moves were used, so the level started with 99.
        Assert.Equal(93, level.RemainStep.Value);
    }

    sealed class Listener : MsgDispatchDelegate
    {
        public readonly List<MsgDispatchType> Received = [];
        public void receiveMsg(MsgDispatchType type, MsgBase msg) => Received.Add(type);
    }

    [Fact]
    public void Messages_reach_every_receiver_once_and_pass_the_filter()
    {
        Listener listener = new();
        MsgDispatch dispatch = MsgDispatch.getInstance();
        dispatch.registMsgReceive(listener);
        // Registering twice must not deliver a message twice.
        dispatch.registMsgReceive(listener);
        List<MsgDispatchType> limit = [Msg_GameOver];
        dispatch.setMsgDispatchLimit(limit);

        dispatch.postMsg(Msg_GameStateChange, new MsgBase(Msg_GameStateChange));
        dispatch.postMsg(Msg_GameOver, new MsgBase(Msg_GameOver));
        dispatch.postMsg(Msg_MatchSystem_End, new MsgBase(Msg_MatchSystem_End));
        // The state change is held back by the limit. The last message arrives although the limit
        // does not name it.
        Assert.Equal([Msg_GameOver, Msg_MatchSystem_End], listener.Received);
    }
}
