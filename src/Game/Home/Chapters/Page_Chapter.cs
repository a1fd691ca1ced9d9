/*
 * Builds a card for each listed chapter in order of Id, plus a final card without a chapter once
 * the player has passed the last level. InitData drives this: AddCard fills _chapterItems, and
 * only then can the loop tell which card is last and needs no path. FocusLevel comes at the end,
 * because it measures the finished grid.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>The list of all chapters. It opens at the player's current one.</summary>
public sealed class Page_Chapter : MyUIBase
{
    readonly List<Sol_ChapterItem> _chapterItems = [];

    [Node("SafePanel/Items/Mask/Scrr_Chapter")] Node Scrr_Chapter = null!;
    [Node("SafePanel/Items/Mask/Scrr_Chapter/Tran_Chapters")] GridLayout Tran_Chapters = null!;
    [Node("SafePanel/Bottom/Btn_Close")] MyButton Btn_Close = null!;

    public Page_Chapter()
    {
        IsCallSystemBack = IsPlayFullScreenAudio = true;
        LoadScene = ESceneType.CityScene;
    }

    public override EWindowType WindowType => EWindowType.FullScreen;

    public override void InitData(object?[]? args)
    {
        // Chapters that start at MaxLevelId or later get no card.
        ConfigChapter[] chapters =
            [.. ConfigUtil.ConfigChapterData.Values.Where(chapter => chapter.StartLevel < ChapterHelper.MaxLevelId).OrderBy(chapter => chapter.Id)];
        int current = UserDataManager.instance.GetMaxUnlockChapterId();
        foreach (ConfigChapter chapter in chapters) AddCard(chapter);
        if (UserDataManager.instance.IsPassedMaxLevel()) AddCard(null);
        for (int i = 0; i < _chapterItems.Count; i++)
        {
            _chapterItems[i].ShowLine(i < _chapterItems.Count - 1);
            _chapterItems[i].PlaceAt(i, isEveningNext: chapters[^1].Id > current);
        }
        // FindIndex returns -1 if the current chapter isn't listed; the page then opens at the
        // first card.
        FocusLevel(Math.Max(Array.FindIndex(chapters, chapter => chapter.Id == current), 0));
    }

    protected override void OnLoadedUIObj() => Btn_Close.Clicked += OnCloseBtnClick;

    void AddCard(ConfigChapter? chapter)
    {
        if (Sol_ChapterItem.Initialization(Tran_Chapters.Node) is not { } card) return;
        card.InitData(chapter);
        _chapterItems.Add(card);
    }

    /// <summary>Scrolls a card to the middle of the view, or as close to it as the list allows.</summary>
    void FocusLevel(int index)
    {
        // The new cards must be laid out before the height of the grid is read below.
        Layouts.Rebuild(Tran_Chapters.Node);
        float cell = Tran_Chapters.CellSize.Y, view = Scrr_Chapter.Box!.Height;
        // The card's centre minus half the view: with padding 10, cells of 300, spacing 20 and a
        // view of 800, index 2 gives 10 + 750 + 40 - 400 = 400.
        float y = Tran_Chapters.Padding.W + cell * (index + 0.5f) + Tran_Chapters.Spacing.Y * index - view / 2;
        y = MathF.Min(MathF.Max(y, 0), Tran_Chapters.Node.Box!.Height - view);
        Tran_Chapters.Node.Box.Offset = new Vector2(0, y);
    }
}
