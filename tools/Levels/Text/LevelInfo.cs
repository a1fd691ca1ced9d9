namespace Levels.Text;

/// <summary>The facts about a level that the game's tables and the balancer need.</summary>
/// <param name="Json">The data that the rules load.</param>
/// <param name="Stars">The scores for one, two and three stars.</param>
/// <param name="Wins">The percentage of first tries that a careless player should win.</param>
/// <param name="HelperCells">The cells reserved for helpers that the player takes along, or an empty string if any will do.</param>
public sealed record LevelInfo(string Json, int Moves, IReadOnlyList<int> Stars, bool IsHard, LevelSkill? Skill, int Wins, string HelperCells)
{
    /// <summary>Converts a message of the rules about this level into an error or a warning at the line that causes it.</summary>
    internal Func<string, bool, LevelTextException> Locate { get; init; } = null!;
}

/// <summary>How many pieces of a colour charge the helper beside the board, and which special pieces it then makes.</summary>
public sealed record LevelSkill(SkillTypeEnum Type, PiecesType Colour, int Count);
