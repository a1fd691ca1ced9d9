namespace Hedgerow;

/// <summary>Shows the names, frames and badges of players and teams.</summary>
public static partial class CommonHelper
{
    public const string GoldenHeadFrame = "set_face_k_vip";

    const string DefaultHeadFrame = "set_face_k_2", DefaultTeamBadge = "team_badge_no";
    static readonly Color PassNameColor = Color.Parse("#ffc80e");

    public static bool IsVipUser(int userTag) => (userTag & UserTag.Vip) != 0;

    public static bool IsPassUser(int userTag) => (userTag & UserTag.Pass) != 0;

    public static int GetVipUserTag() => UserTag.Vip;

    public static int GetPassUserTag() => UserTag.Pass;

    public static int AddVipUserTag(int userTag) => userTag | UserTag.Vip;

    public static int RemoveVipUserTag(int userTag) => userTag & ~UserTag.Vip;

    public static int AddPassUserTag(int userTag) => userTag | UserTag.Pass;

    public static int RemovePassUserTag(int userTag) => userTag & ~UserTag.Pass;

    /// <summary>The frame of a player's avatar: golden for VIPs and players with a season pass.</summary>
    /// <param name="plainFrame">The frame of all others; null for the default one.</param>
    public static string GetUserHeadFrame(int userTag, string? plainFrame = null) =>
        IsVipUser(userTag) || IsPassUser(userTag) ? GoldenHeadFrame : plainFrame ?? DefaultHeadFrame;

    /// <summary>Colours a player's name. Players with a season pass get gold with a moving band of light, and an outline that keeps it readable.</summary>
    public static void SetUserTagTextState(Label text, int userTag, Color color)
    {
        text.HasOutline = IsPassUser(userTag);
        text.Node.GetOrAdd<CustomFlowLight>().IsEnabled = IsPassUser(userTag);
        text.Color = IsPassUser(userTag) ? PassNameColor : color;
    }

    /// <summary>Shows a player's name, or the default name if they haven't chosen one.</summary>
    public static void SetNameText(Label text, string? name) =>
        text.SetPlayerStr(UserDataManager.IsNameChosen(name) ? name! : UserDataManager.instance.GetUserDefaultName());

    public static void LoadHeadFrame(Image image, string? frameName, bool setNativeSize = false) =>
        SpriteLoader.instance.LoadSprite(image, string.IsNullOrEmpty(frameName) ? DefaultHeadFrame : frameName, setNativeSize, DefaultHeadFrame);

    /// <summary>Shows a team's badge, or an empty shield if there is no such badge.</summary>
    public static void LoadTeamBadge(Image image, int badge) =>
        SpriteLoader.instance.LoadSprite(image, $"team_badge_{badge}", setNativeSize: false, DefaultTeamBadge);
}
