namespace Hedgerow;

/// <summary>Dresses a figure or a picture for the garden of the level in play, or at home for the player's:
/// in the skin or the sprite that bears the garden's name, like "helper_bar_home_6". Some gardens are cold.
/// A template says <c>with="GardenClothes"</c>.</summary>
public sealed class GardenClothes : Component
{
    protected override void Started()
    {
        int id = BattleHelper.IsInBattle ? ChapterHelper.GetChapterId(BattleManager.instance.CurrentLevelId) : UserDataManager.instance.GetMaxUnlockChapterId();
        if (!ConfigUtil.ConfigChapterData.TryGetValue(id, out ConfigChapter? chapter)) return;
        string garden = chapter.CityBgName;
        if (Node.Get<Figure>() is { Data: { } data } figure && data.Skins.ContainsKey(garden)) figure.Skin = garden;
        if (Node.Get<Image>() is { Sprite: { } usual } picture && Node.World.Assets.Find<Sprite>($"{usual.Name}_{garden}") is { } own) picture.Sprite = own;
    }
}
