namespace Hedgerow;

/// <summary>Marks a node for developers' own tools. Has no behaviour.</summary>
public sealed class DebugConsole : Component;
