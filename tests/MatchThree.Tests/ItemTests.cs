/*
 * Checks how obstacles react to hits, at two levels. Through play, IsHit draws an obstacle into a
 * scene, triggers one kind of effect and watches for a MsgItemMatch. Directly, other tests call
 * itemMatchDecreaseLevel on an item of a loaded level, or fixedPosHappenEffectMatch on the match
 * control, and read the level left. Draw and IsSquare let the same scenes serve obstacles of one
 * cell and of 2 × 2 cells.
 */
namespace MatchThree.Tests;

public class ItemTests
{
    /// <summary>
    /// Kinds that cover 2 × 2 cells, compared as prefixes because the tests append levels or
    /// colours, as in "potion A B C D". A large kind missing here would be drawn into a single
    /// cell, which the level text rejects.
    /// </summary>
    static readonly string[] SquareKinds = ["jelly cake", "jelly bomb", "fruit dish", "safe box", "potion", "collection creator"];

    /// <summary>
    /// What hits an obstacle: a match of A beside it, an explosion over it, and, beside it, an A cleared by a rainbow or any piece
    /// cleared by a line.
    /// </summary>
    [Theory]
    [InlineData("E, ice 1", "blast")]
    [InlineData("E, marshmallow 1", "blast")]
    [InlineData("E, vine 1", "blast")]
    [InlineData("E, ice box 1", "blast")]
    [InlineData("E, ice brick 1", "match blast rainbow")]
    [InlineData("E, honey 1", "match blast rainbow line")]
    [InlineData("E, fly 1", "match blast rainbow")]
    [InlineData("E, fly 2", "blast")]
    [InlineData("snow 1", "match blast rainbow")]
    [InlineData("chocolate 1", "match blast rainbow line")]
    [InlineData("white chocolate 1", "match blast rainbow line")]
    [InlineData("chocolate machine", "")]
    [InlineData("colour stone 1 A", "match blast rainbow")]
    [InlineData("colour stone 1 B", "blast")]
    [InlineData("hard stone 1", "blast")]
    [InlineData("popping candy 3", "match blast rainbow")]
    [InlineData("black candy 1", "match blast rainbow")]
    [InlineData("honey bear 1", "")]
    [InlineData("egg 3", "match blast rainbow")]
    [InlineData("lamp 2", "match blast rainbow")]
    [InlineData("mushroom 2", "match blast rainbow line")]
    [InlineData("mail box 1", "match blast rainbow")]
    [InlineData("cat nest 1", "match blast rainbow")]
    [InlineData("magic stone 2 top", "match blast")]
    [InlineData("magic box 2", "match blast")]
    [InlineData("rocket shell 2", "match blast")]
    [InlineData("jelly cake", "match blast rainbow")]
    [InlineData("jelly bomb", "match blast")]
    [InlineData("fruit dish", "match blast rainbow line")]
    [InlineData("safe box 2", "blast")]
    [InlineData("potion A B C D", "match blast rainbow")]
    [InlineData("potion B C D E", "blast")]
    [InlineData("collection creator 4", "match blast")]
    public void An_obstacle_is_hit_by_its_kinds_of_effects(string obstacle, string hits)
    {
        // Effects are added in the order match, blast, rainbow, line, so the expected strings have
        // to list them in that order. An obstacle that nothing hits gives an empty string.
        List<string> felt = [];
        // The row of A is complete from the start, so running the board is enough. Its third A
        // lies at (2, 2), right above the obstacle at (2, 1).
        if (IsHit(obstacle, "A A A F B\nC D x y F\nD C y y E", _ => { })) felt.Add("match");
        // The bomb at (1, 1) is the left neighbour of the obstacle, which is therefore within its
        // explosion.
        if (IsHit(obstacle, "B E F C D\nC * x y F\nD C y y E", board => board.Fire(1, 1))) felt.Add("blast");
        // Swapping the rainbow with the A at (1, 2) clears the A pieces, among them the one at (2,
        // 1), left of the obstacle.
        if (IsHit(obstacle, "@ A E F B\nC D A x y\nD C B y y", board => board.Swap(0, 2, 1, 2))) felt.Add("rainbow");
        // The line clears column 2 and the obstacle begins in column 3, so the line passes beside
        // it without crossing it.
        if (IsHit(obstacle, "C F | E B\nC D B x y\nD C F y y", board => board.Fire(2, 2))) felt.Add("line");
        Assert.Equal(hits, string.Join(' ', felt));
    }

