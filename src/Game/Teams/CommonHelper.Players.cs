namespace Hedgerow;

/// <summary>How players and teams look to others.</summary>
public static partial class CommonHelper
{
    const string DefaultHeadFrame = "set_face_k_2", DefaultTeamBadge = "team_badge_1";
    static readonly Color PassNameColor = Color.Parse("#ffc80e");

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
}
