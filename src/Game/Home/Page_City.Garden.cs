using System.Collections;

namespace Hedgerow;

/// <summary>The garden of the current chapter in the background of the home page, and the transition to the next one.</summary>
public sealed partial class Page_City
{
    /// <summary>Seconds in which the garden changes, and until the last petals of the change have fallen.</summary>
    const float CityBgFadeTime = 1, PetalTime = 2.5f;

    /// <summary>Seconds that a new garden stays in full view before the next page opens.</summary>
    const float AdmireTime = 1;

    [Node("Tran_MapBg")] Node Tran_MapBg = null!;
    [Node("Tran_MapBg/RImg_MapBg")] GardenPicture RImg_MapBg = null!;
    [Node("Tran_TempBg")] Node Tran_TempBg = null!;
    [Node("Tran_TempBg/RImg_TempBg")] GardenPicture RImg_TempBg = null!;
    [Node("Tran_UpdateBgEffect")] Node Tran_UpdateBgEffect = null!;

    void LoadCityBgInfo()
    {
        Tran_MapBg.IsActive = true;
        Tran_TempBg.IsActive = false;
        Util.SetCanvasSortingOrder(Tran_MapBg, SortingOrder - 2);
        Util.SetCanvasSortingOrder(Tran_TempBg, SortingOrder - 2);
        LoadCityBg(RImg_MapBg, UserDataManager.instance.HomeChapterId);
        int chapterId = UserDataManager.instance.GetMaxUnlockChapterId();
        if (MemoryHelper.GetChangeCityBgTag())
            AddCityAction(ECityActionId.UpdateCityBg, ECityActionType.Normal, data => Perform(data, UpdateCityBg(chapterId)));
    }

    /// <summary>Fades from the last chapter's garden to the next one and leaves some time to look at it.</summary>
    IEnumerator UpdateCityBg(int chapterId)
    {
        MemoryHelper.SetChangeCityBgTag(false);
        quietUntil = Node.World.RealTime + CityBgFadeTime + AdmireTime;
        GameManager.instance.Audio.PlayAudio("sfx_ChangeCityBg");
        ResourceManager.instance.LoadEffect("fx_lerpimage", Tran_UpdateBgEffect, SortingOrder - 1)?.Destroy(PetalTime);
        Tran_TempBg.IsActive = true;
        LoadCityBg(RImg_MapBg, chapterId);
        LoadCityBg(RImg_TempBg, chapterId - 1);
        // The new garden is opaque from the start and the old one fades out above it. If both were transparent, the dark background would show through.
        yield return RImg_TempBg.Node.FadeTo(0, CityBgFadeTime);
        Tran_TempBg.IsActive = false;
    }

    void LoadCityBg(GardenPicture picture, int chapterId)
    {
        if (!ConfigUtil.ConfigChapterData.TryGetValue(chapterId, out ConfigChapter? chapter))
        {
            LogUtil.LogError($"The table of chapters has no chapter {chapterId}: the garden is unchanged");
            return;
        }
        picture.Show(chapter.CityBgName);
        if (picture != RImg_MapBg) return;
        SpriteLoader.instance.ShowAround(chapter.CityBgName);
        MessageDispatcher.SendMessage(DispatcherName.GARDEN_CHANGE);
    }
}
