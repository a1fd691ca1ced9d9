using System.Collections;

namespace Hedgerow;

/// <summary>The garden of the current chapter behind the home page, and its change to the next one.</summary>
public sealed partial class Page_City
{
    const float CityBgFadeTime = 1;

    /// <summary>How long a new garden is seen before the next page lies over it.</summary>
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
        int chapterId = UserDataManager.instance.GetMaxUnlockChapterId();
        if (!MemoryHelper.GetChangeCityBgTag())
        {
            LoadCityBg(RImg_MapBg, chapterId);
            return;
        }
        LoadCityBg(RImg_MapBg, chapterId - 1);
        AddCityAction(ECityActionId.UpdateCityBg, ECityActionType.Normal, data => Perform(data, UpdateCityBg(chapterId)));
    }

    /// <summary>Lets the next chapter's garden shine through that of the last one, and leaves time to look at it.</summary>
    IEnumerator UpdateCityBg(int chapterId)
    {
        MemoryHelper.SetChangeCityBgTag(false);
        quietUntil = Node.World.RealTime + CityBgFadeTime + AdmireTime;
        GameManager.instance.Audio.PlayAudio("sfx_ChangeCityBg");
        Node? effect = ResourceManager.instance.LoadEffect("fx_lerpimage", Tran_UpdateBgEffect, SortingOrder - 1);
        Tran_TempBg.IsActive = true;
        LoadCityBg(RImg_MapBg, chapterId);
        LoadCityBg(RImg_TempBg, chapterId - 1);
        // The new one lies under the old one, solid from the start: two half clear pictures would let the dark through.
        yield return RImg_TempBg.Node.FadeTo(0, CityBgFadeTime);
        Tran_TempBg.IsActive = false;
        Util.DestroyGameObject(effect);
    }

    void LoadCityBg(GardenPicture picture, int chapterId)
    {
        if (!ConfigUtil.ConfigChapterData.TryGetValue(chapterId, out ConfigChapter? chapter))
        {
            LogUtil.LogError($"The table of chapters has no chapter {chapterId}: the garden stays as it is");
            return;
        }
        picture.Show(chapter.CityBgName);
        if (picture == RImg_MapBg) SpriteLoader.instance.ShowAround(chapter.CityBgName);
    }
}
