namespace Hedgerow;

/// <summary>Changes a figure or a picture to suit the garden of the current level, or the one on the home page. Uses the skin or sprite with the garden's
/// name, like "helper_bar_home_6" for the winter garden. Templates add it as <c>with="GardenVariant"</c>.</summary>
public sealed class GardenVariant : Component
{
    /// <summary>The picture in gardens without their own.</summary>
    Sprite? usual;

    protected override void Started()
    {
        usual = Node.Get<Image>()?.Sprite;
        this.Watch(DispatcherName.GARDEN_CHANGE, Load);
    }

    void Load()
    {
        int id = BattleHelper.IsInBattle ? ChapterHelper.GetChapterId(BattleManager.instance.CurrentLevelId) : UserDataManager.instance.HomeChapterId;
        if (!ConfigUtil.ConfigChapterData.TryGetValue(id, out ConfigChapter? chapter)) return;
        string garden = chapter.CityBgName;
        if (Node.Get<Figure>() is { Data: { } data } figure) figure.Skin = data.Skins.ContainsKey(garden) ? garden : null;
        if (usual is not null) Node.Get<Image>()!.Sprite = Node.World.Assets.Find<Sprite>($"{usual.Name}_{garden}") ?? usual;
    }
}
