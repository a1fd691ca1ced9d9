namespace Hedgerow;

/// <summary>A red alarm clock. The template defines its look and its animation.</summary>
public sealed class Sol_Clock_Red : Component, IWidget
{
    /// <summary>Does nothing: the clock shows no time.</summary>
    public void InitData() { }
}
