namespace Hedgerow;

// Table rows for the order of the home page's buttons, and for the albums and stories of the chapters.

public sealed class ConfigActivityBtnOrder
{
    public int Id;
    public string BtnName = "";
    public int Order;
}

public sealed class ConfigGameBtnOrder
{
    public int Id;
    public string BtnName = "";
    public int Order;
}

public sealed class ConfigAlbum
{
    public int Id, LevelId, StoryId;
    [Awards] public string Awards = "";
    public string Icon = "";
}

public sealed class ConfigStory
{
    public int Id;
    public string TriggerId = "";
    public int Order, IsOpen, ShowSkip;
    public string LeftCharactorInfo = "", RightCharactorInfo = "", Dialog = "", SpeekPos = "";
}
