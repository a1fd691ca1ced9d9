namespace Hedgerow;

/// <summary>Changes a figure or a picture to suit the garden of the current level, or the player's garden at home. Uses the skin or sprite with the garden's
/// name, like "helper_bar_home_6" for the winter garden. Templates add it as <c>with="GardenVariant"</c>.</summary>
public sealed class GardenVariant : Component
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
