namespace Hedgerow;

/// <summary>The ranking of a room of the medal cup.</summary>
sealed class LoopList_MedalRank : LoopListBase<NewMedalActivityPlayerData, Sol_MedalActivityRank>
{
    const float RowHeight = 185, Gap = 0.06f;

    /// <summary>Shows everybody; the rows drop in one after the other.</summary>
    public void Show(List<NewMedalActivityPlayerData> members)
    {
        InitLoopList(members, new(1080, RowHeight), 0, new(0, RowHeight));
        List<Sol_MedalActivityRank> rows = GetSortedActiveItemList();
        for (int i = 0; i < rows.Count; i++) rows[i].ShowIntoAni(i * Gap);
    }
}

/// <summary>Somebody in the ranking of the medal cup: place, head, name, medals, and the gift for that place.</summary>
public sealed class Sol_MedalActivityRank : LoopItemBase<NewMedalActivityPlayerData>, IWidget
{
    const string Own = "306f15", Others = "8b3928";

    /// <summary>The bubble opens towards the middle of the screen.</summary>
    const float LowPlace = -3;

    /// <summary>The name stands higher when a team is below it.</summary>
    const float NameAlone = 4, NameOverTeam = 28;

    /// <summary>Gifts by rank; all further places have the last.</summary>
    static readonly (string Skin, float Size)[] Gifts = [("box_purple", 0.32f), ("box_red", 0.3f), ("box_blue", 0.3f), ("box_green", 0.28f)];

    NewMedalActivityPlayerData data = new();

    [Node("Tran_Ani")] MotionPlayer Tran_Ani = null!;
    [Node("Tran_Ani/Btn_Item")] Image Img_Row = null!;
    [Node("Tran_Ani/Btn_Item")] MyButton Btn_Item = null!;
    [Node("Tran_Ani/Btn_Item/Rank")] RankPlace Rank = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Head")] Sol_Prop_Head Tran_Head = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Player")] PlayerName Tran_Player = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Team")] Node Tran_Team = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Team/Img_Badge")] Image Img_Badge = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Team/Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("Tran_Ani/Btn_Item/Txt_Score")] Label Txt_Score = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Box")] MyButton Btn_Box = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Box/Gift")] Figure Gift = null!;

    /// <summary>What a press does in place of showing the team.</summary>
    public Action? Clicked { get; set; }

    static MedalCup Cup => TimedEvents.instance.MedalCup;

    public void OnLoadedUIObj()
    {
        Btn_Item.Clicked += () =>
        {
            if (Clicked is not null) Clicked();
            else if (data.team_id.Length > 0) Page_TeamInfo.Open(data.team_id);
        };
        Btn_Box.Clicked += () => Permanent_AwardPreview.instance.Show(new PermanentAwardData
        {
            AwardStr = Cup.AwardOf(data.rank).award,
            WorldPos = Btn_Box.Node.WorldPosition,
            Dir = Node.WorldPosition.Y < LowPlace ? EAwardPreviewPos.Up : EAwardPreviewPos.Down,
        });
    }

    /// <summary>Drops in after some seconds.</summary>
    public void ShowIntoAni(float delay)
    {
        Tran_Ani.Node.Alpha = 0;
        Tween.Delay(Node, delay, () =>
        {
            Tran_Ani.Node.Alpha = 1;
            Tran_Ani.Play("in");
        });
    }

    public void Show(NewMedalActivityPlayerData member)
    {
        data = member;
        string colour = member.is_self ? Own : Others;
        SpriteLoader.instance.LoadSprite(Img_Row, member.is_self ? "rank_row_own" : "rank_row_other");
        Rank.Show(member.rank, member.is_self);
        Tran_Head.Show(member.is_self ? UserDataManager.instance.GetUserHead() : member.avatar, member.user_tag, member.head_frame);
        Tran_Player.Show(member.is_self ? UserDataManager.instance.GetUserNameOrDefaultName() : member.name, member.user_tag, colour);
        Txt_Score.Text = $"{member.score}";
        Txt_Score.Color = Txt_TeamName.Color = Color.Parse($"#{colour}");
        ShowTeam();
        Btn_Box.Node.IsActive = Cup.AwardOf(member.rank).award.Length > 0;
        (Gift.Skin, float size) = Gifts[Math.Min(member.rank, Gifts.Length) - 1];
        Gift.Node.Scale = new(size);
    }

    protected override void OnInitData(NewMedalActivityPlayerData data) => Show(data);

    void ShowTeam()
    {
        Tran_Team.IsActive = data.team.Length > 0;
        Txt_TeamName.SetPlayerStr(data.team);
        if (Tran_Team.IsActive) CommonHelper.LoadTeamBadge(Img_Badge, data.badge);
        Box name = Tran_Player.Node.Box!;
        name.Offset = name.Offset with { Y = Tran_Team.IsActive ? NameOverTeam : NameAlone };
    }
}
