/*
 * InitData picks the first usable prop and shows it, then both buttons restart the level through
 * TryAgain: Btn_Use with that prop, the close button with null.
 */
namespace Hedgerow;

/// <summary>Reminds a player with only one life left of an unused prop, and offers to take it into the level.</summary>
public sealed class Page_ContinuousFailure : PopupPage
{
    string _usePropId = "";

    [Node("SafePanel/Frame/Img_PropIcon")] Image Img_PropIcon = null!;
    [Node("SafePanel/Frame/Txt_PropDes")] Label Txt_PropDes = null!;
    [Node("SafePanel/Frame/Btn_Use")] MyButton Btn_Use = null!;

    public override void InitData(object?[]? args)
    {
        if (BattleManager.instance.BattleData.LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        _usePropId = CommonHelper.UsablePreLevelProps.FirstOrDefault("");
        // An ID without a config entry skips the description and icon.
        if (!ConfigUtil.ConfigItemData.TryGetValue(_usePropId, out ConfigItem? prop)) return;
        Txt_PropDes.SetStr(prop.Desc);
        SpriteLoader.instance.LoadSprite(Img_PropIcon, prop.Icon);
    }

    public override void OnCloseBtnClick() => TryAgain(null);

    /// <summary>
    /// The field is read at the click, so the handler passes on whatever InitData chose last.
    /// </summary>
    protected override void OnLoadedUIObj() => Btn_Use.Clicked += () => TryAgain([_usePropId]);

    static void TryAgain(string[]? props) => UIController.instance.ShowLevelAgain(props);
}
