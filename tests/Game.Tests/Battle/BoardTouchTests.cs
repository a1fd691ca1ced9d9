/*
 * Feeds pointer and touch events to the headless backend and checks whether the board selects,
 * swaps, fires or does nothing. Press, Move and Release turn a cell or place into pixels, pass it
 * on and call Run(0), so that the game takes in each event before the next one. Afterwards
 * IsTagSelected tells whether a piece is selected, LastSwapPos which swap was started, with its
 * default meaning none, and ConsumeStep how many moves were spent. ConsumeStep is read after
 * Settle, when the move has played out.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Input on the board, from the pointer to the rules. On the initial board of level 1, the pieces at (4,4) and (4,3) can be swapped.</summary>
public sealed class BoardTouchTests
{
    /// <summary>
    /// Looked up at each use, so it belongs to the current world. A LevelGame has to exist before
    /// it is used.
    /// </summary>
    static HeadlessBackend Pointer => (HeadlessBackend)World.Current.Backend;

    [Fact]
    public void A_drag_to_the_next_cell_swaps_before_release()
    {
        using var game = new LevelGame(1);
        Press(game, 4, 4);
        Assert.True(LevelGame.Battle.IsTagSelected);
        Move(game, 4, 3);
        Assert.Equal(new SwapPosData((4, 4), (4, 3)), LevelGame.Battle.LastSwapPos);

        // The button is still down, yet dragging on to a third cell must not start another swap:
        // one press costs one step.
        Move(game, 4, 2);
        Release(game);
        game.Settle();
        Assert.Equal(1, LevelGame.Battle.ConsumeStep);
    }

    /// <summary>How far the pointer moves from a corner of the cell at (4,4), in cells, and whether that is enough to swap it with the cell below.</summary>
    [Theory]
    [InlineData(0, -0.45f, true)]
    [InlineData(0.2f, -0.45f, true)]
    [InlineData(0, -0.3f, false)]
    public void A_swap_starts_before_the_pointer_has_left_the_cell(float right, float up, bool swaps)
    {
        using var game = new LevelGame(1);
        // This is the upper left of the cell, 0.4 tiles from the centre each way. Moving down by
        // 0.45 ends only 0.05 below the centre, still inside the cell, so the distance moved must
        // decide and not the cell under the pointer. A shift of 0.2 to the right doesn't change
        // the direction, and 0.3 down is too short.
        Vector2 corner = BattleHelper.GetPos(4, 4) + new Vector2(-0.4f, 0.4f) * Cof_TileWidth;
        Press(game, corner);
        Move(game, corner + new Vector2(right, up) * Cof_TileWidth);
        Assert.Equal(swaps, LevelGame.Battle.LastSwapPos == new SwapPosData((4, 4), (4, 3)));
    }

    [Fact]
    public void A_second_finger_only_interrupts_a_swipe()
    {
        using var game = new LevelGame(1);
        Touch(1, 4, 4, TouchPhase.Began);
        Touch(2, 1, 1, TouchPhase.Began);
        // With two fingers down, a move that would otherwise swap has no effect.
        Touch(1, 4, 3, TouchPhase.Moved);
        Assert.Equal(default, LevelGame.Battle.LastSwapPos);
        Touch(2, 1, 1, TouchPhase.Ended);
        game.Run(0.1);
        // Slightly further than the last place, so the finger really moves again. The swipe goes
        // on from where it began, without a new touch.
        Touch(1, 4, 2.9f, TouchPhase.Moved);
        Assert.Equal(new SwapPosData((4, 4), (4, 3)), LevelGame.Battle.LastSwapPos);
        Touch(1, 4, 2.9f, TouchPhase.Ended);
        game.Settle();
        Assert.Equal(1, LevelGame.Battle.ConsumeStep);

        // Accepts fractions of a row by adding tile heights to the place of row 0: 2.9 is a tenth
        // of a tile below the centre of row 3.
        void Touch(int finger, int column, float row, TouchPhase phase)
        {
            Vector2 place = BattleHelper.GetPos(column, 0) + new Vector2(0, row * Cof_TileHeight);
            Pointer.Touch(finger, World.Current.Renderer.ToPixel(place), phase);
            game.Run(0);
        }
    }

    [Fact]
    public void A_tap_next_to_the_selected_piece_swaps_them()
    {
        using var game = new LevelGame(1);
        Tap(game, 2, 2);
        // These cells aren't neighbours, so the selection passes to the second piece and nothing
        // is swapped.
        Tap(game, 4, 4);
        Assert.Equal(LevelGame.Rules.piecesAtColumnRow(4, 4)!.ObjUUID, LevelGame.Battle.SelectedPiecesId);
        Tap(game, 4, 3);
        Assert.False(LevelGame.Battle.IsTagSelected);
        game.Settle();
        Assert.Equal(1, LevelGame.Battle.ConsumeStep);
    }

    /// <summary>A hammer can't hit a watering can, but the can could be swapped.</summary>
    [Fact]
    public void Aiming_a_helper_swaps_nothing()
    {
        using var game = new LevelGame(18);
        // Searches column by column, in rising order of rows, for the first can on the board.
        CoordinateInt can = Enumerable.Range(0, MatchDataPool.TotalNumColumns)
            .SelectMany(column => Enumerable.Range(0, MatchDataPool.TotalNumRows).Select(row => new CoordinateInt(column, row)))
            .First(cell => LevelGame.Rules.piecesAtColumnRow(cell.column, cell.row)?.PiecesType == PiecesType_CollectA);
        Assert.True(BattlePropUseControl.instance.ClickUseProp("Prop_5", null, showMask: true));
        Press(game, can.column, can.row);
        Assert.False(LevelGame.Battle.IsTagSelected);
        Move(game, can.column - 1, can.row);
        Release(game);
        // The helper is still being aimed after the miss, so the player can choose another target.
        Assert.Equal((true, default(SwapPosData)), (BattlePropUseControl.instance.IsUsingProp, LevelGame.Battle.LastSwapPos));
    }

    [Fact]
    public void A_second_tap_fires_a_special_piece_unless_it_is_no_longer_selected()
    {
        using var game = new LevelGame(1);
        Pieces bomb = LevelGame.Rules.piecesAtColumnRow(3, 3)!;
        bomb.changePiecesEffect(PiecesEffect_Bomb);
        LevelGame.Battle.UpdatePiecesSprite(bomb);

        Tap(game, 3, 3);
        // Just longer than the two seconds for which a special piece stays selected. The next tap
        // therefore selects the bomb again instead of firing it, which its MatchState confirms,
        // and only the tap right after that fires it.
        game.Run(2.1);
        Assert.False(LevelGame.Battle.IsTagSelected);
        Tap(game, 3, 3);
        Assert.True(LevelGame.Battle.IsTagSelected);
        Assert.Equal(MatchState_None, bomb.MatchState);
        Tap(game, 3, 3);
        Assert.False(LevelGame.Battle.IsTagSelected);
        game.Settle();
        Assert.Equal(1, LevelGame.Battle.ConsumeStep);
    }

    /// <summary>A special piece stays selected for two seconds, but not shorter than a touch.</summary>
    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 1.95)]
    public void A_special_piece_is_swapped_however_long_the_player_hesitates(bool isDragged, double seconds)
    {
        using var game = new LevelGame(1);
        LevelGame.Rules.piecesAtColumnRow(4, 4)!.changePiecesEffect(PiecesEffect_Bomb);
        Press(game, 4, 4);
        // A held piece must stay selected even after three seconds. A released one is tested at
        // 1.95 seconds, just before its selection ends.
        if (!isDragged) Release(game);
        game.Run(seconds);
        if (isDragged) Move(game, 4, 3);
        else Press(game, 4, 3);
        game.Run(0.1);
        Release(game);
        Assert.Equal(new SwapPosData((4, 4), (4, 3)), LevelGame.Battle.LastSwapPos);
    }

    /// <summary>Another window receives the release.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_piece_that_is_held_when_the_window_loses_the_focus_stays(bool isTouched, bool isMinimized)
    {
        using var game = new LevelGame(1);
        LevelGame.Rules.piecesAtColumnRow(4, 4)!.changePiecesEffect(PiecesEffect_Bomb);
        // Selects the bomb first, so that the press below is the start of a second tap, which
        // would fire it if it were completed.
        Tap(game, 4, 4);
        if (isTouched) Pointer.Touch(1, World.Current.Renderer.ToPixel(BattleHelper.GetPos(4, 4)), TouchPhase.Began);
        else Pointer.Press();
        game.Run(0);
        if (isMinimized) Pointer.Minimize(true);
        else Pointer.SetFocus(false);
        game.Run(0);
        Pointer.SetFocus(true);
        Pointer.Minimize(false);
        Move(game, 4, 3);
        game.Settle();
        // Coming back with the pointer over the next cell must neither swap the bomb nor fire it.
        Assert.Equal((0, default(SwapPosData)), (LevelGame.Battle.ConsumeStep, LevelGame.Battle.LastSwapPos));
    }

    [Fact]
    public void A_paused_board_ignores_input()
    {
        using var game = new LevelGame(1);
        LevelGame.Battle.PauseGame();
        Tap(game, 4, 4);
        Assert.False(LevelGame.Battle.IsTagSelected);
        LevelGame.Battle.ResumeGame();
        // The same tap works after resuming, so the pause was what blocked it.
        Tap(game, 4, 4);
        Assert.True(LevelGame.Battle.IsTagSelected);
    }

    /// <summary>Messages and pages can appear at any time, for example while the effect of a helper ends and enables input again.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_board_behind_a_message_or_a_page_ignores_input(bool isMessage)
    {
        using var game = new LevelGame(1);
        // Pressed before anything covers the board, so a drag that is already under way has to be
        // cut off too.
        Press(game, 4, 4);
        if (isMessage) Permanent_Tips.instance.Show("save_disk_full");
        else GameManager.instance.Window.ShowWindow(nameof(Page_BattlePause), [LevelGame.Battle.BattleData]);
        game.Run(1);
        // Stands for a helper that ends now. Enabling input must not let it through to the covered
        // board.
        LevelGame.Battle.RestoreInput();
        Move(game, 4, 3);
        Release(game);
        Tap(game, 4, 4);
        Tap(game, 4, 3);
        Assert.Equal(default, LevelGame.Battle.LastSwapPos);

        // A tutorial is in front of pages, but not of messages.
        LevelGame.Battle.IsGuided = true;
        Press(game, 4, 4);
        Move(game, 4, 3);
        Assert.Equal(isMessage, LevelGame.Battle.LastSwapPos == default);
    }

    /// <summary>
    /// Null sets no lock, true allows the two cells, and false allows none. A lock on one action
    /// also blocks the other one unless that has its own list: with swaps allowed and no list for
    /// firing, firing is refused.
    /// </summary>
    [Theory]
    [InlineData(null, null, true, true)]
    [InlineData(true, null, true, false)]
    [InlineData(false, null, false, false)]
    [InlineData(null, true, false, true)]
    [InlineData(true, true, true, true)]
    public void A_guide_blocks_all_other_input(bool? allowsSwap, bool? allowsFiring, bool canSwap, bool canFire)
    {
        using var game = new LevelGame(1);
        LevelGame.Battle.LockSwapOrSingleClickPieces(Cells(allowsSwap));
        LevelGame.Battle.LockDoubleClickPieces(Cells(allowsFiring));
        Assert.Equal((canSwap, canFire), (LevelGame.Battle.CanSwapOrSingleClickPieceAt(4, 4), LevelGame.Battle.CanDoubleClickPieceAt(4, 4)));
        // The attempt itself has to agree with the answer given by the query.
        Assert.Equal(canSwap, LevelGame.Battle.TrySwapPieces(4, 4, 4, 3));

        static List<CoordinateInt>? Cells(bool? allows) => allows switch { null => null, true => [new(4, 4), new(4, 3)], false => [] };
    }

    [Fact]
    public void A_guide_notices_every_move_that_it_asked_for()
    {
        using var game = new LevelGame(1);
        int moves = 0;
        MessageDispatcher.AddListener(DispatcherName.TRY_SWAP_PIECE_SUCCESS, _ => moves++);
        LevelGame.Battle.IsGuided = true;
        Tap(game, 2, 2);
        Tap(game, 4, 4);
        // Selecting a piece, or passing the selection on, isn't a move. The message comes with the
        // swap, before the board settles.
        Assert.Equal(0, moves);
        Tap(game, 4, 3);
        Assert.Equal(1, moves);
        // The board is busy now, and the guide waits for it.
        game.Run(0.5);
        Tap(game, 2, 2);
        Assert.False(LevelGame.Battle.IsTagSelected);
    }

    /// <summary>The hand that points at the piece is to the lower right of it.</summary>
    [Theory]
    [InlineData(4, 2, 1)]
    [InlineData(3, 3, 1)]
    [InlineData(6, 3, 0)]
    [InlineData(3, 6, 0)]
    public void Two_taps_on_the_hand_of_a_guide_fire_the_piece_that_it_points_at(int column, int row, int moves)
    {
        // The bomb is at (3,3). A tap at (4,2), one cell to the right and one down, counts as a
        // tap on it, but taps three cells away don't.
        using var game = new LevelGame(1);
        LevelGame.Rules.piecesAtColumnRow(3, 3)!.changePiecesEffect(PiecesEffect_Bomb);
        LevelGame.Battle.IsGuided = true;
        LevelGame.Battle.LockDoubleClickPieces([new(3, 3)]);
        Tap(game, column, row);
        Tap(game, column, row);
        game.Settle();
        Assert.Equal(moves, LevelGame.Battle.ConsumeStep);
        // Taps further away have had no effect.
        Tap(game, 3, 3);
        // In the rows that expect no move, these two taps fire the bomb. In the others it has
        // already been fired, so the total is 1 either way.
        Tap(game, 3, 3);
        game.Settle();
        Assert.Equal(1, LevelGame.Battle.ConsumeStep);
    }

    /// <summary>
    /// No game time passes between press and release, so two taps in a row always fall within the
    /// time a selection lasts.
    /// </summary>
    static void Tap(LevelGame game, int column, int row)
    {
        Press(game, column, row);
        Release(game);
    }

    static void Press(LevelGame game, int column, int row) => Press(game, BattleHelper.GetPos(column, row));

    /// <summary>
    /// The pointer moves first, so that the press lands on the given place and not where the last
    /// event left it.
    /// </summary>
    static void Press(LevelGame game, Vector2 place)
    {
        Pointer.MovePointer(World.Current.Renderer.ToPixel(place));
        Pointer.Press();
        game.Run(0);
    }

    static void Move(LevelGame game, int column, int row) => Move(game, BattleHelper.GetPos(column, row));

    /// <summary>
    /// Leaves the button as it is: after Press this is a drag, otherwise the pointer just passes
    /// over the board.
    /// </summary>
    static void Move(LevelGame game, Vector2 place)
    {
        Pointer.MovePointer(World.Current.Renderer.ToPixel(place));
        game.Run(0);
    }

    /// <summary>
    /// Lets go wherever the pointer was last moved to, so a drag ends at its latest place.
    /// </summary>
    static void Release(LevelGame game)
    {
        Pointer.Release();
        game.Run(0);
    }
}