    /// <summary>The level after each hit. A hit of 999 removes all levels at once.</summary>
    [Theory]
    [InlineData("snow 3", "1 1 1", "2, 1, 0 breaks")]
    [InlineData("E, honey 3", "999", "0 breaks")]
    [InlineData("E, fly 2", "999 1", "2, refused")]
    [InlineData("E, fly 1", "999", "0 breaks")]
    [InlineData("egg 3", "1 999 1", "2, 1, refused")]
    [InlineData("magic stone 2 top", "999 1 1", "1, 1, refused")]
    [InlineData("magic box 2", "999 1 1", "1, 1, refused")]
    [InlineData("rocket shell 1", "1 1", "1, refused")]
    [InlineData("black candy 2", "1 1 1", "1, 0, refused")]
    [InlineData("lamp 2", "1 1", "1, 0 breaks")]
    [InlineData("mushroom 3", "999 1 1", "2, 1, refused")]
    [InlineData("mail box 1", "1 999 1", "1, 1, 1")]
    [InlineData("jelly cake", "1 999 1", "1, 0, refused")]
    [InlineData("jelly bomb", "1 999 1", "7, 0, refused")]
    [InlineData("fruit dish", "1 999", "7, 0 breaks")]
    [InlineData("safe box 2", "1 1", "1, 0 breaks")]
    [InlineData("potion A B C D", "1 999", "3, 0 breaks")]
    [InlineData("collection creator 3", "1 999 1", "3, 1, refused")]
    public void Hits_lower_the_level_of_an_obstacle(string obstacle, string hits, string levels)
    {
        // Hit the lower right part of a large obstacle, which forwards hits to the whole.
        MatchDataPool level = TestBoard.Load(Draw(obstacle, "x y\ny y"));
        // Picks the cell to hit. For a large obstacle it is [1, 0], the lower right; for a small
        // one [0, 1], the upper left, where Draw leaves the single x.
        int part = IsSquare(obstacle) ? 1 : 0;
        MatchItem items = level._items[part, 1 - part];
        // Something on top, such as the honey in "E, honey 3", comes before the piece or obstacle
        // below it.
        ItemBase item = items.topOrderItem ?? items.piecesOrderItem!;

        List<string> answers = [];
        // The same item takes all the hits in turn, so each answer depends on the ones before it.
        foreach (int hit in hits.Split(' ').Select(int.Parse))
        {
            bool isTaken = item.itemMatchDecreaseLevel(hit, new MatchInfoDef(MatchType_Bomb));
            IEnumerable<ItemBase> cells = item is ItemMultiLink linked ? linked.getAllObject() : [item];
            // A linked obstacle breaks when all its cells are in the matching state. Level 0 alone
            // is not enough: black candy 2 answers "1, 0, refused", with no "breaks" at 0.
            bool breaks = cells.All(cell => cell.MatchState == MatchState_Matching);
            answers.Add(!isTaken ? "refused" : breaks ? $"{item.ItemLevel} breaks" : $"{item.ItemLevel}");
        }

        Assert.Equal(levels, string.Join(", ", answers));
    }

    [Fact]
    public void Simultaneous_hits_on_an_obstacle_count_once()
    {
        using TestBoard board = new("board:\nA B C\nB x A\nx: snow 3");
        MatchControl control = board.Director.getMatchControl();
        // No time passes between the three hits, so they are simultaneous and lower the snow from
        // 3 to 2, not to 0.
        for (int i = 0; i < 3; i++) control.fixedPosHappenEffectMatch(new MatchInfoDef(MatchType_Bomb), 1, 0, false);
        board.Shows("snow", ". . .\n. 2 .");
    }

    [Fact]
    public void An_explosion_breaks_one_potion_bottle_of_its_colour()
    {
        // The four p form one potion, so the two items fetched next are cells of the same obstacle
        // and share its bottles.
        MatchDataPool level = TestBoard.Load("board:\np p\np p\np: potion A B C D");
        var topRight = (ItemPotion)level._items[1, 1].piecesOrderItem!;
        var bottomLeft = (ItemPotion)level._items[0, 0].piecesOrderItem!;

        // Both cells are hit under one matchUUID, as when an explosion covers several cells of the
        // potion. The first call takes the C bottle; the second is refused because this match has
        // already counted.
        MatchInfoDef matchOfC = new(MatchType_NormalRound) { matchPiecesType = PiecesType_C, matchUUID = 77 };
        Assert.True(topRight.itemMatchDecreaseLevel(1, matchOfC));
        Assert.False(bottomLeft.itemMatchDecreaseLevel(1, matchOfC));
        Assert.Equal([PiecesType_A, PiecesType_B, PiecesType_None, PiecesType_D], topRight.getPotionTypeList());

        // If that bottle is already broken, an explosion breaks another one.
        Assert.True(bottomLeft.itemMatchDecreaseLevel(1, new MatchInfoDef(MatchType_Bomb) { matchUUID = 78 }));
        // Hit through the bottom left cell but read through the top right one: the new id 78 takes
        // a second bottle, which leaves 2 of 4.
        Assert.Equal(2, topRight.getPotionTypeList().Count(colour => colour != PiecesType_None));
        Assert.Equal(2, topRight.ItemLevel);
    }

    /// <summary>
    /// Reports whether an obstacle is hit while one scene plays. Spawners are off, so no new pieces
    /// can fall in and cause hits of their own.
    /// </summary>
    static bool IsHit(string obstacle, string cells, Action<TestBoard> play)
    {
        using TestBoard board = new("spawners none\n" + Draw(obstacle, cells));
        bool isHit = false;
        // Subscribed before the first run, because the ready-made match may already hit then. Once
        // true, the result stays true.
        board.MessageSent += msg => isHit |= msg is MsgItemMatch;
        // The board gets a moment to start before the effect is triggered, then time for the
        // effect to reach its neighbours.
        play(board.Run(0.05f));
        board.Run(0.8f);
        return isHit;
    }

    /// <summary>Fills in the obstacle. A large one also covers the cells marked y.</summary>
    static string Draw(string obstacle, string cells) =>
        $"board:\n{(IsSquare(obstacle) ? cells.Replace('y', 'x') : string.Concat(cells.Select((sign, i) => sign == 'y' ? "BCDF"[i % 4] : sign)))}\n"
            + $"x: {obstacle}";

    static bool IsSquare(string obstacle) => SquareKinds.Any(obstacle.StartsWith);
}
