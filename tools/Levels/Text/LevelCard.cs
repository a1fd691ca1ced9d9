namespace Levels.Text;

/// <summary>A level as the game's tables and the balancer see it.</summary>
/// <param name="Json">The data that the rules load.</param>
/// <param name="Stars">The scores for one, two and three stars.</param>
/// <param name="Wins">Of a hundred first tries, so many should be won by a careless player.</param>
/// <param name="HelperCells">Where helpers that come along find their place; empty where any will do.</param>
public sealed record LevelCard(string Json, int Moves, IReadOnlyList<int> Stars, bool IsHard, LevelSkill? Skill, int Wins, string HelperCells);

/// <summary>Pieces of a colour that charge the helper beside the board, who then makes special pieces.</summary>
public sealed record LevelSkill(SkillTypeEnum Type, PiecesType Colour, int Count);
