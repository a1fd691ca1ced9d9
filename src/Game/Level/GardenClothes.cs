namespace Hedgerow;

/// <summary>Lets a figure wear what suits the player's garden. Some gardens are cold.</summary>
public sealed class GardenClothes : Component
{
    protected override void Started()
    {
        if (Node.Get<Figure>() is { Data: { } data } figure
            && ConfigUtil.ConfigChapterData.TryGetValue(UserDataManager.instance.GetMaxUnlockChapterId(), out ConfigChapter? chapter)
            && data.Skins.ContainsKey(chapter.CityBgName)) figure.Skin = chapter.CityBgName;
    }
}
