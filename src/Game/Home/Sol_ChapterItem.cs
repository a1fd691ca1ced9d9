namespace Hedgerow;

/// <summary>The card of a chapter: its garden, its name and its levels. Chapters that are still to come show a closed gate.</summary>
public sealed class Sol_ChapterItem : Component, IWidget
{
    const string LockedPicture = "chapter_imag_lock", ComingSoonPicture = "chapter_imag_over";

    static readonly Color OpenColor = Color.Parse("#ad4b37"), LockedColor = Color.Parse("#5b577f");

    [Node("Frame/Img_Line")] Node Img_Line = null!;
    [Node("Tran_Chapter")] Node Tran_Chapter = null!;
    [Node("Tran_Chapter/Txt_LevelId")] Label Txt_LevelId = null!;
    [Node("Tran_Chapter/Tran_Unlock")] Node Tran_Unlock = null!;
    [Node("Tran_Chapter/Tran_Unlock/RImg_Icon")] Image RImg_Icon = null!;
    [Node("Tran_Chapter/Tran_Unlock/Txt_ChapterDes_Unlock")] Label Txt_ChapterDes_Unlock = null!;
    [Node("Tran_Chapter/Tran_Lock")] Node Tran_Lock = null!;
    [Node("Tran_Chapter/Tran_Lock/RImg_Icon_Shade")] Image RImg_Icon_Shade = null!;
    [Node("Tran_Chapter/Tran_Lock/Txt_ChapterDes_Lock")] Label Txt_ChapterDes_Lock = null!;
    [Node("Tran_ComingSoon")] Node Tran_ComingSoon = null!;
    [Node("Tran_ComingSoon/RImg_Icon_CommingSoon")] Image RImg_Icon_CommingSoon = null!;

    /// <summary>The chapter that it shows; none on the card that closes the list.</summary>
    public ConfigChapter? Config { get; private set; }

    /// <summary>Whether the player has reached the chapter.</summary>
    public bool IsUnlock { get; private set; }

    public void OnLoadedUIObj() => ShowLine(false);

    /// <summary>Whether a line leads on to the next card.</summary>
    public void ShowLine(bool isOn) => Img_Line.IsActive = isOn;

    /// <param name="chapter">None for what is still being planted.</param>
    public void InitData(ConfigChapter? chapter)
    {
        Config = chapter;
        Tran_Chapter.IsActive = chapter is not null;
        Tran_ComingSoon.IsActive = chapter is null;
        if (chapter is null)
        {
            SpriteLoader.instance.LoadSprite(RImg_Icon_CommingSoon, ComingSoonPicture);
            return;
        }
        IsUnlock = UserDataManager.instance.GetMaxUnlockChapterId() >= chapter.Id;
        Tran_Unlock.IsActive = IsUnlock;
        Tran_Lock.IsActive = !IsUnlock;
        SpriteLoader.instance.LoadSprite(IsUnlock ? RImg_Icon : RImg_Icon_Shade, IsUnlock ? chapter.Icon : LockedPicture);
        Txt_LevelId.SetStr("chapter_level", chapter.StartLevel, chapter.EndLevel);
        Txt_LevelId.Color = IsUnlock ? OpenColor : LockedColor;
        Txt_ChapterDes_Unlock.SetStr(chapter.ChapterName);
        Txt_ChapterDes_Lock.SetStr(chapter.ChapterName);
    }
}
