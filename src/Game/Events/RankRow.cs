namespace Hedgerow;

/// <summary>A player in the ranking of an event: rank, avatar, name, optional team, and score. The row of the local player is green.</summary>
public sealed class RankRow : Component
{
    const string Own = "306f15", Others = "8b3928";

    /// <summary>Vertical offset of the name, without and with a team below it.</summary>
    const float NameAlone = 4, NameOverTeam = 28;

    [Node("")] Image row = null!;
    [Node("Rank")] RankPlace Rank = null!;
    [Node("Tran_Head")] Sol_Prop_Head Tran_Head = null!;
    [Node("Tran_Player")] PlayerName Tran_Player = null!;
    [Node("Tran_Team")] Node Tran_Team = null!;
    [Node("Tran_Team/Img_Badge")] Image Img_Badge = null!;
    [Node("Tran_Team/Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("Txt_Score")] Label Txt_Score = null!;

    /// <summary>Plays the drop-in animation of a row or heading after a delay in seconds, and then its idle motion.</summary>
    public static void DropIn(MotionPlayer row, float delay)
    {
        row.Node.Alpha = 0;
        Tween.Delay(row.Node, delay, () =>
        {
            row.Node.Alpha = 1;
            row.Play("in", () => row.Play("breath"));
        });
    }

    public void Show(int rank, int score, bool isSelf)
    {
        SpriteLoader.instance.LoadSprite(row, isSelf ? "rank_row_own" : "rank_row_other");
        Rank.Show(rank, isSelf);
        Txt_Score.Text = $"{score}";
        Txt_Score.Color = Txt_TeamName.Color = Color.Parse($"#{(isSelf ? Own : Others)}");
    }

    /// <summary>Shows the player's avatar and name. For the local player, uses local data, because the server's may be out of date.</summary>
    public void ShowPlayer(string name, string avatar, string frame, int tag, bool isSelf)
    {
        UserDataManager user = UserDataManager.instance;
        if (isSelf) tag = TeamManager.instance.GetSelfTag();
        if (isSelf) Tran_Head.ShowOwn(isVipGolden: true);
        else Tran_Head.Show(avatar, CommonHelper.GetUserHeadFrame(tag, frame));
        Tran_Player.Show(isSelf ? user.GetUserNameOrDefaultName() : name, tag, isSelf ? Own : Others);
    }

    public void ShowTeam(string team, int badge)
    {
        Tran_Team.IsActive = team.Length > 0;
        Txt_TeamName.SetPlayerStr(team);
        if (Tran_Team.IsActive) CommonHelper.LoadTeamBadge(Img_Badge, badge);
        Box name = Tran_Player.Node.Box!;
        name.Offset = name.Offset with { Y = Tran_Team.IsActive ? NameOverTeam : NameAlone };
    }
}
