namespace Hedgerow;

// Table rows for test accounts, avatars and the order of languages.

public sealed class ConfigAccount
{
    public string Id = "", Name = "";
    public int AccountLevel;
    public string PhoneNumber = "", Password = "";
}

public sealed class ConfigAccountLevel
{
    public int Id, InitGold, MaxPassedLevelId;
}

public sealed class ConfigHead
{
    public string Id = "";
    public int Type;
}

public sealed class ConfigLanguageOrder
{
    public int Id;
    public string LanguageName = "";
    public int Order;
    public string Word = "";
}
