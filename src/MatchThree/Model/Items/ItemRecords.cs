namespace MatchThree;

/// <summary>A number of elements of one kind and level, to be placed at random in one zone of a large board.</summary>
public readonly record struct MultiCBRandomEle(MyElement type, int level, int count);

/// <summary>A request for bears of one size under the ice.</summary>
public readonly record struct RandomAddBearConfig(int level, int count, int rotate);

/// <summary>A position found for a bear.</summary>
public readonly record struct RecordRandomAddBear(int column, int row, int level, int rotate);

/// <summary>A cell that a colour effect targets, with the piece that was there and whether something covered it.</summary>
public readonly record struct RecordColorMatch(int column, int row, ulong piecesID, bool existCoverItem);

/// <summary>A special effect that the level gives to the piece in a cell.</summary>
public readonly record struct RecordPiecesEffect(int column, int row, PiecesEffectType effectType);

/// <summary>An element that a gift piece may turn into, and its weight.</summary>
public readonly record struct GiftPiecesRandomEle(MyElement type, int level, int probability);

/// <summary>A fence that the level placed on one side of a cell.</summary>
public readonly record struct FenceRecord(int column, int row, CoordinateInt posType);
