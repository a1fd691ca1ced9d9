namespace MatchThree;

/// <summary>The board element that a goal asks for. Fish fly to it, and on large boards each zone adds its own elements to the target.
/// Derived from what counts towards the goal: the entries of <see cref="ItemGoal"/>, and the types of pieces.</summary>
/// <param name="EachLevel">Whether every level of the element counts.</param>
public readonly record struct GoalElement(MyElement Element, bool EachLevel = false)
{
    /// <summary>Maps the elements used by level files and fish to the types of pieces.</summary>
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

    /// <summary>Returns the element that counts towards a goal, or the first of several. Null if the goal doesn't ask for an element.</summary>
    public static GoalElement? Of(MissionTypeEnum mission) => ByGoal.TryGetValue(mission, out GoalElement found) ? found : null;

    static Dictionary<MissionTypeEnum, GoalElement> Find()
    {
        var found = Pieces.ToDictionary(static row => MissionControl.goalOf(row.Value), static row => new GoalElement(row.Key));
        foreach ((ItemTypeEnum item, ItemGoal goal) in ItemGoal.Goals)
            found.TryAdd(goal.Mission, new GoalElement(ItemKind.Of(item).Element, goal.EachLevel));
        return found;
    }
}
