/*
 * Sets off special pieces on a 7 by 7 board and compares the cells they clear, their order and
 * their messages with what is expected. Most tests append the meaning of the signs 1 and 2 to
 * Board, which stand side by side at (2, 3) and (3, 3), then call Run, Fire or Swap, and Run
 * again. The first Run brings the board to rest so that it accepts a move; the last one lets the
 * effects finish before the recorded messages are read. Cleared turns those messages into a
 * picture.
 */
namespace MatchThree.Tests;

public class SpecialPieceTests
{
    /// <summary>A board without matches and new pieces, so that every cleared cell is the work of the special piece in the middle.</summary>
    const string Board = """
        spawners none
        board:
        A B C D E F A
        C D E F A B C
        E F A B C D E
        A B 1 2 E F A
        C D E F A B C
        E F A B C D E
        A B C D E F A
        """;

    /// <summary>
    /// A special piece's own cell counts as cleared, so (3, 3) is marked in all three pictures. The
    /// bomb reaches the cells whose column and row distances add up to at most 2: (4, 4) is hit,
    /// (5, 4) is not, which makes 13 cells.
    /// </summary>
    [Theory]
    [InlineData("horizontal", """
        . . . . . . .
        . . . . . . .
        . . . . . . .
        # # # # # # #
        . . . . . . .
        . . . . . . .
        . . . . . . .
        """)]
    [InlineData("vertical", """
        . . . # . . .
        . . . # . . .
        . . . # . . .
        . . . # . . .
        . . . # . . .
        . . . # . . .
        . . . # . . .
        """)]
    [InlineData("bomb", """
        . . . . . . .
        . . . # . . .
        . . # # # . .
        . # # # # # .
        . . # # # . .
        . . . # . . .
        . . . . . . .
        """)]
    public void A_special_piece_clears_its_cells(string special, string cleared)
    {
        using TestBoard board = new($"{Board}\n1: C\n2: {special}");
        board.Run().Fire(3, 3).Run();
        // A raw string takes its line breaks from the source file, while Cleared joins with a bare
        // line feed, so the expected picture has to be normalised first.
        Assert.Equal(cleared.ReplaceLineEndings("\n"), Cleared(board));
    }

    /// <summary>The first piece is moved onto the second. Both are used up by the swap itself, so they don't count as cleared.</summary>
    [Theory]
    [InlineData("horizontal", "vertical", """
        . . . # . . .
        . . . # . . .
        . . . # . . .
        # # . . # # #
        . . . # . . .
        . . . # . . .
        . . . # . . .
        """)]
    [InlineData("bomb", "horizontal", WideCross)]
    [InlineData("vertical", "bomb", WideCross)]
    [InlineData("bomb", "bomb", """
        . . . # . . .
        . # # # # # .
        . # # # # # .
        # # . . # # #
        . # # # # # .
        . # # # # # .
        . . . # . . .
        """)]
    [InlineData("rainbow", "rainbow", """
        # # # # # # #
        # # # # # # #
        # # # # # # #
        # # . . # # #
        # # # # # # #
        # # # # # # #
        # # # # # # #
        """)]
    [InlineData("rainbow", "A", """
        # . . . . . #
        . . . . # . .
        . . # . . . .
        # . # . . . #
        . . . . # . .
        . . # . . . .
        # . . . . . #
        """)]
    public void Two_swapped_pieces_clear_their_cells(string moved, string other, string cleared)
    {
        // Clear the columns of a wide cross without delay, before any piece can slide out of their way.
        using TestBoard board = new($"{Board}\n1: {moved}\n2: {other}", () => Cof_BombWithLineWaitTime_2 = 0);
        board.Run().Swap(2, 3, 3, 3).Run();
        // In the case of rainbow and A, the swap carries the A to (2, 3). It is cleared there with
        // the ten others of its colour, while the rainbow's new cell (3, 3) stays a dot.
        Assert.Equal(cleared.ReplaceLineEndings("\n"), Cleared(board));
        // TestBoard grants 99 moves if the text names none, so 98 means that the swap costs one
        // move, however many effects it starts.
        Assert.Equal(98, board.Director.getRemainStep());
    }

