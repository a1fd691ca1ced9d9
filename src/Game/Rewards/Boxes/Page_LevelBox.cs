namespace Hedgerow;

/// <summary>Shows what the next box for passed levels contains, and how many levels are left until it opens.</summary>
public sealed class Page_LevelBox : PopupPage
{
    /// <summary>The number of levels that the player must pass for each box.</summary>
    internal const int Levels = 10;

    [Node("SafePanel/Frame/Txt_Des")] Label Txt_Des = null!;
    [Node("SafePanel/Frame/Tran_Awards")] Node Tran_Awards = null!;
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public override void InitData(object?[]? args)
    {
        Txt_Des.SetStr("levelbox_tips", Levels - UserDataManager.instance.UserData.MaxPassLevelId % Levels);
        foreach (Award award in LevelBoxEntrance.NextAwards) Sol_LevelBoxTipsItem.Initialization(Tran_Awards)?.UpdateData(award);
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
