namespace Hedgerow;

/// <summary>A player in a list: rank, avatar and name, and the team if the row has a place for it. The row of the local player is green.</summary>
public class RankRow : Component
{
    const string Own = "306f15", Others = "8b3928";

    /// <summary>Vertical offset of the name, without and with a team below it.</summary>
    const float NameAlone = 3, NameOverTeam = 31;

    [Node("")] Image row = null!;
    [Node("Rank")] RankPlace Rank = null!;
    [Node("Tran_Head")] Sol_Prop_Head Tran_Head = null!;
    [Node("Tran_Player")] PlayerName Tran_Player = null!;

    /// <summary>What differs between lists: the sprites of the local player's row and of others, the colour of other players' teams,
    /// and whether VIPs get the golden frame.</summary>
    protected virtual (string OwnSprite, string Sprite, string TeamColour, bool IsVipGolden) Look => ("team_bg11", "team_bg16", "ad4b37", false);

    /// <summary>Shows a player. For the local player, uses local data, because the server's may be out of date.</summary>
    /// <param name="frame">The frame of the avatar, or null for the plain one. Some players get the golden frame instead.</param>
    public void Show(int rank, string? name, string? avatar, int tag, bool isSelf, string? frame = null, bool isCaptain = false)
    {
        SpriteLoader.instance.LoadSprite(row, isSelf ? Look.OwnSprite : Look.Sprite);
        Rank.Show(rank, isSelf);
        if (isSelf)
        {
            tag = TeamManager.instance.GetSelfTag();
            Tran_Head.ShowOwn(Look.IsVipGolden);
        }
        else Tran_Head.Show(avatar, tag, frame, Look.IsVipGolden);
        Tran_Player.Show(isSelf ? UserDataManager.instance.UserData.UserName : name, tag, isSelf ? Own : Others, isCaptain);
    }

    /// <summary>Shows the player's team, or only the name if the team is null or empty. The row needs a node "Tran_Team".</summary>
    public void ShowTeam(string? team, int badge, bool isSelf)
    {
        Node line = Node.Find("Tran_Team")!;
        line.IsActive = !string.IsNullOrEmpty(team);
        Box name = Tran_Player.Node.Box!;
        name.Offset = name.Offset with { Y = line.IsActive ? NameOverTeam : NameAlone };
        if (!line.IsActive) return;
        CommonHelper.LoadTeamBadge(line.Find("Img_Badge")!.Get<Image>()!, badge);
        Label label = line.Find("Txt_TeamName")!.Get<Label>()!;
        label.SetPlayerStr(team);
        label.Color = Color.Parse($"#{(isSelf ? Own : Look.TeamColour)}");
    }

    protected static Color ColourOf(bool isSelf) => Color.Parse($"#{(isSelf ? Own : Others)}");
}
