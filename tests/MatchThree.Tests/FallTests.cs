/*
 * Checks how pieces fall: straight down, round corners, along other flow directions and through
 * portals. The boards have no spawners, so that no new piece can hide where an old one went. Some
 * tests compare only the resting position, others advance the board by single frames and watch
 * positions in between. Constants such as Cof_DropModel are set in the callback given to
 * TestBoard, because the level is set up with them.
 */
namespace MatchThree.Tests;

public class FallTests
{
    /// <summary>
    /// A Run of this length advances the board by one frame, so that a test can look at the pieces
    /// between two steps.
    /// </summary>
    const float Frame = 1f / 60;

    /// <summary>These boards get no new pieces, so every piece can be followed to its final cell.</summary>
    [Theory]
    [InlineData("a column closes up", """
        A
        _
        B
        _
        """, """
        _
        _
        A
        B
        """)]
    [InlineData("round a hole", """
        A B
        C -
        D _
        """, """
        _ B
        A -
        D C
        """)]
    [InlineData("round an obstacle, and straight on below it", """
        A B
        C s
        D _
        E _
        s: snow
        """, """
        _ _
        B +
        D A
        E C
        """)]
    [InlineData("not out from under a vine", """
        A
        v
        _
        v: B, vine
        """, """
        A
        B
        _
        """)]
    [InlineData("into an open cell under a vine, but not through it", """
        A
        v
        _
        v: empty, vine
        """, """
        _
        A
        _
        """)]
    [InlineData("not through a fence, but round it", """
        A B
        C D
        E _
        fence:
        . .
        . _
        . .
        """, """
        _ B
        A D
        E C
        """)]
    [InlineData("not round a corner that fences close", """
        A B
        C D
        E _
        fence:
        . .
        . _
        . [
        """, """
        A B
        C D
        E _
        """)]
    [InlineData("to the right", """
        A B _ _
        flow:
        > > > >
        """, """
        _ _ A B
        """)]
    [InlineData("upwards, and round an obstacle on the way", """
        _ A
        s B
        C D
        s: snow
        flow:
        ^ ^
        ^ ^
        ^ ^
        """, """
        B A
        + D
        C _
        """)]
    [InlineData("round a bend", """
        A B C
        _ - -
        flow:
        v < <
        v . .
        """, """
        B C _
        A - -
        """)]
    [InlineData("through a portal", """
        A -
        B _
        C _
        portal:
        . .
        . A
        a .
        """, """
        _ -
        _ B
        A C
        """)]
    public void Pieces_fall(string way, string board, string expected)
    {
        using TestBoard falling = new(board + "\nspawners none", () => Cof_MustSolutionGameStart = 1);
        // Takes a fixed time, enough for these small boards to settle. In the case of the hole, C
        // slides from (0, 1) diagonally to (1, 0), and A follows down into the cell that C left,
        // while B stays above the hole.
        falling.Run(3);
        // The text only names the case in the test results. It is read here so that the parameter
        // is used.
        Assert.NotEmpty(way);
        // Empty cells are compared as well, so a piece that stops too early or goes too far is
        // noticed. The cell of the snow shows as +.
        falling.Shows(expected);
    }

    /// <summary>
    /// From top to bottom: a free A, a B locked in an ice box, and an empty cell under a cover. B
    /// can't move and A can't pass it, so nothing may happen for either drop model.
    /// </summary>
    [Theory]
    [InlineData("vine", 1)]
    [InlineData("vine", 2)]
    [InlineData("fly", 1)]
    [InlineData("fly", 2)]
    [InlineData("ice box", 2)]
    public void A_piece_in_an_ice_box_does_not_affect_the_cover_of_an_open_cell(string cover, int model)
    {
        using TestBoard board = new($"""
            a
            i
            c
            a: A
            i: B, ice box
            c: empty, {cover}
            spawners none
            """, () => (Cof_DropModel, Cof_MustSolutionGameStart) = (model, 1));
        ItemBase waiting = board.Level._items[0, 0].getTopOrderItem()!;
        board.Run(1);
        board.Shows("A\nB\n_");
        // Comparing the object itself also notices a cover that was removed and created again, or
        // one that was swapped for the cover of the cell above.
        Assert.Same(waiting, board.Level._items[0, 0].getTopOrderItem());
    }

    [Fact]
    public void Pieces_start_one_after_another_and_fall_without_stopping()
    {
        using TestBoard board = new("""
            A
            B
            C
            _
            _
            _
            spawners none
            """);
        // In order from the lowest piece to the highest, which is C, B, A. This is also the order
        // in which they have to start.
        Pieces[] pieces = [board.PieceAt(0, 3), board.PieceAt(0, 4), board.PieceAt(0, 5)];
        int[] started = new int[3];
        int[] rested = new int[3];
        // Frames count from 1, so that 0 in the two arrays can mean that it hasn't happened yet.
        for (int frame = 1; frame < 60; frame++)
        {
            float[] before = [.. pieces.Select(piece => piece.CurrentPos.y)];
            board.Run(Frame);
            for (int i = 0; i < pieces.Length; i++)
            {
                // Falling makes y smaller.
                bool moved = pieces[i].CurrentPos.y < before[i];
                if (moved && started[i] == 0) started[i] = frame;
                // Keeps the first frame without movement after the start. A stop on the way would
                // be recorded here and make the measured fall too short for the range below.
                if (!moved && started[i] != 0 && rested[i] == 0) rested[i] = frame;
            }
        }

        Assert.Equal([0, 1, 2], pieces.Select(piece => piece.Row));
        // Each piece starts three frames after the one below it.
        Assert.Equal([3, 3], new[] { started[1] - started[0], started[2] - started[1] });

        // Three cells take a quarter of a second. Stopping at each cell would take half as long again.
        Assert.All([0, 1, 2], i => Assert.InRange(rested[i] - started[i], 13, 17));
    }

