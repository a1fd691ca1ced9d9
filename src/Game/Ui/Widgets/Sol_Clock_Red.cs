namespace Hedgerow;

/// <summary>A red alarm clock. Its look and its movement are those of its template.</summary>
public sealed class Sol_Clock_Red : Component, IWidget;