    /// <summary>
    /// Three full rows and three full columns around (3, 3), without the cells of the two swapped
    /// pieces: 21 + 12 - 2 = 31 cells. Two cases share it, because neither the direction of the
    /// line nor which piece is moved changes the result.
    /// </summary>
    const string WideCross = """
        . . # # # . .
        . . # # # . .
        # # # # # # #
        # # . . # # #
        # # # # # # #
        . . # # # . .
        . . # # # . .
        """;

    [Fact]
    public void A_line_clears_cells_outwards_one_after_the_other()
    {
        using TestBoard board = new($"{Board}\n1: C\n2: horizontal");
        board.Run().Fire(3, 3).Run();
        // Messages are stored in the order they were sent, so the distances from column 3 show the
        // course of the line: its own cell, then one cell on either side per step.
        Assert.Equal([0, 1, 1, 2, 2, 3, 3], board.Sent<MsgPiecesMatch>().Select(msg => Math.Abs(msg.matchedPieces!.Column - 3)));
    }

    [Fact]
    public void A_bomb_that_explodes_in_rings_clears_the_same_cells_from_the_inside()
    {
        using TestBoard board = new($"{Board}\n1: C\n2: bomb", () => Cof_BombMatchHandleType = 0);
        board.Run().Fire(3, 3).Run();
        // The larger of the two distances is the number of the square ring around the centre. The
        // bomb's 13 cells split into the centre, eight cells in ring 1, diagonals included, and
        // the four tips in ring 2.
        IEnumerable<int> distances = board.Sent<MsgPiecesMatch>().Select(msg =>
            Math.Max(Math.Abs(msg.matchedPieces!.Column - 3), Math.Abs(msg.matchedPieces.Row - 3)));
        Assert.Equal([0, 1, 1, 1, 1, 1, 1, 1, 1, 2, 2, 2, 2], distances);
    }

    /// <summary>
    /// Both halves start from the same row of nine cells, with liquorice at column 2 and the line
    /// piece at column 4. The first board is disposed before the second is created, as the rules
    /// keep state for the whole process.
    /// </summary>
    [Fact]
    public void Liquorice_stops_a_line_but_not_the_cross_prop()
    {
        const string row = "spawners none\nboard:\nA B l C 2 D E F A\nl: liquorice\n2: horizontal";

        using (TestBoard board = new(row))
        {
            board.Run().Fire(4, 0).Run();
            // The right arm runs to the edge. The left arm clears C and the liquorice and ends
            // there, so A and B survive.
            board.Shows("A B _ _ _ _ _ _ _");
            MsgLineMatchBroken broken = Assert.Single(board.Sent<MsgLineMatchBroken>());
            // The line has an id for each arm; the message must name the left one and the column
            // where it was stopped.
            Assert.Equal((board.Sent<MsgHorizontalMatch>().Single().left_id, 2), (broken.matchId, broken.column));
        }

        using (TestBoard board = new(row))
        {
            // The prop is used on the C next to the liquorice, and it clears the row past it,
            // including A and B.
            board.Run().Director.useCrossMatchItem(3, 0);
            board.Run();
            board.Shows("_ _ _ _ _ _ _ _ _");
        }
    }

    [Fact]
    public void A_bomb_with_a_line_clears_rows_first_and_columns_later()
    {
        using TestBoard board = new($"{Board}\n1: bomb\n2: vertical");
        // The waiting time that the wide cross cases set to 0 keeps its shipped value here, so
        // after 0.8 seconds only cells of the three rows 2 to 4 have been cleared.
        board.Run().Swap(2, 3, 3, 3).Run(0.8f);
        Assert.Equal(17, board.Sent<MsgPiecesMatch>().Count());
        Assert.All(board.Sent<MsgPiecesMatch>(), msg => Assert.InRange(msg.matchedPieces!.Row, 2, 4));
        board.Run();
        // Row 6 lies outside those rows, so a cell there can only be the work of the columns.
        Assert.Contains(board.Sent<MsgPiecesMatch>(), msg => msg.matchedPieces!.Row == 6);
    }

