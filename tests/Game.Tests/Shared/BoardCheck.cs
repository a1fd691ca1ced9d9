using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Compares what is displayed of a level at rest with the state of the rules.</summary>
static class BoardCheck
{
    /// <summary>Elements that form a continuous surface, which is drawn as tiles on the corners between cells.</summary>
    static readonly (string Blocks, MyElement[] Elements)[] Surfaces =
        [("Item_Chocolate_", [Ele_Chocolate, Ele_ChocMachine]), ("Item_WhiteChoc_", [Ele_WhiteChoc]), ("Item_Jam_", [Ele_Jam])];

    /// <summary>Checks that each piece and obstacle has exactly one view, at rest in its cell, that nothing else is there, and that input is enabled.</summary>
    public static void ViewsMatch(string when)
    {
        var problems = new List<string>();
        var expected = new Dictionary<ulong, BlockBase>();
        for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
        {
            for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            {
                if (LevelGame.Rules.piecesAtColumnRow(column, row) is { } pieces) expected[pieces.ObjUUID] = pieces;
                foreach (ItemBase item in LevelGame.Rules.itemsAtColumnRow(column, row)?.getWholeItems() ?? [])
                    if (HasView(item)) expected[item.ObjUUID] = item;
            }
        }
        foreach ((ulong id, BlockBase block) in expected)
        {
            Node? view = LevelGame.Battle.GetElementObject(id);
            if (view is not { IsActiveInTree: true }) problems.Add($"{block} has no view");
            else if (StandsInCell(block) && Vector2.Distance(view.WorldPosition, BattleHelper.GetPos(block.Column, block.Row)) > 0.01f)
                problems.Add($"{block} is seen at {view.WorldPosition}");
            else if (block is Pieces && view.Scale != Vector2.One) problems.Add($"{block} is seen at size {view.Scale}");
        }
        foreach ((ulong id, Node view) in LevelGame.Battle.ElementObjects)
            if (!expected.ContainsKey(id))
                problems.Add($"'{view.Name}' ({view.Components[0].GetType().Name}) at {view.WorldPosition} shows nothing that is on the board");
        foreach (Node node in BattlePoolManager.instance.Spawned)
            if (!IsPartOfBoard(node)) problems.Add($"'{node.Name}' at {node.WorldPosition} was left behind");
        foreach ((string blocks, MyElement[] elements) in Surfaces) CheckSurface(blocks, elements, problems);
        CheckLinks(problems);
        if (TouchManager.instance is not { EnableTouch: true } || !World.Current.Ui.IsOn) problems.Add("The player can't press anything");
        Assert.True(problems.Count == 0, $"{when}:\n{string.Join('\n', problems)}");
    }

    static void CheckSurface(string blocks, MyElement[] elements, List<string> problems)
    {
        Dictionary<Vector2, string> seen = BattlePoolManager.instance.Spawned
            .Where(node => node.Get<Picture>()?.Sprite?.Name is { } name && name.StartsWith(blocks, StringComparison.Ordinal) && char.IsDigit(name[^1]))
            .ToDictionary(node => Corner(node.WorldPosition), node => node.Get<Picture>()!.Sprite!.Name);
        for (int column = 0; column <= MatchDataPool.TotalNumColumns; column++)
        {
            for (int row = 0; row <= MatchDataPool.TotalNumRows; row++)
            {
                int index = Covers(column - 1, row) + 2 * Covers(column, row) + 4 * Covers(column - 1, row - 1) + 8 * Covers(column, row - 1);
                string shown = seen.GetValueOrDefault(new Vector2(column, row), "nothing"), expected = index == 0 ? "nothing" : blocks + index;
                if (shown != expected) problems.Add($"The corner ({column}, {row}) shows {shown} instead of {expected}");
            }
        }

        int Covers(int column, int row) => LevelGame.Rules.isValidColumnRow(column, row)
            && elements.Any(element => LevelGame.Rules.isExistFixedElement(element, column, row, 1)) ? 1 : 0;
    }

