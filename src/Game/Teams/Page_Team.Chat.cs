using System.Numerics;

namespace Hedgerow;

/// <summary>The team's chat, and asking for lives.</summary>
public sealed partial class Page_Team
{
    const float LineHeight = 42, BubbleHeight = 220;

    /// <summary>Seconds after which the times in the chat are looked at again.</summary>
    const float TimeRate = 60;

    /// <summary>Narrow letters in a line of the player's own bubble, and of the others'.</summary>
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

    /// <summary>Whose chat the list shows. After a break of the line it is a new one.</summary>
    MyTeamData? shownTeam;
    long shownWait = -1;
    float sinceTimes;

    static long WaitForLives => MemoryHelper.GetRequestLifeTime() + Teams.RequestEnergyCDTime - TimeManager.instance.NowTimestamp + 1;

    /// <summary>How high an entry stands. Bubbles grow with their letters.</summary>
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
        if (!Teams.IsInTeam || Math.Max(WaitForLives, 0) is var wait && wait == shownWait) return;
        RefreshRequestLifeState();
    }

    static int WidthOf(ChatWordsData words) =>
        PlayerText.Length(PlayerText.KeyOf(words.content) is { } key ? GameManager.instance.Localize.GetLocalizeValue(key) : words.content ?? "");

    static LoopItemBaseData<ChatDataBase> Row(ChatDataBase entry, int index) =>
        new() { Data = entry, Index = index, ItemSize = new Vector2(RowSize.X, HeightOf(entry)) };

    void InitChat()
    {
        _chatLoopList = Tran_ChatScroll.Add<LoopList_Team_Chat>();
        Ipt_SendMessage.TakeAtMost(PlayerText.LongestMessage, ShowWhetherSayable);
        Ipt_SendMessage.Finished = end =>
        {
            if (end == InputEnd.Done) SendMessage();
        };
        Btn_SendMessage.Clicked += SendMessage;
        ShowWhetherSayable(Ipt_SendMessage.Text);
        Btn_RequestLife.Clicked += OnRequestLifeBtnClick;
        this.Hear<ChatDataBase>(DispatcherName.CHAT_DATA_ADDED, entry =>
        {
            if (shownTeam != Teams.MyTeamData) return;
            LoopItemBaseData<ChatDataBase> row = Row(entry, _chatLoopList.ItemDatas.Count);
            _chatLoopList.AddItem(row);
            ShowWhetherQuiet();
            _chatLoopList.ToLast();
            (row.ItemBase as Sol_TeamChatPar)?.PopUp();
        });
        this.Hear<List<ChatDataBase>>(DispatcherName.CHAT_DATA_REMOVED, entries =>
        {
            if (shownTeam != Teams.MyTeamData) return;
            _chatLoopList.RemoveItems([.. entries]);
            ShowWhetherQuiet();
        });
        this.Hear<ChatDataBase>(DispatcherName.CHAT_DATA_UPDATE, entry =>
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
        ShowWhetherQuiet();
    }

    /// <summary>What was said just now is older after a while.</summary>
    void ShowTimes()
    {
        sinceTimes = 0;
        foreach (LoopItemBaseData<ChatDataBase> row in _chatLoopList.ActiveItemDataList)
            if (row.Data is ChatWordsData) row.ItemBase?.InitData(row, _chatLoopList);
    }

    void ShowWhetherQuiet() => Tran_Quiet.IsActive = _chatLoopList.ItemDatas.Count == 0;

    /// <summary>While there is something to send, its button stands in the place of the other.</summary>
    void ShowWhetherSayable(string typed) => (Btn_SendMessage.Node.IsActive, Btn_RequestLife.Node.IsActive) = (typed.Length > 0, typed.Length == 0);

    /// <summary>What was typed stays in its field until the team has it.</summary>
    void SendMessage()
    {
        string typed = Ipt_SendMessage.Text, words = PlayerText.Line(typed);
        if (words.Length == 0)
        {
            Ipt_SendMessage.Text = "";
            return;
        }
        if (DirtyWordsManager.instance.IsForbidden(words))
        {
            Permanent_FloatTips.Say("team_name_tips2");
            return;
        }
        Channel.RequestSendChat(words, isSaid =>
        {
            if (!isSaid) Permanent_FloatTips.Say("team_chat_wait");
            // The player may have begun the next line.
            else if (IsAlive && Ipt_SendMessage.Text.StartsWith(typed, StringComparison.Ordinal)) Ipt_SendMessage.Text = Ipt_SendMessage.Text[typed.Length..];
        });
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_发送消息按钮, []);
    }

    void OnRequestLifeBtnClick()
    {
        if (WaitForLives > 0) return;
        Channel.RequestEnergy(static () => MemoryHelper.SetRequestLifeTime(TimeManager.instance.NowTimestamp));
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_团队_请求体力按钮, []);
    }

    void RefreshRequestLifeState()
    {
        shownWait = Math.Max(WaitForLives, 0);
        (Tran_RequestLifeShow.IsActive, Tran_RequestLifeWait.IsActive) = (shownWait == 0, shownWait > 0);
        long hours = shownWait / 3600, minutes = shownWait % 3600 / 60;
        LocalizeHandler words = GameManager.instance.Localize;
        Txt_RequestLifeWait.Text = (hours > 0 ? $"{hours}{words.GetLocalizeValue("fly_hour")}" : "")
            + (minutes > 0 ? $"{minutes}{words.GetLocalizeValue("fly_min")}" : "");
    }
}

sealed class LoopList_Team_Chat : LoopListBase<ChatDataBase, Sol_TeamChatPar>;