    /// <summary>In each frame, one of the incoming paths is chosen at random, and the one from the snow never delivers a piece.</summary>
    [Fact]
    public void No_turn_ends_before_a_cell_with_several_sources_is_filled()
    {
        // One seed could pick the right path by luck, so twenty are tried. The cell (0, 0) is fed
        // from above by A and from the right by the snow. The delay of 0.02 is little more than
        // one frame, so a turn that ended after an unlucky choice would leave the cell empty.
        for (ulong seed = 1; seed <= 20; seed++)
        {
            using TestBoard board = new("""
                A -
                _ s
                s: snow
                flow:
                v v
                v <
                spawners none
                """, () => (Cof_MustSolutionGameStart, Cof_Time_DropOverDelay) = (1, 0.02f), seed);
            board.Run().Shows("_ -\nA +");
        }
    }

    [Fact]
    public void A_piece_disappears_into_a_portal_while_it_comes_out_of_the_other_end()
    {
        using TestBoard board = new("""
            B _
            portal:
            a A
            flow:
            v v
            spawners none
            """, () => Cof_MustSolutionGameStart = 1);
        Pieces piece = board.PieceAt(0, 0);
        // Three frames are enough for the piece to be partly through, but not all the way.
        board.Run(3 * Frame);

        // The piece itself comes out at the upper case letter. The copy takes its place at the
        // lower case letter and only shows it sinking.
        Pieces copy = Assert.IsType<Pieces>(Assert.Single(board.Level.transmitCopyList));
        // How far the piece still is above its new cell, and below it how far the copy has sunk
        // out of the old one.
        float toGo = piece.CurrentPos.y - board.Level.pointForColumnRow(1, 0).y;
        float sunk = board.Level.pointForColumnRow(0, 0).y - copy.CurrentPos.y;
        Assert.Equal(PiecesType_B, copy.PiecesType);
        Assert.InRange(sunk, 0.1f, 0.6f);
        // Both parts together make one tile, so the piece is neither stretched nor cut while it is
        // in two places.
        Assert.Equal(Cof_TileHeight, toGo + sunk, 3);

        board.Run(1);
        Assert.Empty(board.Level.transmitCopyList);
        // The end is reported once, under the id of the copy, which is the object that has to be
        // removed.
        Assert.Equal(copy.ObjUUID, Assert.Single(board.Messages, msg => msg.MsgType == Msg_TransmitOver).CommonData);
        Assert.Single(board.Sent<MsgTransmitStart>());
    }

    /// <summary>
    /// Seven open cells hold six pieces. E leaves the left column at the bottom and comes out at
    /// the top of the right one, and the gap that opens under the snow can only be filled from the
    /// side. The same gap could travel round like this for ever.
    /// </summary>
    [Fact]
    public void A_gap_that_portals_pass_around_in_a_circle_comes_to_rest()
    {
        using TestBoard board = new("""
            s _
            A B
            C D
            E F
            s: snow
            portal:
            . A
            . .
            . .
            a .
            spawners none
            """, () => Cof_MustSolutionGameStart = 1);
        board.Run(1);
        // Makes sure that the portal was used at all, since a board that never moved would pass
        // the check below too.
        Assert.NotEmpty(board.Sent<MsgTransmitStart>());
        board.Run(6);
        Assert.All(board.Level.piecesNumberCache.Values, piece => Assert.Equal(DropState_None, piece.DropState));
    }

    /// <summary>
    /// The portal leads from the third cell up to the first one of the same column, so a piece that
    /// goes through it can fall back to where it entered.
    /// </summary>
    [Fact]
    public void In_the_first_drop_model_a_portal_back_up_its_own_column_comes_to_rest()
    {
        using TestBoard board = new("""
            A
            _
            B
            C
            portal:
            A
            .
            a
            .
            spawners none
            """, () => (Cof_DropModel, Cof_MustSolutionGameStart) = (1, 1));
        board.Run();
        // Run has come to an end, and no piece was lost or doubled on the way.
        Assert.Equal(3, board.Level.piecesNumberCache.Count);
    }

    [Fact]
    public void The_first_drop_model_also_supports_sliding_and_portals()
    {
        using TestBoard board = new("""
            A B -
            C s _
            D _ _
            E _ F
            s: snow
            portal:
            . . .
            . . A
            . . .
            a . .
            spawners none
            """, () =>
        {
            Cof_DropModel = 1;
            Cof_MustSolutionGameStart = 1;
            Cof_VerticalDropSpeedStart = 0.049f;
            Cof_VerticalDropSpeedUp = 0.284f;
            Cof_VerticalDropMaxSpeed = 0.1775f;
        });
        board.Run(4);
        // The six pieces of the start are all still there, and no copy from the portal is left
        // over.
        Assert.Equal(6, board.Level.piecesNumberCache.Count);
        Assert.Empty(board.Level.transmitCopyList);
        // B has slid round the snow into the left column and down to its bottom, and A from the
        // upper left corner has ended at the upper end of the portal.
        board.Shows("""
            _ _ -
            _ + A
            _ C D
            B E F
            """);
    }
}
