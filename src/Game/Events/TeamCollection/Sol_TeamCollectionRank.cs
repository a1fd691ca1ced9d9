namespace Hedgerow;

/// <summary>A row in the ranking of the team treasure: a team member, or the heading of the unranked or excluded members.</summary>
public sealed class Sol_TeamCollectionRank : LoopItemBase<ActivityTeamCollectionRoomMemberData>, IWidget
{
    /// <summary>Values of a row's state that mark it as a heading.</summary>
    public const int Unranked = 1, Excluded = 2;

    Sol_Award_TeamCollection? award;

    [Node("Tran_Ani")] MotionPlayer Tran_Ani = null!;
    [Node("Tran_Ani/Btn_Item")] EventRankRow row = null!;
    [Node("Tran_Ani/Btn_Item")] MyButton Btn_Item = null!;
    [Node("Tran_Ani/Btn_Item/Btn_Award")] MyButton Btn_Award = null!;
    [Node("Tran_Ani/Img_TipsBg")] Image Img_TipsBg = null!;
    [Node("Tran_Ani/Img_TipsBg/Txt_Tips")] Label Txt_Tips = null!;

    /// <summary>Called when the row is pressed.</summary>
    public Action<Sol_TeamCollectionRank>? ItemClickHandle { get; set; }

    public void OnLoadedUIObj()
    {
        Btn_Item.Clicked += () => ItemClickHandle?.Invoke(this);
        DisabledWhileCutOff = [Btn_Award];
        Btn_Award.Clicked += () => Permanent_AwardPreview.instance.Show(new PermanentAwardData
        {
            Text = "teamtreasure_10",
            Type = EAwardPreviewType.PassActivity,
            Dir = PermanentAwardData.SideOf(Btn_Award.Node),
            WorldPos = Btn_Award.Node.WorldPosition,
            Width = 800,
        });
    }

    /// <summary>Lets the row drop in after a delay in seconds, or rise if it is pinned to the bottom of the page.</summary>
    public void ShowIntoAni(float delay, bool isPinned = false) => EventRankRow.Enter(Tran_Ani, delay, isPinned);

    public void Show(ActivityTeamCollectionRoomMemberData member)
    {
        Btn_Item.Node.IsActive = member.state == 0;
        Img_TipsBg.Node.IsActive = member.state != 0;
        if (member.state != 0)
        {
            SpriteLoader.instance.LoadSprite(Img_TipsBg, member.state == Unranked ? "team2_bg_05" : "team2_bg_06");
            Txt_Tips.SetStr(member.state == Unranked ? "teamtreasure_08" : "teamtreasure_09");
            return;
        }
        row.Show(member.PlayerRank, member.name, member.avatar, member.user_tag, member.is_self, member.head_frame);
        row.ShowScore(member.score, member.is_self);
        List<Award> awards = member.score > 0 ? TimedEvents.instance.TeamTreasure.GetTeamCollectionRankAward(member.PlayerRank) : [];
        Btn_Award.Node.IsActive = awards.Count > 0;
        if (awards.Count == 0) return;
        award ??= Sol_Award_TeamCollection.Initialization(Btn_Award.Node);
        award?.LoadData(awards[0]);
    }

    protected override void OnInitData(ActivityTeamCollectionRoomMemberData data) => Show(data);
}

/// <summary>All team members: first those with points, then those without, and last those excluded from collecting.</summary>
sealed class LoopList_TeamCollection()
    : LoopListBase<ActivityTeamCollectionRoomMemberData, Sol_TeamCollectionRank>(static member => (member.state, member.is_self, member.name, member.avatar))
{
    const float Width = 1080, PLAYER_HEIGHT = 185, TIPS_HEIGHT = 95;

    /// <summary>Space below the last row for the bar with the claim button.</summary>
    const float Foot = 250;

    public void Show(ActivityTeamCollectionRoomData room)
    {
        bool isFirst = ItemDatas.Count == 0;
        List<LoopItemBaseData<ActivityTeamCollectionRoomMemberData>> rows =
            [.. RowsOf(room).Select((member, index) => new LoopItemBaseData<ActivityTeamCollectionRoomMemberData>
            {
                Data = member,
                Index = index,
                ItemSize = new(Width, member.state == 0 ? PLAYER_HEIGHT : TIPS_HEIGHT),
            })];
        if (!isFirst)
        {
            UpdateLoopList(rows);
            return;
        }
        InitLoopList(rows, new(Width, TIPS_HEIGHT), 0, new(0, Foot));
        List<Sol_TeamCollectionRank> shown = GetSortedActiveItemList();
        for (int i = 0; i < shown.Count; i++) shown[i].ShowIntoAni(i * EventRankRow.Gap);
    }

    /// <summary>Returns the rows in display order and sets the rank of each member. Ranks continue through all three parts.</summary>
    internal static List<ActivityTeamCollectionRoomMemberData> RowsOf(ActivityTeamCollectionRoomData room)
    {
        List<ActivityTeamCollectionRoomMemberData> rows = [];
        int places = 0;
        Add(room.member_list, 0);
        Add(room.unranklist, Sol_TeamCollectionRank.Unranked);
        Add(room.blacklist, Sol_TeamCollectionRank.Excluded);
        return rows;

        void Add(List<ActivityTeamCollectionRoomMemberData> members, int heading)
        {
            if (heading != 0 && members.Count > 0) rows.Add(new() { state = heading });
            foreach (ActivityTeamCollectionRoomMemberData member in members)
            {
                member.PlayerRank = ++places;
                rows.Add(member);
            }
        }
    }
}
