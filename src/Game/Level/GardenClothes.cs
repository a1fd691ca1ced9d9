namespace Hedgerow;

/// <summary>Dresses a figure or a picture for the player's garden, in the skin or the sprite that bears the garden's name: "helper_bar_home_6".
/// Some gardens are cold. A template says <c>with="GardenClothes"</c>.</summary>
public sealed class GardenClothes : Component
{
    protected override void Started()
    {
        if (!ConfigUtil.ConfigChapterData.TryGetValue(UserDataManager.instance.GetMaxUnlockChapterId(), out ConfigChapter? chapter)) return;
        string garden = chapter.CityBgName;
        if (Node.Get<Figure>() is { Data: { } data } figure && data.Skins.ContainsKey(garden)) figure.Skin = garden;
        if (Node.Get<Image>() is { Sprite: { } usual } picture && Node.World.Assets.Find<Sprite>($"{usual.Name}_{garden}") is { } own) picture.Sprite = own;
    }
}
