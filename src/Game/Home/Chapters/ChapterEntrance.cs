namespace Hedgerow;

/// <summary>Leads to the list of chapters.</summary>
public sealed class ChapterEntrance : HomeEntrance<Page_Chapter>;
