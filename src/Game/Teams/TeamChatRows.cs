/*
 * Draws the entries of the team chat. A Sol_TeamChatPar row receives an entry, picks the widget
 * for its InfoType and hands the entry on through ChatWidget.UpdateData, which stores it and calls
 * the widget's UpdateUI. Messages and requests for lives draw their sender with ChatBubble, while
 * the other types have their own layout. Rows and widgets are reused, so button handlers are
 * attached once and read the entry or id that UpdateUI stored last.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>An entry of the chat. Each type of entry has its own widget, which is created when it is first needed.</summary>
public sealed class Sol_TeamChatPar : LoopItemBase<ChatDataBase>, IWidget
{
    /// <summary>
    /// Null stands for a type without a widget. Storing it means that the switch isn't run again
    /// for that type, and the row stays blank.
    /// </summary>
    readonly Dictionary<TeamChatDataInfoType, ChatWidget?> widgets = [];

    [Node("Tran_SolPar")] Node Tran_SolPar = null!;

    /// <summary>Plays an animation for a new entry.</summary>
    public void PopUp()
    {
        // Starts at 80% of the size and grows to full size, slightly overshooting because of
        // OutBack.
        Tran_SolPar.Scale = new Vector2(0.8f);
        Tran_SolPar.ScaleTo(Vector2.One, 0.3f).Ease(Eases.OutBack);
    }

    protected override void OnInitData(ChatDataBase data)
    {
        // The row may have shown an entry of another type before, whose widget would otherwise
        // remain visible.
        foreach (ChatWidget? other in widgets.Values) other?.Node.IsActive = false;
        if (!widgets.TryGetValue(data.InfoType, out ChatWidget? widget)) widgets[data.InfoType] = widget = data.InfoType switch
        {
            TeamChatDataInfoType.ChatWords => Sol_TeamChatChat.Initialization(Tran_SolPar),
            TeamChatDataInfoType.Life => Sol_TeamChatLife.Initialization(Tran_SolPar),
            TeamChatDataInfoType.RequestJoin => Sol_TeamChatRequestJoin.Initialization(Tran_SolPar),
            TeamChatDataInfoType.JoinOrLeaveTeam => Sol_TeamChatJoinAndLeaveTeam.Initialization(Tran_SolPar),
            TeamChatDataInfoType.BattlePassGift => Sol_TeamChatBattlePassGift.Initialization(Tran_SolPar),
            _ => null,
        };
        widget?.Node.IsActive = true;
        widget?.UpdateData(data);
    }
}

/// <summary>Base class of widgets that show an entry. They are updated when a member changes their name or avatar.</summary>
public abstract class ChatWidget : Component, IWidget
{
    /// <summary>
    /// The entry shown last, kept so that it can be redrawn when a member's details change. Null
    /// until the first UpdateData.
    /// </summary>
    ChatDataBase? data;

    /// <summary>
    /// Overrides must call this base method, or their widget won't be redrawn on such changes.
    /// </summary>
    public virtual void OnLoadedUIObj() => this.Subscribe(DispatcherName.BROADCAST_MEMBERINFO_CHANGE, () =>
    {
        if (data is not null) UpdateUI(data);
    });

    public void UpdateData(ChatDataBase data) => UpdateUI(this.data = data);

    protected abstract void UpdateUI(ChatDataBase data);

    /// <summary>Returns the sender's current name.</summary>
    protected static string? NameOf(ChatDataBase data) =>
        data.from_id == TeamManager.instance.MyTeamData?.MyMemberId
            ? UserDataManager.instance.UserData.UserName
            : TeamManager.instance.GetMemberNameById(data.from_id, data.from_name);
}

/// <summary>The speech bubble of a player.</summary>
public sealed class ChatBubble : Component
{
    [Node("Head")] Sol_Prop_Head Head = null!;
    [Node("Bg/Img_Top")] Image Img_Top = null!;
    [Node("Bg/Name")] PlayerName Name = null!;
    [Node("Bg/Txt_Note")] Label Txt_Note = null!;

    /// <summary>Shows the sender in one of the two bubbles, and hides the other.</summary>
    /// <returns>A label for the time or another note.</returns>
    public static Label Show(ChatDataBase data, string? name, ChatBubble other, ChatBubble my)
    {
        bool isOwn = data.UserType == TeamChatDataUserType.My;
        // The player's own tag comes from local data, not from the entry, so a change shows on
        // older messages too once they are redrawn.
        int tag = isOwn ? TeamManager.instance.GetSelfTag() : data.user_tag;
        bool isPass = CommonHelper.IsPassUser(tag);
        (other.Node.IsActive, my.Node.IsActive) = (!isOwn, isOwn);
        ChatBubble shown = isOwn ? my : other;
        if (isOwn) shown.Head.ShowOwn();
        else shown.Head.Show(data.avatar, tag, data.head_frame);
        // The pass look takes precedence over the own and other looks, here and for the colour of
        // the note below.
        SpriteLoader.instance.LoadSprite(shown.Img_Top, isPass ? "chat_top_pass" : isOwn ? "chat_top_my" : "chat_top_other");
        // Looks the sender up in the present member list, so the sign follows the current captain.
        // A sender who has left isn't found and gets no sign.
        bool isCaptain = TeamManager.instance.MyTeamData?.MemberDatas.Find(member => member.member_id == data.from_id)?.is_mg == true;
        shown.Name.Show(isOwn ? GameManager.instance.Localize.GetLocalizeValue("team_me") : name, tag, isOwn ? "2e6e14" : "8c3b2a", isCaptain);
        shown.Txt_Note.Color = Color.Parse(isPass ? "#3b2062" : isOwn ? "#558733" : "#ad4b37");
        // The caller fills this label, as its content depends on the type of entry: a time for
        // messages, a fixed text for requests.
        return shown.Txt_Note;
    }
}

/// <summary>A chat message.</summary>
public sealed class Sol_TeamChatChat : ChatWidget
{
    /// <summary>
    /// In seconds, like the difference computed in SetTime.
    /// </summary>
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    [Node("Tran_Other")] ChatBubble Tran_Other = null!;
    [Node("Tran_Other/Bg/Txt_Message")] Label TMP_OtherMessage = null!;
    [Node("Tran_My")] ChatBubble Tran_My = null!;
    [Node("Tran_My/Bg/Txt_Message")] Label TMP_MyMessage = null!;

    /// <summary>Shows how long ago something was: in hours on the first day, in days and hours on the next two, then in days.</summary>
    public static void SetTime(Label text, long ts)
    {
        // ts is in milliseconds and is reduced to seconds first. A ts slightly in the future gives
        // a negative difference, which falls into the first case and reads as now.
        long ago = TimeManager.instance.NowTimestamp - ts / 1000;
        LocalizeHandler words = GameManager.instance.Localize;
        // Examples: 7200 seconds give 2 hours; 100000 give 1 day and 3 hours, as the remainder is
        // 13600; 88000 give just 1 day, as the remainder of 1600 is below an hour; 260000 give 3
        // days.
        if (ago < Hour) text.SetStr("team_chat_now");
        else if (ago < Day) text.SetStr("team_chat_hour", ago / Hour);
        else if (ago < 3 * Day && ago % Day >= Hour)
            text.SetSimpleStr($"{ago / Day}{words.GetLocalizeValue("fly_day")}{words.GetLocalizeValue("team_chat_hour", ago % Day / Hour)}");
        else text.SetStr("team_chat_day", ago / Day);
    }

    protected override void UpdateUI(ChatDataBase data)
    {
        // The age is worked out only when the entry is drawn, so it doesn't advance while the row
        // stays as it is.
        SetTime(ChatBubble.Show(data, NameOf(data), Tran_Other, Tran_My), data.ts);
        (data.UserType == TeamChatDataUserType.My ? TMP_MyMessage : TMP_OtherMessage).SetPlayerStr(((ChatWordsData)data).content);
    }
}

/// <summary>Shows how many lives a member has received after asking for them.</summary>
public sealed class LifeRequestProgress : Component
{
    [Node("Sld_Progress")] ProgressBar Sld_Progress = null!;
    [Node("Sld_Progress/Txt_Progress")] Label Txt_Progress = null!;

    public void Show(EnergyRequestData data)
    {
        // The cast comes before the division, because whole numbers would give 0 until the request
        // is complete: 2 of 5 must give 0.4. A maximum of 0 shows an empty bar instead of dividing
        // by zero.
        Sld_Progress.Value = data.max_count > 0 ? (float)data.count / data.max_count : 0;
        Txt_Progress.Text = $"{data.count}/{data.max_count}";
    }
}

/// <summary>A member's request for lives.</summary>
public sealed class Sol_TeamChatLife : ChatWidget
{
    [Node("Tran_Other")] ChatBubble Tran_Other = null!;
    [Node("Tran_Other/Bg/Wish")] LifeRequestProgress OtherWish = null!;
    [Node("Tran_Other/Bg/Wish/Btn_Help")] MyButton Btn_Help = null!;
    [Node("Tran_Other/Bg/Wish/Txt_Helped")] Node Txt_Helped = null!;
    [Node("Tran_My")] ChatBubble Tran_My = null!;
    [Node("Tran_My/Bg/Wish")] LifeRequestProgress MyWish = null!;

    /// <summary>
    /// The same entry as the private field of the base class, but with its specific type, for the
    /// click handler.
    /// </summary>
    EnergyRequestData data = null!;

    public override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        Btn_Help.Clicked += () =>
        {
            RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_帮助按钮, []);
            // Checked again on the tap, because the button's state dates from the last drawing and
            // the help may have been registered since.
            if (data.IsHelped(TeamManager.instance.MyTeamData?.MyMemberId))
            {
                Permanent_FloatTips.Say("team_lift_tips1");
                return;
            }
            WebSocketWrapper.instance.RequestSendEnergy(data.from_id!);
            // Counted as soon as the request has been sent, without waiting for an answer.
            RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_团队_赠送体力, []);
        };
    }

    protected override void UpdateUI(ChatDataBase data)
    {
        this.data = (EnergyRequestData)data;
        ChatBubble.Show(data, NameOf(data), Tran_Other, Tran_My).SetStr("team_needs_lives");
        (data.UserType == TeamChatDataUserType.My ? MyWish : OtherWish).Show(this.data);
        // Both bubbles share this state, but the button and the note exist only in the bubble for
        // other players.
        bool isHelped = this.data.IsHelped(TeamManager.instance.MyTeamData?.MyMemberId);
        (Btn_Help.Node.IsActive, Txt_Helped.IsActive) = (!isHelped, isHelped);
    }
}

/// <summary>A player's request to join the team. The captain accepts or refuses it.</summary>
public sealed class Sol_TeamChatRequestJoin : ChatWidget
{
    [Node("Head")] Sol_Prop_Head Head = null!;
    [Node("Name")] PlayerName Name = null!;
    [Node("Plate/Txt_Levels")] Label Txt_Levels = null!;
    [Node("Btn_Refuse")] MyButton Btn_Refuse = null!;
    [Node("Btn_Agree")] MyButton Btn_Agree = null!;

    /// <summary>
    /// The request shown at present. Both buttons read it when tapped, so they answer the right
    /// request after the widget is reused.
    /// </summary>
    string requestId = "";

    public override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        Btn_Agree.Clicked += () => WebSocketWrapper.instance.RequestAnswerJoinTeam(requestId, isWelcome: true);
        Btn_Refuse.Clicked += () => WebSocketWrapper.instance.RequestAnswerJoinTeam(requestId, isWelcome: false);
    }

    protected override void UpdateUI(ChatDataBase data)
    {
        // Uses the name from the request itself rather than NameOf, since the applicant isn't a
        // member who could be looked up in the team.
        var request = (RequestJoinTeamData)data;
        requestId = request.request_id!;
        Head.Show(request.avatar, request.user_tag);
        Name.Show(request.name, request.user_tag, "8c3b2a");
        Txt_Levels.SetStr("level_id", request.lv);
    }
}

/// <summary>The notice that a member has joined or left.</summary>
public sealed class Sol_TeamChatJoinAndLeaveTeam : ChatWidget
{
    [Node("Line/Name")] PlayerName Name = null!;
    [Node("Line/Txt_Tips")] Label Txt_Tips = null!;

    protected override void UpdateUI(ChatDataBase data)
    {
        Name.Show(NameOf(data), data.user_tag, "ad4c37");
        // Any type other than Joined is shown as leaving.
        Txt_Tips.SetStr(((EventTeamData)data).type == EventTeamData.Joined ? "team_welcome" : "team_leave_mess");
    }
}

/// <summary>A box shared by a member. Players who joined the team later see it already open.</summary>
public sealed class Sol_TeamChatBattlePassGift : ChatWidget
{
    [Node("Name")] PlayerName Name = null!;
    [Node("Tran_CanClaim")] Node Tran_CanClaim = null!;
    [Node("Tran_CanClaim/Btn_Claim")] MyButton Btn_Claim = null!;
    [Node("Tran_CanClaim/Txt_Gold")] Label Txt_Gold = null!;
    [Node("Tran_Borad")] Node Tran_Borad = null!;

    BattlePassGiftData data = null!;

    public override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        // box_id is read on the tap, from the entry shown then. The awards are shown only in the
        // callback, once they have arrived.
        Btn_Claim.Clicked += () => WebSocketWrapper.instance.RequestClaimBattlePassGift(data.box_id!, static awards =>
        {
            // After a bad connection, the player may already be in a level.
            if (TeamManager.instance.IsInTeamWindow) Page_AwardGeneral.Show(awards);
        });
    }

    protected override void UpdateUI(ChatDataBase data)
    {
        this.data = (BattlePassGiftData)data;
        // The sender is shown with the pass tag whatever the entry's own tag says.
        Name.Show(NameOf(data), CommonHelper.AddPassUserTag(data.user_tag), "ffc80e");
        // Claimable only if the player joined strictly before the box was shared. Without team
        // data the comparison with null is false, so the box appears open.
        bool canClaim = !this.data.is_claimed && TeamManager.instance.MyTeamData?.TeamInfo.join_team_ts < data.ts;
        (Tran_CanClaim.IsActive, Tran_Borad.IsActive) = (canClaim, !canClaim);
        // Shows the count of the first award only, and nothing if there are no awards.
        Txt_Gold.Text = CommonHelper.ConvertAwards(this.data.award!) is [var award, ..] ? AwardText.Count(award.Count) : "";
    }
}
