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
    const int Best = 3;

    /// <summary>The bubble opens towards the middle of the screen.</summary>
    const float LowPlace = -3;

    /// <summary>The name stands higher when a team is below it.</summary>
    const float NameAlone = 4, NameOverTeam = 28;

    /// <summary>Gifts by rank; all further places have the last.</summary>
    static readonly (string Skin, float Size)[] Gifts = [("box_purple", 0.32f), ("box_red", 0.3f), ("box_blue", 0.3f), ("box_green", 0.28f)];

    static readonly Color Own = Color.Parse("#306f15"), Others = Color.Parse("#8b3928");

    NewMedalActivityPlayerData data = new();

    [Node("Tran_Ani")] MotionPlayer Tran_Ani = null!;
    [Node("Tran_Ani/Btn_Item")] Image Img_Row = null!;
    [Node("Tran_Ani/Btn_Item")] MyButton Btn_Item = null!;
    [Node("Tran_Ani/Btn_Item/Img_Rank")] Image Img_Rank = null!;
    [Node("Tran_Ani/Btn_Item/Txt_Rank")] Label Txt_Rank = null!;
    [Node("Tran_Ani/Btn_Item/Img_Head")] Image Img_Head = null!;
    [Node("Tran_Ani/Btn_Item/Img_HeadFrame")] Node Img_HeadFrame = null!;
    [Node("Tran_Ani/Btn_Item/Txt_PlayerName")] Label Txt_PlayerName = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Team")] Node Tran_Team = null!;
    [Node("Tran_Ani/Btn_Item/Tran_Team/Txt_TeamName")] Label Txt_TeamName = null!;
    [Node("Tran_Ani/Btn_Item/Txt_Score")] Label Txt_Score = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Box")] MyButton Btn_Box = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Box/Gift")] Figure Gift = null!;

    /// <summary>Called when the row is pressed.</summary>
    public Action? Clicked { get; set; }

    static MedalCup Cup => TimedEvents.instance.MedalCup;

    public void OnLoadedUIObj()
    {
        Btn_Item.Clicked += () => Clicked?.Invoke();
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
        Color colour = member.is_self ? Own : Others;
        SpriteLoader.instance.LoadSprite(Img_Row, member.is_self ? "rank_row_own" : "rank_row_other");
        ShowRank(colour);
        ShowHead();
        ShowTeam(colour);
        Txt_Score.Text = $"{member.score}";
        Txt_Score.Color = colour;
        Btn_Box.Node.IsActive = Cup.AwardOf(member.rank).award.Length > 0;
        (Gift.Skin, float size) = Gifts[Math.Min(member.rank, Gifts.Length) - 1];
        Gift.Node.Scale = new(size);
    }

    protected override void OnInitData(NewMedalActivityPlayerData data) => Show(data);

    void ShowRank(Color colour)
    {
        bool isBest = data.rank <= Best;
        Img_Rank.Node.IsActive = isBest;
        Txt_Rank.Node.IsActive = !isBest;
        Txt_Rank.Text = $"{data.rank}";
        Txt_Rank.OutlineColor = colour;
        if (isBest) SpriteLoader.instance.LoadSprite(Img_Rank, $"team_icon_ranking{data.rank}");
    }

    void ShowTeam(Color colour)
    {
        Tran_Team.IsActive = data.team.Length > 0;
        Txt_TeamName.SetSimpleStr(data.team);
        Txt_TeamName.Color = colour;
        Txt_PlayerName.Node.Box!.Offset = Txt_PlayerName.Node.Box.Offset with { Y = Tran_Team.IsActive ? NameOverTeam : NameAlone };
    }

    /// <summary>An animal goes by the name of its kind. Whose head this game does not know wears the usual one.</summary>
    void ShowHead()
    {
        UserDataManager user = UserDataManager.instance;
        ConfigItem head = ConfigUtil.ConfigItemData.GetValueOrDefault(data.is_self ? user.GetUserHead() : data.avatar) ?? ConfigUtil.ConfigItemData[user.GetDefaultHead()];
        SpriteLoader.instance.LoadSprite(Img_Head, head.Icon);
        bool isNeighbour = (data.user_tag & UserTag.Neighbour) != 0, hasPass = data.is_self ? TimedEvents.instance.SeasonPass.IsActivated : CommonHelper.IsPassUser(data.user_tag);
        Img_HeadFrame.IsActive = hasPass || CommonHelper.IsVipUser(data.user_tag);
        if (isNeighbour) Txt_PlayerName.SetStr(head.Name);
        else if (data.is_self) Txt_PlayerName.SetStr("medalcup_you");
        else CommonHelper.SetNameText(Txt_PlayerName, data.name);
        Txt_PlayerName.Color = data.is_self ? Own : Others;
    }
}
