namespace Hedgerow;

/// <summary>Marks a text whose outline must stay as it is.</summary>
public sealed class OutlineRetainer : Component;
