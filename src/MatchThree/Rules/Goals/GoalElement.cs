namespace MatchThree;

/// <summary>The element of the board that a goal asks for: fish fly there, and each window of a large board adds its own.
/// It follows from what counts for the goal: the rows of <see cref="ItemGoal"/>, and the kinds of pieces.</summary>
/// <param name="EachLevel">Every level of it counts.</param>
public readonly record struct GoalElement(MyElement Element, bool EachLevel = false)
{
    /// <summary>Pieces as level files and fish know them.</summary>
    internal static readonly Dictionary<MyElement, PiecesType> Pieces = new()
    {
        [Ele_ColorA] = PiecesType_A,
        [Ele_ColorB] = PiecesType_B,
        [Ele_ColorC] = PiecesType_C,
        [Ele_ColorD] = PiecesType_D,
        [Ele_ColorE] = PiecesType_E,
        [Ele_ColorF] = PiecesType_F,
        [Ele_Liquorice] = PiecesType_Liquorice,
        [Ele_Waltnut] = PiecesType_Walnut,
        [Ele_Balloon] = PiecesType_Balloon,
        [Ele_Shell] = PiecesType_Shell,
        [Ele_Coin] = PiecesType_Coin,
    };

    static readonly Dictionary<MissionTypeEnum, GoalElement> ByGoal = Find();

    /// <summary>Of several elements that count for a goal, the first one; none for goals that ask for no element.</summary>
    public static GoalElement? Of(MissionTypeEnum mission) => ByGoal.TryGetValue(mission, out GoalElement found) ? found : null;

    static Dictionary<MissionTypeEnum, GoalElement> Find()
    {
        var found = Pieces.ToDictionary(static row => MissionControl.goalOf(row.Value), static row => new GoalElement(row.Key));
        foreach ((ItemTypeEnum item, ItemGoal goal) in ItemGoal.Goals)
            found.TryAdd(goal.Mission, new GoalElement(ItemKind.Of(item).Element, goal.EachLevel));
        return found;
    }
}
