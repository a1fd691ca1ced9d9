/*
 * Fills the rows of the lists of teams, team members and leaderboards. OnLoadedUIObj connects
 * buttons and events, and OnInitData writes one data object to the widgets. A row can be given
 * other data later, so the event handlers check LoopData first; the rows of teams and of the
 * player's own team then redraw by calling OnInitData again. PlayerRow and RankedPlayerRow hold
 * the drawing that members, players and friends share.
 */
namespace Hedgerow;

/// <summary>The row of a team. Its button opens the page of the team, where the player can join.</summary>
public abstract class TeamCardRow<T> : LoopItemBase<T>, IWidget where T : TeamCardData
{
    [Node("Img_Badge")] Image Img_Badge = null!;
    [Node("Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("Txt_Member")] Label Txt_Member = null!;
    [Node("Btn_Join")] MyButton Btn_Join = null!;
    [Node("Btn_Check")] Node Btn_Check = null!;

    /// <summary>
    /// The click handler and Mark read this field when they run, so the same button opens another
    /// team once OnInitData has stored one.
    /// </summary>
    T data = null!;

    public void OnLoadedUIObj()
    {
        Btn_Join.Clicked += () => Page_TeamInfo.Open(data.team_id!);
        this.Subscribe<string>(DispatcherName.TEAM_JOINREQ_CALLBACK, team => Mark(team, isWaiting: true));
        this.Subscribe<string>(DispatcherName.TEAM_JOINREQ_REFUSED, team => Mark(team, isWaiting: false));
    }

    /// <summary>
    /// Exactly one of Btn_Join and Btn_Check is active afterwards, chosen by is_waiting.
    /// </summary>
    protected override void OnInitData(T data)
    {
        this.data = data;
        Txt_TeamName.SetPlayerStr(data.name);
        // Only the count is coloured: with 12 members and a Max of 30, a coloured "12" is followed
        // by a plain "/30". This helper gets the colour without the "#" that the Color.Parse calls
        // below include.
        Txt_Member.Text = $"{TextColorHelper.GetColorRichText($"{data.member_num}", "d0410f")}/{data.Max}";
        CommonHelper.LoadTeamBadge(Img_Badge, data.badge);
        (Btn_Join.Node.IsActive, Btn_Check.IsActive) = (!data.is_waiting, data.is_waiting);
    }

    void Mark(string team, bool isWaiting)
    {
        // LoopData is tested first because data is still null in a row that was never filled. The
        // event names one team, so rows that show another team stop here.
        if (LoopData is null || data.team_id != team) return;
        // The state is kept in the data object and not just in the widgets, so drawing the same
        // object again gives the same button.
        data.is_waiting = isWaiting;
        OnInitData(data);
    }
}

/// <summary>A team that the server recommends.</summary>
public sealed class Sol_TeamRecommendTeam : TeamCardRow<TeamRecommendData>;

/// <summary>A team in the search results.</summary>
public sealed class Sol_TeamSearchTeam : TeamCardRow<SearchTeamData>;

/// <summary>Base class of rows about a player and their level.</summary>
public abstract class PlayerRow<T> : LoopItemBase<T>, IWidget
{
    [Node("")] protected RankRow Player = null!;
    [Node("Level/Txt_ScoreTitle")] Label Txt_ScoreTitle = null!;
    [Node("Level/Img_LevelBg")] Image Img_LevelBg = null!;
    [Node("Level/Img_LevelBg/Txt_Score")] Label Txt_Score = null!;

    public virtual void OnLoadedUIObj() { }

    protected void Show(int rank, string? avatar, string? name, int level, int tag, bool isSelf, bool isCaptain = false)
    {
        // Player.Show takes the name before the avatar, the reverse of this method. Both are
        // strings, so the compiler would not notice a swap.
        Player.Show(rank, name, avatar, tag, isSelf, isCaptain: isCaptain);
        SpriteLoader.instance.LoadSprite(Img_LevelBg, isSelf ? "team_level_font_bg2" : "team_level_font_bg1");
        Txt_Score.Text = $"{level}";
        Txt_ScoreTitle.Color = Color.Parse(isSelf ? "#306f15" : "#b7563f");
    }
}

/// <summary>A member of another team.</summary>
public sealed class Sol_TeamMember : PlayerRow<MemberData>
{
    /// <summary>
    /// WebSocketWrapper.Number has set Rank from the position in the reply, starting at 1, and
    /// IsSelf by comparing member ids.
    /// </summary>
    protected override void OnInitData(MemberData data) => Show(data.Rank, data.avatar, data.name, data.lv, data.user_tag, data.IsSelf, data.is_mg);
}

/// <summary>A member of the player's own team.</summary>
public sealed class Sol_TeamMyTeamMember : PlayerRow<MemberData>
{
    [Node("")] MyButton Btn_Click = null!;
    [Node("Img_Online")] Node Img_Online = null!;
    [Node("Txt_Helps")] Label Txt_Helps = null!;

    public override void OnLoadedUIObj()
    {
        Btn_Click.Clicked += () => HandleClick?.Invoke(this, "");
        // Neither handler uses a payload. The changed values are read from the row's own data
        // object, so that has to be updated before the event is sent.
        this.Subscribe(DispatcherName.BROADCAST_MEMBERINFO_CHANGE, ShowAgain);
        this.Subscribe(DispatcherName.TEAM_ONLINE_COUNT_CHANGED, ShowAgain);

        void ShowAgain()
        {
            if (LoopData is { } shown) OnInitData(shown.Data);
        }
    }

    protected override void OnInitData(MemberData data)
    {
        Show(data.Rank, data.avatar, data.name, data.lv, data.user_tag, data.IsSelf, data.is_mg);
        Img_Online.IsActive = data.is_online;
        Txt_Helps.SetStr("team_gave", data.help_count);
    }
}

/// <summary>A player on a leaderboard, with their team.</summary>
public abstract class RankedPlayerRow<T> : PlayerRow<T>
{
    static TeamManager Teams => TeamManager.instance;

    /// <summary>
    /// For the player's own row, TeamManager's current state replaces all three values. If the
    /// player has left and MyTeamData is null, (true, 3, "Oaks") becomes (false, 0, null).
    /// </summary>
    protected void ShowTeam(bool hasTeam, int badge, string? name, bool isSelf)
    {
        // The leaderboard may be older than the player's last change of team.
        if (isSelf) (hasTeam, badge, name) = (Teams.IsInTeam, Teams.MyTeamData?.TeamInfo.badge ?? 0, Teams.MyTeamData?.TeamInfo.name);
        // A null name tells Player that there is no team; the badge number is passed on either
        // way.
        Player.ShowTeam(hasTeam ? name : null, badge, isSelf);
    }
}

/// <summary>A row on the leaderboard of players.</summary>
public sealed class Sol_RankPlayer : RankedPlayerRow<UserRankData>
{
    protected override void OnInitData(UserRankData data) => Show(data);

    public void Show(UserRankData data)
    {
        Show(data.Rank, data.avatar, data.name, data.lv, data.user_tag, data.is_self);
        // A null or empty team_id counts as having no team.
        ShowTeam(!string.IsNullOrEmpty(data.team_id), data.badge, data.team_name, data.is_self);
    }
}

/// <summary>A row on the leaderboard of friends, with their picture from the social network or, if there is none, their avatar.</summary>
public sealed class Sol_RankFriend : RankedPlayerRow<FriendRankData>
{
    [Node("RImg_Head")] Image RImg_Head = null!;

    public override void OnLoadedUIObj() => this.Subscribe<object?[]>(DispatcherName.DOWNLOAD_PIC_OVER, found =>
    {
        // A picture can arrive after the row has moved on to another friend, so its id, found[0],
        // must match the friend shown now.
        if (LoopData is not { } shown || shown.Data.social_id != found[0] as string) return;
        RImg_Head.Sprite = found[1] as Sprite;
        RImg_Head.Node.IsActive = true;
    });

    protected override void OnInitData(FriendRankData data)
    {
        Show(data.Rank, data.avatar, data.name, data.lv, data.user_tag, data.IsSelf);
        // Hides the previous friend's picture, so that the avatar shows until the new one arrives.
        // This comes before LoadImage, because a picture announced during that call would
        // otherwise be hidden again.
        RImg_Head.Node.IsActive = false;
        PicDownLoadManager.instance.LoadImage(data.social_id!);
        // Here the badge decides, unlike in Sol_RankPlayer: a badge of 0 means no team, even if
        // team_name is set.
        ShowTeam(data.badge > 0, data.badge, data.team_name, data.IsSelf);
    }
}

/// <summary>A row on the leaderboard of teams.</summary>
public sealed class Sol_TeamBestTeam : LoopItemBase<TeamRankData>, IWidget
{
    [Node("")] MyButton Btn_Click = null!;
    [Node("")] Image Img_BgLight = null!;
    [Node("Rank")] RankPlace Rank = null!;
    [Node("Img_Badge")] Image Img_Badge = null!;
    [Node("Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("Txt_Member")] Label Txt_Member = null!;
    /// <summary>
    /// Despite its name, this label is the title and only gets a colour. The number, sum_lv, goes
    /// to Txt_TeamScore.
    /// </summary>
    [Node("Level/Txt_ScoreTitle")] Label Txt_Score = null!;
    [Node("Level/Img_LevelBg")] Image Img_LevelBg = null!;
    [Node("Level/Img_LevelBg/Txt_Score")] Label Txt_TeamScore = null!;

    public void OnLoadedUIObj() => Btn_Click.Clicked += () => HandleClick?.Invoke(this, "");

    protected override void OnInitData(TeamRankData data)
    {
        // IsInTeam guards the access to MyTeamData, which is expected to be set whenever IsInTeam
        // is true.
        bool isOwn = TeamManager.instance.IsInTeam && TeamManager.instance.MyTeamData!.TeamId == data.team_id;
        Rank.Show(data.Rank, isOwn);
        CommonHelper.LoadTeamBadge(Img_Badge, data.badge);
        Txt_TeamName.SetPlayerStr(data.name);
        Txt_TeamName.Color = Color.Parse(isOwn ? "#306f15" : "#8b3928");
        Txt_Member.Text = $"{TextColorHelper.GetColorRichText($"{data.member_count}", isOwn ? "306f15" : "d0410f")}/{data.MemeberTotal}";
        Txt_Score.Color = Color.Parse(isOwn ? "#306f15" : "#b7563f");
        Txt_TeamScore.Text = $"{data.sum_lv}";
        SpriteLoader.instance.LoadSprite(Img_BgLight, isOwn ? "team_bg11" : "team_bg16");
        SpriteLoader.instance.LoadSprite(Img_LevelBg, isOwn ? "team_level_font_bg2" : "team_level_font_bg1");
    }
}