    [Fact]
    public void A_rainbow_marks_its_colour_from_the_top_left_and_clears_it_together()
    {
        using TestBoard board = new($"{Board}\n1: rainbow\n2: A");
        board.Run().Swap(2, 3, 3, 3).Run();

        List<MsgColorMatchInProcess> beams = [.. board.Sent<MsgColorMatchInProcess>()];
        // The order is by row from the top, and from left to right within a row. (2, 3) is in the
        // list because the swap has put the A there.
        Assert.Equal(
            [(0, 6), (6, 6), (4, 5), (2, 4), (0, 3), (2, 3), (6, 3), (4, 2), (2, 1), (0, 0), (6, 0)],
            beams.Select(msg => (msg.pieces.Column, msg.pieces.Row)));
        Assert.Equal([beams[^1]], beams.Where(msg => msg.isTheLastOne));
        // The last beam must come before the first cleared piece, which shows that nothing is
        // cleared while colours are still being marked.
        Assert.True(board.Messages.IndexOf(beams[^1]) < board.Messages.FindIndex(msg => msg is MsgPiecesMatch));
    }

    /// <summary>
    /// The line in the middle row hits the rainbows at columns 1 and 3. The board has six A, four B
    /// and two C, so the two are expected to take the most frequent colours in this order.
    /// </summary>
    [Fact]
    public void Two_rainbows_hit_together_choose_different_colours()
    {
        using TestBoard board = new("spawners none\nboard:\nA B A C A\nB @ 2 @ B\nA B A C A\n2: horizontal");
        board.Run().Fire(2, 1).Run();
        Assert.Equal([PiecesType_A, PiecesType_B], board.Sent<MsgColorMatch>().Select(msg => msg.targetPiecesType));
    }

    /// <summary>
    /// A line may turn the coloured pieces into either direction, so that case allows two effects.
    /// The others name the same effect twice to allow just one.
    /// </summary>
    [Theory]
    [InlineData("bomb", PiecesEffect_Bomb, PiecesEffect_Bomb)]
    [InlineData("fish", PiecesEffect_Fish, PiecesEffect_Fish)]
    [InlineData("vertical", PiecesEffect_Vertical, PiecesEffect_Horizontal)]
    public void A_rainbow_with_a_special_piece_passes_its_effect_to_a_colour(string other, PiecesEffectType effect, PiecesEffectType orEffect)
    {
        using TestBoard board = new($"{Board}\n1: rainbow\n2: {other}");
        board.Run().Swap(2, 3, 3, 3).Run();

        MsgColorWithNormalEffectMatch start = board.Sent<MsgColorWithNormalEffectMatch>().Single();
        // Board holds ten A, more than of any other colour; E comes next with nine.
        Assert.Equal(PiecesType_A, start.targetPiecesType);
        Assert.Equal(11, start.piecesRecordList.Count);
        Assert.All(start.piecesRecordList, pieces => Assert.True(pieces.EffectType == effect || pieces.EffectType == orEffect));
        Assert.Equal(11, board.Sent<MsgColorWithNormalEffectMatchInProcess>().Count(msg => msg.willAutoMatch));
        // By the end, none of the recorded pieces may be left in the level's cache, so all of them
        // have really gone off.
        Assert.DoesNotContain(board.Level.piecesNumberCache.Values, start.piecesRecordList.Contains);
    }

    [Fact]
    public void A_rainbow_chooses_a_colour_even_if_the_goals_need_them_all()
    {
        // Gives "99 A, 99 B" and so on up to F, so no colour is free of a goal.
        string goals = string.Join(", ", "ABCDEF".Select(colour => $"99 {colour}"));
        using TestBoard board = new($"goals {goals}\n{Board}\n1: rainbow\n2: bomb");
        board.Run().Swap(2, 3, 3, 3).Run(1);
        Assert.NotEqual(PiecesType_None, board.Sent<MsgColorWithNormalEffectMatch>().Single().targetPiecesType);
    }

