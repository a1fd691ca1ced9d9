namespace Hedgerow;

/// <summary>Lists all languages of the game, each by its native name. Choosing one updates all texts immediately.</summary>
public sealed class Page_Language : PopupPage
{
    /// <summary>The height of the ribbon above the list and the border below it.</summary>
    const float FrameRoom = 240;

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Tran_List")] Node Tran_List = null!;

    /// <summary>The native name of a language.</summary>
    public static string NameOf(ELanguageType language) => ConfigUtil.ConfigLanguageOrderData.Values.First(row => row.LanguageName == language.ToString()).Word;

    protected override void OnLoadedUIObj()
    {
        foreach (ConfigLanguageOrder row in ConfigUtil.ConfigLanguageOrderData.Values.OrderBy(row => row.Order))
        {
            var language = Enum.Parse<ELanguageType>(row.LanguageName);
            if (GameManager.instance.Localize.IsReadable(language)) Sol_Language.Initialization(Tran_List)?.InitData(row.Word, language, this);
        }
        // The list's height varies, because languages without a font on this machine are left out.
        Util.RefreshImmediately(Tran_List);
        Frame.Box!.Height = Tran_List.Box!.Height + FrameRoom;
    }
}

/// <summary>An entry in the list of languages.</summary>
public sealed class Sol_Language : Component, IWidget
{
    [Node("Txt_Name")] Label Txt_Name = null!;

    public void InitData(string name, ELanguageType language, Page_Language page)
    {
        bool isCurrent = language == GameManager.instance.Localize.ShownLanguage;
        Txt_Name.Text = name;
        if (isCurrent)
        {
            SpriteLoader.instance.LoadSprite(Node, "btn_green");
            Txt_Name.Style = TextStyles.Find("button")!;
        }
        Node.Get<MyButton>()!.Clicked += () =>
        {
            GameManager.instance.Localize.SetCurrentLanguage(language);
            page.OnCloseBtnClick();
        };
    }
}
