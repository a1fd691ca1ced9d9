namespace Hedgerow;

/// <summary>All languages of the game, each by its own name. A tap changes every text at once.</summary>
public sealed class Page_Language : PopupPage
{
    /// <summary>Room for the ribbon above the list and the rim below it.</summary>
    const float FrameRoom = 240;

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Tran_List")] Node Tran_List = null!;

    /// <summary>What those who speak a language call it.</summary>
    public static string NameOf(ELanguageType language) => ConfigUtil.ConfigLanguageOrderData.Values.First(row => row.LanguageName == language.ToString()).Word;

    protected override void OnLoadedUIObj()
    {
        foreach (ConfigLanguageOrder row in ConfigUtil.ConfigLanguageOrderData.Values.OrderBy(row => row.Order))
        {
            var language = Enum.Parse<ELanguageType>(row.LanguageName);
            if (GameManager.instance.Localize.IsReadable(language)) Sol_Language.Initialization(Tran_List)?.InitData(row.Word, language, this);
        }
        // Machines that lack the letters of a language don't offer it.
        Util.RefreshImmediately(Tran_List);
        Frame.Box!.Height = Tran_List.Box!.Height + FrameRoom;
    }
}

/// <summary>One language to choose.</summary>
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
