namespace Hedgerow;

/// <summary>The card of a chapter: its garden, its name and the player's progress. Later chapters are shown at dusk, with a padlock.</summary>
public sealed partial class Sol_ChapterItem : Component, IWidget
{
    const float FillTime = 0.6f, DuskTime = 0.4f, NameTime = 0.1f;

    static readonly Color OpenOutline = Color.Parse("#0f4a1c"), LockedOutline = Color.Parse("#1d1c56");

    [Node("Tran_Chapter")] Node Tran_Chapter = null!;
    [Node("Tran_Chapter/Txt_LevelId")] Label Txt_LevelId = null!;
    [Node("Tran_Chapter/Tran_Unlock")] Node Tran_Unlock = null!;
    [Node("Tran_Chapter/Tran_Unlock/RImg_Icon")] Image RImg_Icon = null!;
    [Node("Tran_Chapter/Tran_Unlock/Img_Card")] Image Img_Card = null!;
    [Node("Tran_Chapter/Tran_Unlock/Txt_ChapterDes_Unlock")] Label Txt_ChapterDes_Unlock = null!;
    [Node("Tran_Chapter/Tran_Unlock/Txt_Progress")] Label Txt_Progress = null!;
    [Node("Tran_Chapter/Tran_Unlock/Bar")] ProgressBar Bar = null!;
    [Node("Tran_Chapter/Tran_Unlock/Img_Done")] Node Img_Done = null!;
    [Node("Tran_Chapter/Tran_Lock")] MyButton Tran_Lock = null!;
    [Node("Tran_Chapter/Tran_Lock/RImg_Icon_Shade")] Image RImg_Icon_Shade = null!;
    [Node("Tran_Chapter/Tran_Lock/Txt_ChapterDes_Lock")] Label Txt_ChapterDes_Lock = null!;
    [Node("Tran_Chapter/Tran_Lock/Lock")] Figure Lock = null!;
    [Node("Tran_ComingSoon")] Node Tran_ComingSoon = null!;

    /// <summary>The chapter on the card, or null on the last card of the list.</summary>
    public ConfigChapter? Config { get; private set; }

    /// <summary>Whether the player has reached the chapter.</summary>
    public bool IsUnlock { get; private set; }

    /// <summary>Whether the player's next level belongs to this chapter.</summary>
    bool IsCurrent => Config?.Id == UserDataManager.instance.GetMaxUnlockChapterId();

    public void OnLoadedUIObj()
    {
        ShowLine(false);
        Tran_Lock.Clicked += () => Lock.Play("shake");
    }

    /// <param name="chapter">Null for the card that announces future chapters.</param>
    public void InitData(ConfigChapter? chapter)
    {
        Config = chapter;
        Tran_Chapter.IsActive = chapter is not null;
        Tran_ComingSoon.IsActive = chapter is null;
        if (chapter is null) return;
        IsUnlock = UserDataManager.instance.GetMaxUnlockChapterId() >= chapter.Id;
        Tran_Unlock.IsActive = IsUnlock;
        Tran_Lock.Node.IsActive = !IsUnlock;
        SpriteLoader.instance.LoadSprite(IsUnlock ? RImg_Icon : RImg_Icon_Shade, chapter.Icon);
        SpriteLoader.instance.LoadSprite(Img_Card, IsCurrent ? "chapter_card_now" : "chapter_card");
        Txt_LevelId.SetStr("chapter_level", chapter.StartLevel, chapter.EndLevel);
        Txt_LevelId.OutlineColor = IsUnlock ? OpenOutline : LockedOutline;
        Txt_ChapterDes_Unlock.SetStr(chapter.ChapterName);
        Txt_ChapterDes_Lock.SetStr(chapter.ChapterName);
        ShowProgress(chapter);
    }

    /// <summary>Fades out the dusk on the card of a chapter that has just been unlocked.</summary>
    public void Open(float after)
    {
        Tran_Lock.Node.IsActive = true;
        Lock.Node.IsActive = false;
        SpriteLoader.instance.LoadSprite(RImg_Icon_Shade, Config!.Icon);
        Tran_Lock.Node.FadeTo(0, DuskTime).After(after).OnDone(() => Tran_Lock.Node.IsActive = false);
        // The open card shows the name in a different place. Hide this one quickly, because two overlapping names are unreadable.
        Txt_ChapterDes_Lock.Node.FadeTo(0, NameTime).After(after);
    }

    /// <summary>Fills the progress bar. Each third of the levels lights up a star.</summary>
    void ShowProgress(ConfigChapter chapter)
    {
        int levels = chapter.EndLevel - chapter.StartLevel + 1;
        int passed = Math.Clamp(UserDataManager.instance.UserData.MaxPassLevelId - chapter.StartLevel + 1, 0, levels);
        Img_Done.IsActive = passed == levels;
        Txt_Progress.SetSimpleStr($"{passed}/{levels}");
        MotionPlayer[] stars = [.. Bar.Node.GetAll<MotionPlayer>()];
        int lit = 0;
        Bar.Changed = share =>
        {
            for (; lit < stars.Length && share * stars.Length > lit + 0.999f; lit++) stars[lit].Play("light");
        };
        Bar.GlideTo((float)passed / levels, FillTime);
    }
}