    /// <summary>Checks that there is one link between each two neighbouring black candies.</summary>
    static void CheckLinks(List<string> problems)
    {
        Vector2[] candies = [.. LevelGame.Rules._level.getElementList(Ele_BlackCandy)!.Select(candy => BattleHelper.GetPos(candy.Column, candy.Row))];
        IEnumerable<Vector2> expected = candies.SelectMany((one, i) => candies.Skip(i + 1)
            .Where(other => Vector2.Distance(one, other) < Cof_TileWidth * 1.1f).Select(other => (one + other) / 2));
        IEnumerable<Vector2> shown = BattlePoolManager.instance.Spawned.Where(IsLink).Select(node => node.WorldPosition);
        string[] wanted = Sorted(expected), seen = Sorted(shown);
        if (!wanted.SequenceEqual(seen)) problems.Add($"Links at {string.Join(", ", seen)} instead of {string.Join(", ", wanted)}");

        static string[] Sorted(IEnumerable<Vector2> places) => [.. places.Select(place => $"{place.X:0.00}/{place.Y:0.00}").Order(StringComparer.Ordinal)];
    }

    static bool IsLink(Node node) => node.Get<BattlePieces>()?.PiecesSprite.Sprite?.Name == "Item_BlackCandy_0";

    static Vector2 Corner(Vector2 place)
    {
        Vector2 cells = (place - BattleHelper.GetPos(0, 0)) / Cof_TileWidth;
        return new Vector2(MathF.Round(cells.X + 0.5f), MathF.Round(cells.Y + 0.5f));
    }

    /// <summary>Whether the view is centred in its cell, unlike those of large objects and of objects at the edge of a cell.</summary>
    static bool StandsInCell(BlockBase block) => block is not ItemMultiLink
        && block is not ItemBase
        {
            ItemType: ItemType_Transmit or ItemType_CollectionHole
            or ItemType_Fence or ItemType_BearBottomIce or ItemType_Curtain
        };

    /// <summary>Whether a node belongs on the board: a view or a part of one, a surface tile, a link between candies, the trail of a letter,
    /// the remains of an opened gift, or a light at a gap in a conveyor belt.</summary>
    static bool IsPartOfBoard(Node node)
    {
        if (node.Get<Picture>() is not null || IsLink(node) || node.Name is "fx_envelope_trial"
            or "fx_notice_frame" or "fx_pieces_giftbox_A" or "fx_glowline_blue" or "fx_glowline_green" or "fx_glowline_purple") return true;
        for (Node? above = node; above is not null; above = above.Parent)
            if (LevelGame.Battle.ElementObjects.Values.Contains(above)) return true;
        return false;
    }

    /// <summary>Whether an item has its own view. Surfaces are drawn as corner tiles, large objects only once, and some items not at all.</summary>
    static bool HasView(ItemBase item) => item switch
    {
        ItemMultiLink { RealityObject: not null } => false,
        ItemWhiteChoc => item.ItemLevel == 2,
        ItemTransmit portal => portal.IsShowOnChessboard,
        _ => item.ItemType is not (ItemType_Chocolate or ItemType_Jam or ItemType_Cat or ItemType_PiecesCreate or ItemType_RoadFinal),
    };

    /// <summary>Checks that the page shows the same moves, score and goals as the rules.</summary>
    public static void CountersMatch()
    {
        Node page = GameManager.instance.Window.GetWindow("Page_Battle")!.WindowObj!;
        Assert.Equal($"{LevelGame.Rules.getRemainStep()}", TextOf(page, "Txt_Step"));
        Assert.Equal($"{LevelGame.Rules.getCurrentScore()}", TextOf(page, "Txt_Score"));
        if (page.FindBelow("Tran_SkillBar")!.IsActive) Assert.Equal($"{LevelGame.Rules.getSkillPiecesCollectedCount()}", TextOf(page, "Txt_OwnCollection"));
        Sol_Target_BattleMain[] goals = [.. page.GetAll<Sol_Target_BattleMain>()];
        Assert.Equal(LevelGame.Rules.getMissionTarget().Keys, goals.Select(goal => goal.MissionType));
        foreach (Sol_Target_BattleMain goal in goals)
        {
            int left = LevelGame.Rules.getMissionTarget()[goal.MissionType] - LevelGame.Rules.getMissionProgress().GetValueOrDefault(goal.MissionType);
            Assert.Equal((goal.MissionType, left), (goal.MissionType, goal.Remain));
        }
    }

    public static string TextOf(Node page, string name) => page.FindBelow(name)!.Get<Label>()!.Text;
}
