namespace Hedgerow;

/// <summary>Tells how many levels are left until the box for them opens.</summary>
public sealed class Page_LevelBox : PopupPage
{
    /// <summary>The box opens each time so many levels are passed.</summary>
    internal const int Levels = 10;

    [Node("SafePanel/Frame/Txt_Des")] Label Txt_Des = null!;
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public override void InitData(object?[]? args) => Txt_Des.SetStr("levelbox_tips", Levels - UserDataManager.instance.UserData.MaxPassLevelId % Levels);

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