    /// <summary>A match in the top row lets a new A fall in while the first rainbow is still clearing that colour.</summary>
    [Fact]
    public void A_second_rainbow_clears_pieces_that_have_appeared_since_the_first_one_fired()
    {
        using TestBoard board = new("""
            board:
            A C @ B D D
            A B C D C E
            B A B A B A
            @ A C A E A
            next:
            . . . A C E
            """);
        // The timed runs matter, since Run() would wait until the first rainbow has finished. The
        // first swap lines up D D D at the top, the second fires the rainbow at (0, 0) with an A,
        // and the third swaps the other rainbow with the A that has fallen into (3, 3).
        board.Run().Swap(3, 3, 3, 2).Run(0.1f).Swap(0, 0, 1, 0).Run(0.7f).Swap(2, 3, 3, 3).Run();
        List<MsgColorMatch> blasts = [.. board.Sent<MsgColorMatch>()];
        Assert.Equal([PiecesType_A, PiecesType_A], blasts.Select(msg => msg.targetPiecesType));
        // Without the newly fallen pieces, the second blast could find its colour already used up
        // and have an empty list.
        Assert.NotEmpty(blasts[1].willMatchRecordList);
    }

    [Fact]
    public void Two_fish_become_three_and_clear_the_square_around_them()
    {
        using TestBoard board = new($"{Board}\n1: fish\n2: fish");
        board.Run().Swap(2, 3, 3, 3).Run();

        MsgFishStartFly flight = board.Sent<MsgFishStartFly>().Single();
        Assert.Equal(8, flight.fishRoundMatchPosList.Count);
        // Counts different targets instead of fish, so two fish that aim at the same cell would
        // make the test fail.
        Assert.Equal(3, flight.fishList.Select(fish => (fish.targetColumn, fish.targetRow)).Distinct().Count());
    }

    [Theory]
    [InlineData("horizontal", FishMix_LineHorizontal)]
    [InlineData("vertical", FishMix_LineVertical)]
    [InlineData("bomb", FishMix_Bomb)]
    public void A_fish_drops_its_partner_where_it_lands(string other, FishMixType load)
    {
        using TestBoard board = new($"{Board}\n1: fish\n2: {other}");
        board.Run().Swap(2, 3, 3, 3).Run();

        FishFlyInfo fish = board.Sent<MsgFishStartFly>().Single().fishList.Single();
        Assert.Equal(load, fish.fishMixType);
        (int, int) center = load switch
        {
            FishMix_LineHorizontal => board.Sent<MsgHorizontalMatch>().Select(msg => (msg.centerColumn, msg.centerRow)).Single(),
            FishMix_LineVertical => board.Sent<MsgVerticalMatch>().Select(msg => (msg.centerColumn, msg.centerRow)).Single(),
            _ => board.Sent<MsgBombMatch>().Select(msg => (msg.centerColumn, msg.centerRow)).Single(),
        };
        Assert.Equal((fish.targetColumn, fish.targetRow), center);
    }

    /// <summary>
    /// The hammer sets off the balloon, whose own cell is reported too, so the picture has nine
    /// cells.
    /// </summary>
    [Fact]
    public void A_balloon_clears_its_eight_neighbours()
    {
        using TestBoard board = new($"{Board}\n1: C\n2: balloon");
        board.Run().Director.useHammerItem(3, 3);
        board.Run();
        Assert.Equal("""
            . . . . . . .
            . . . . . . .
            . . # # # . .
            . . # # # . .
            . . # # # . .
            . . . . . . .
            . . . . . . .
            """.ReplaceLineEndings("\n"), Cleared(board));
    }

    /// <summary>
    /// Draws a 7 by 7 picture with the top row first, as rows count from the bottom. A cell
    /// reported twice is drawn once. Positions are read from the pieces when this is called, not
    /// when the messages were sent.
    /// </summary>
    static string Cleared(TestBoard board)
    {
        HashSet<(int, int)> cells = [.. board.Sent<MsgPiecesMatch>().Select(msg => (msg.matchedPieces!.Column, msg.matchedPieces.Row))];
        return string.Join('\n', Enumerable.Range(0, 7).Reverse().Select(r =>
            string.Join(' ', Enumerable.Range(0, 7).Select(c => cells.Contains((c, r)) ? '#' : '.'))));
    }
}
