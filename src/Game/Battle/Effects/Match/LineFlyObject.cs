namespace Hedgerow;

public enum ElineFlyDirection { Top = 0, Bottom = 1, Left = 2, Right = 3 }

/// <summary>A rocket of a line piece on its way, where it flies, and the use of the pool that it belongs to.</summary>
public sealed record LineFlyObject(Node FlyGo, ElineFlyDirection Dir, int Uses);
