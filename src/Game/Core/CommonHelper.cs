using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>What pages and requests share about this game: who it is, its levels, and how players and boxes look.</summary>
public static partial class CommonHelper
{
    const string DefaultHeadFrame = "set_face_k_2", DefaultTeamBadge = "team_badge_1";
    static readonly Color PassNameColor = Color.Parse("#ffc80e");

    /// <summary>The figure and skin of each kind of award box.</summary>
    static readonly Dictionary<string, AwardBoxSpineData> AwardBoxes = new()
    {
        ["commonBoxtype1_01"] = new("spine_ui_commonboxtype1", "box_1"),
        ["commonBoxtype1_02"] = new("spine_ui_commonboxtype1", "box_2"),
        ["commonBoxtype1_03"] = new("spine_ui_commonboxtype1", "box_3"),
        ["commonBoxtype1_04"] = new("spine_ui_commonboxtype1", "box_4"),
        ["commonBoxtype1_05"] = new("spine_ui_commonboxtype1", "box_5"),
        ["commonBoxtype1_06"] = new("spine_ui_commonboxtype1", "box_6"),
        ["commonBoxtype1_07"] = new("spine_ui_commonboxtype1", "box_7"),
        ["commonGifttype1_01"] = new("spine_ui_medal_lihe", "box_green"),
        ["commonGifttype1_02"] = new("spine_ui_medal_lihe", "box_blue"),
        ["commonGifttype1_03"] = new("spine_ui_medal_lihe", "box_red"),
        ["commonGifttype1_04"] = new("spine_ui_medal_lihe", "box_purple"),
        ["commonGifttype2_01"] = new("spine_ui_commongifttype2", "box_1"),
        ["commonGifttype2_02"] = new("spine_ui_commongifttype2", "box_2"),
        ["commonGifttype2_03"] = new("spine_ui_commongifttype2", "box_3"),
    };

    /// <summary>Who signs in as a guest: the settings' own id, or that of this machine.</summary>
    public static string GetDeviceId() => MemoryHelper.GetTempDeviceId() is { Length: > 0 } id ? id : Device.UniqueId;

    public static string GetAppVersion() => GameConfig.Current.VersionName;

    public static string GetPackageName() => GameConfig.Current.PackageName;

    public static string GetChannel() => GameConfig.Current.Channel;

    /// <summary>The machine's kind as requests name it.</summary>
    public static string GetProtoPlatform() => OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "osx" : "";

    /// <summary>The MD5 of a text. Each byte is written without leading zeros, as servers expect it.</summary>
    public static string Md5HashEncrypt(string plainText, bool isLower = true)
    {
        ArgumentException.ThrowIfNullOrEmpty(plainText);
        string format = isLower ? "x" : "X";
        return string.Concat(MD5.HashData(Encoding.UTF8.GetBytes(plainText)).Select(part => part.ToString(format, CultureInfo.InvariantCulture)));
    }

    public static int GetLevelType(int levelId) => ConfigUtil.ConfigLevelData[levelId].LevelType;

    public static string GetLevelVersion() => ConfigUtil.ConfigGlobalData["LevelVersion"].Value;

    public static bool IsVipUser(int userTag) => (userTag & UserTag.Vip) != 0;

    public static bool IsPassUser(int userTag) => (userTag & UserTag.Pass) != 0;

    public static int GetVipUserTag() => UserTag.Vip;

    public static int GetPassUserTag() => UserTag.Pass;

    /// <summary>Colours a player's name: gold with a band of light for those with a season pass.</summary>
    public static void SetUserTagTextState(Label text, int userTag, Color color)
    {
        text.Node.GetOrAdd<CustomFlowLight>().IsEnabled = IsPassUser(userTag);
        text.Color = IsPassUser(userTag) ? PassNameColor : color;
    }

    /// <summary>Shows a player's name; who has none is a friend of the garden.</summary>
    public static void SetNameText(Label text, string? name) =>
        text.SetPlayerStr(UserDataManager.IsNameChosen(name) ? name! : UserDataManager.instance.GetUserDefaultName());

    public static void LoadHeadFrame(Image image, string? frameName, bool setNativeSize = false) =>
        SpriteLoader.instance.LoadSprite(image, string.IsNullOrEmpty(frameName) ? DefaultHeadFrame : frameName, setNativeSize, DefaultHeadFrame);

    /// <summary>Shows a team's badge; one that nobody knows is the first.</summary>
    public static void LoadTeamBadge(Image image, int badge) =>
        SpriteLoader.instance.LoadSprite(image, $"team_badge_{badge}", setNativeSize: false, DefaultTeamBadge);

    /// <summary>How a kind of award box looks; without names for one that nobody knows.</summary>
    public static AwardBoxSpineData GetAwardBoxSpineDataByType(string awardBoxType) =>
        AwardBoxes.GetValueOrDefault(awardBoxType) ?? new AwardBoxSpineData("", "");

    /// <summary>Takes the colours of all pictures and figures at and below a node, or gives them back. Words keep theirs.</summary>
    public static void ComponentAndChildrenToGray(Node node, bool isGray)
    {
        foreach (Visual visual in node.GetAll<Visual>())
            if (visual is Image or Picture or Figure) visual.Paint.Grey = isGray ? 1 : 0;
    }

    /// <summary>Deletes all that this machine keeps of the player, and ends the game if asked to. A developer goes on as the machine that was chosen.</summary>
    public static void DeleteUserData(bool isQuit)
    {
        // What still waits to be written would come back.
        FileHelper.FinishWriting();
        Device.DeleteData();
        string device = MemoryHelper.GetTempDeviceId();
        MemoryHelper.DeleteAll();
        if (device.Length > 0) MemoryHelper.SetTempDeviceId(device);
        if (UserDataManager.instance.Exists()) UserDataManager.instance.LoadUserData();
        if (isQuit) GameManager.instance.QuitGame();
    }

    /// <summary>Opens the page where the game can be had, if this build names one.</summary>
    public static void JumpToApplicationStore()
    {
        Device.OpenPage(GameConfig.Current.StoreUrl);
    }
}
