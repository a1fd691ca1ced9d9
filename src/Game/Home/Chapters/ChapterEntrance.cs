namespace Hedgerow;

/// <summary>The button for the list of chapters.</summary>
public sealed class ChapterEntrance : HomeEntrance<Page_Chapter>;
