namespace MatchThree;

/// <summary>Points scored in a cell.</summary>
public readonly record struct RecordScore(int column, int row, int score, ScoreOrderEnum order);
