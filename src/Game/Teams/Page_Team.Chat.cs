using System.Numerics;

namespace Hedgerow;

/// <summary>The team's chat and its requests for lives.</summary>
public sealed partial class Page_Team
{
    const float LineHeight = 42, BubbleHeight = 220;

    /// <summary>Seconds between two updates of the times in the chat.</summary>
    const float TimeRate = 60;

    /// <summary>Letters per line in the player's own bubble and in those of others. Wide letters count twice.</summary>
    const int MyLetters = 27, OtherLetters = 28;

    [Node("SafePanel/Tran_Online/Tran_Chat/Scroll")] Node Tran_ChatScroll = null!;
    [Node("SafePanel/Tran_Online/Tran_Chat/Tran_Quiet")] Node Tran_Quiet = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom/Ipt_SendMessage")] TextInput Ipt_SendMessage = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom/Btn_SendMessage")] MyButton Btn_SendMessage = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom/Btn_RequestLife")] MyButton Btn_RequestLife = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom/Btn_RequestLife/Tran_RequestLifeShow")] Node Tran_RequestLifeShow = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom/Btn_RequestLife/Tran_RequestLifeWait")] Node Tran_RequestLifeWait = null!;
    [Node("SafePanel/Tran_Bottom/Tran_ChatBottom/Btn_RequestLife/Tran_RequestLifeWait/Txt_RequestLifeWait")] Label Txt_RequestLifeWait = null!;

    LoopList_Team_Chat _chatLoopList = null!;

    /// <summary>The team whose chat is in the list. After a lost connection, this is a new object.</summary>
    MyTeamData? shownTeam;
    long shownWait = -1;
    float sinceTimes;

    /// <summary>Returns the height of an entry. Bubbles grow with the length of their text.</summary>
    internal static float HeightOf(ChatDataBase entry) => entry switch
    {
        ChatWordsData words => BubbleHeight + LineHeight * (WidthOf(words) / (words.UserType == TeamChatDataUserType.My ? MyLetters : OtherLetters)),
        EnergyRequestData => 245,
        RequestJoinTeamData => 290,
        BattlePassGiftData => 302,
        _ => 80,
    };

    protected override void Update()
    {
        if ((sinceTimes += World.StepTime) >= TimeRate) ShowTimes();
        if (!Teams.IsInTeam || Teams.WaitForLives == shownWait) return;
        RefreshRequestLifeState();
    }

    /// <summary>Counts the letters of a message. Those of East Asian scripts and emoji take up twice the space.</summary>
    static int WidthOf(ChatWordsData words) =>
        (PlayerText.LocalisationKeyOf(words.content) is { } key ? GameManager.instance.Localize.GetLocalizeValue(key) : words.content ?? "")
            .EnumerateRunes().Sum(static letter => letter.Value >= 0x2E80 ? 2 : 1);

    static LoopItemBaseData<ChatDataBase> Row(ChatDataBase entry, int index) =>
        new() { Data = entry, Index = index, ItemSize = new Vector2(RowSize.X, HeightOf(entry)) };

    void InitChat()
    {
        _chatLoopList = Tran_ChatScroll.Add<LoopList_Team_Chat>();
        Ipt_SendMessage.LimitLength(PlayerText.MaxMessageLength, UpdateSendButton);
        Ipt_SendMessage.Finished = end =>
        {
            if (end == InputEnd.Done) SendMessage();
        };
        Btn_SendMessage.Clicked += SendMessage;
        UpdateSendButton(Ipt_SendMessage.Text);
        Btn_RequestLife.Clicked += OnRequestLifeBtnClick;
        this.Subscribe<ChatDataBase>(DispatcherName.CHAT_DATA_ADDED, entry =>
        {
            if (shownTeam != Teams.MyTeamData) return;
            LoopItemBaseData<ChatDataBase> row = Row(entry, _chatLoopList.ItemDatas.Count);
            _chatLoopList.AddItem(row);
            UpdateEmptyNotice();
            _chatLoopList.ToTargetPos(row.Index, isAni: true);
            (row.ItemBase as Sol_TeamChatPar)?.PopUp();
        });
        this.Subscribe<List<ChatDataBase>>(DispatcherName.CHAT_DATA_REMOVED, entries =>
        {
            if (shownTeam != Teams.MyTeamData) return;
            _chatLoopList.RemoveItems([.. entries]);
            UpdateEmptyNotice();
        });
        this.Subscribe<ChatDataBase>(DispatcherName.CHAT_DATA_UPDATE, entry =>
        {
            if (shownTeam == Teams.MyTeamData) _chatLoopList.UpdateItemData(entry);
        });
    }

    void LoadChatData()
    {
        if (shownTeam == Teams.MyTeamData) return;
        shownTeam = Teams.MyTeamData!;
        long now = TimeManager.instance.NowTimestamp * 1000;
        List<LoopItemBaseData<ChatDataBase>> rows =
            [.. shownTeam.ChatDatas.Where(entry => entry is not BattlePassGiftData gift || gift.expired_ts >= now).Select(Row)];
        _chatLoopList.InitLoopList(rows, new Vector2(0, 80), RowSpacing, Vector2.Zero);
        if (rows.Count > 0) _chatLoopList.ToLast();
        UpdateEmptyNotice();
    }

    /// <summary>Updates how long ago the visible messages were sent.</summary>
    void ShowTimes()
    {
        sinceTimes = 0;
        foreach (LoopItemBaseData<ChatDataBase> row in _chatLoopList.ActiveItemDataList)
            if (row.Data is ChatWordsData) row.ItemBase?.InitData(row, _chatLoopList);
    }

    void UpdateEmptyNotice() => Tran_Quiet.IsActive = _chatLoopList.ItemDatas.Count == 0;

    /// <summary>Shows the send button if there is something to send, otherwise the button for requesting lives.</summary>
    void UpdateSendButton(string typed) => (Btn_SendMessage.Node.IsActive, Btn_RequestLife.Node.IsActive) = (typed.Length > 0, typed.Length == 0);

    /// <summary>Sends the message. The text stays in the input field until the server has accepted it.</summary>
    void SendMessage()
    {
        string typed = Ipt_SendMessage.Text, words = PlayerText.Line(typed);
        if (words.Length == 0)
        {
            Ipt_SendMessage.Text = "";
            return;
        }
        // The player can correct the message or write the next one without another click.
        Ipt_SendMessage.TakeFocus();
        if (DirtyWordsManager.instance.IsForbidden(words))
        {
            Permanent_FloatTips.Say("team_name_tips2");
            return;
        }
        Channel.RequestSendChat(words, isSent =>
        {
            if (!isSent) Permanent_FloatTips.Say("team_chat_wait");
            // The player may have started to type the next message.
            else if (IsAlive && Ipt_SendMessage.Text.StartsWith(typed, StringComparison.Ordinal)) Ipt_SendMessage.Text = Ipt_SendMessage.Text[typed.Length..];
        });
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_发送消息按钮, []);
    }

    void OnRequestLifeBtnClick()
    {
        if (Teams.WaitForLives > 0) return;
        Channel.RequestEnergy(static () => MemoryHelper.SetRequestLifeTime(TimeManager.instance.NowTimestamp));
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_请求体力按钮, []);
    }

    void RefreshRequestLifeState()
    {
        shownWait = Teams.WaitForLives;
        (Tran_RequestLifeShow.IsActive, Tran_RequestLifeWait.IsActive) = (shownWait == 0, shownWait > 0);
        long hours = shownWait / 3600, minutes = shownWait % 3600 / 60;
        LocalizeHandler words = GameManager.instance.Localize;
        Txt_RequestLifeWait.Text = (hours > 0 ? $"{hours}{words.GetLocalizeValue("fly_hour")}" : "")
            + (minutes > 0 ? $"{minutes}{words.GetLocalizeValue("fly_min")}" : "");
    }
}

sealed class LoopList_Team_Chat : LoopListBase<ChatDataBase, Sol_TeamChatPar>;
