/*
 * Created wires the buttons, the score message, the four-tap gesture and the screen-wide press
 * handlers, and registers their removal for when the panel is destroyed. The rows are built only
 * when Open first runs, one for each DeveloperEntry in Normal and Events. After that, values reach
 * the screen through Refresh, which runs on opening, after a row's action and on a timer in
 * Update. The press handlers work independently of this and only switch the board off and on.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>The developer panel, behind a small button that floats above every page. It can put the game into any state.
/// Only created if <see cref="GameConfig.EnableGoldenFinger"/> is set. Four quick taps anywhere hide it or show it again.</summary>
public sealed partial class Permanent_GoldenFinger : SingletonWindow<Permanent_GoldenFinger>
{
    /// <summary>
    /// An interval rather than a frequency: the amount of World.StepTime that must add up between
    /// two refreshes.
    /// </summary>
    const float RefreshRate = 1;

    /// <summary>
    /// Empty until the panel is first opened, which is how Open knows that the tabs still have to
    /// be filled.
    /// </summary>
    readonly List<Sol_GoldenFinger> rows = [];
    float sinceRefresh;

    [Node("Tran_Hide")] Node Tran_Hide = null!;
    [Node("Tran_Hide/Btn_GoldenFinger")] MyButton Btn_GoldenFinger = null!;
    [Node("Tran_Hide/Tran_Configs")] Node Tran_Configs = null!;
    [Node("Tran_Hide/Tran_Configs/Btn_Close")] MyButton Btn_Close = null!;
    [Node("Tran_Hide/Tran_Configs/Btn_ShowNormal")] MyButton Btn_ShowNormal = null!;
    [Node("Tran_Hide/Tran_Configs/Btn_ShowActivity")] MyButton Btn_ShowActivity = null!;
    [Node("Tran_Hide/Tran_Configs/Btn_ShowLog")] MyButton Btn_ShowLog = null!;
    [Node("Tran_Hide/Tran_Configs/Txt_Versions")] Label Txt_Versions = null!;
    [Node("Tran_Hide/Tran_Configs/Tran_Items")] ScrollView Tran_Items = null!;
    [Node("Tran_Hide/Tran_Configs/Tran_Items/Tran_Normal")] Node Tran_Normal = null!;
    [Node("Tran_Hide/Tran_Configs/Tran_Items/Tran_Activity")] Node Tran_Activity = null!;
    [Node("Tran_Hide/Tran_Configs/Tran_Items/Reporter")] Node Reporter = null!;
    [Node("Tran_Machine")] Node Tran_Machine = null!;
    [Node("Tran_MissionCompleteScore")] Node Tran_MissionCompleteScore = null!;
    [Node("Tran_MissionCompleteScore/Txt_MissionCompleteScore")] Label Txt_MissionCompleteScore = null!;

    public override EWindowType WindowType => EWindowType.GoldenFinger;
    public override bool IsCloseWhenChangeScene => false;

    /// <summary>Shows the score at which all goals of a level were met, before the bonus for the remaining moves.</summary>
    public void LoadMissionCompleteScoreInfo(int score) => Txt_MissionCompleteScore.Text = $"{score}";

    protected override void Created()
    {
        base.Created();
        Device.Clock = clock;
        Node.World.TimeScale = MemoryHelper.GetTimeScale();
        Btn_GoldenFinger.Clicked += () => Open(true);
        Btn_Close.Clicked += () => Open(false);
        Btn_ShowNormal.Clicked += () => ShowTab(Tran_Normal);
        Btn_ShowActivity.Clicked += () => ShowTab(Tran_Activity);
        Btn_ShowLog.Clicked += () => ShowTab(Reporter);
        Btn_ShowLog.Node.IsActive = GameConfig.Current.ServerType != EServerType.release;
        Tran_MissionCompleteScore.IsActive = MemoryHelper.GetMissionCompleteScoreInfoState();
        // The label is set even while its node is inactive, so it already holds the latest score
        // when the node is shown.
        this.Subscribe(DispatcherName.MISSION_COMPLETE, () => LoadMissionCompleteScoreInfo(GameDirector.getInstance().getCurrentScore()));
        KeyEventManager.instance.HandleOnQuadraClick += HideOrShow;
        UiEvents input = Node.World.Ui;
        input.ScreenPressed += DisableBoard;
        input.ScreenReleased += EnableBoard;
        // The gesture and input events belong to objects outside the panel, which would otherwise
        // keep calling its handlers after it is gone. Clearing the override keeps a level chosen
        // here from outlasting the panel.
        this.OnDestroyed(() =>
        {
            KeyEventManager.instance?.HandleOnQuadraClick -= HideOrShow;
            input.ScreenPressed -= DisableBoard;
            input.ScreenReleased -= EnableBoard;
            BattleHelper.LevelOverride = null;
        });
    }

    protected override void Update()
    {
        // Time adds up only while the list is visible, because the first condition skips the
        // addition. With steps of 0.4 the sum goes 0.4, 0.8, 1.2, so the third step refreshes and
        // the excess 0.2 is dropped.
        if (!Tran_Configs.IsActiveInTree || (sinceRefresh += World.StepTime) < RefreshRate) return;
        sinceRefresh = 0;
        Refresh();
    }

    /// <summary>
    /// Toggles only the parent node, so a list that was open is open again when the panel returns.
    /// Tran_Machine and Tran_MissionCompleteScore lie outside that node and are unaffected.
    /// </summary>
    void HideOrShow() => Tran_Hide.IsActive = !Tran_Hide.IsActive;

    void Open(bool isOpen)
    {
        Btn_GoldenFinger.Node.IsActive = !isOpen;
        Tran_Configs.IsActive = isOpen;
        if (!isOpen) return;
        if (rows.Count == 0)
        {
            Fill(Tran_Normal, Normal);
            Fill(Tran_Activity, Events);
            ShowTab(Tran_Normal);
        }
        // Later openings reuse the old rows, whose values were not updated while the list was
        // closed.
        Refresh();
    }

    void Fill(Node tab, DeveloperEntry[] entries)
    {
        foreach (DeveloperEntry entry in entries)
        {
            Sol_GoldenFinger row = Sol_GoldenFinger.Initialization(tab, isPermanent: true)!;
            row.LoadData(entry);
            // An action in one row can change what others show, so the whole panel is refreshed,
            // not just that row.
            row.Done = Refresh;
            rows.Add(row);
        }
    }

    void ShowTab(Node tab)
    {
        Tran_Normal.IsActive = tab == Tran_Normal;
        Tran_Activity.IsActive = tab == Tran_Activity;
        Reporter.IsActive = tab == Reporter;
        // The scroll view must follow the active tab, or it would go on scrolling a hidden one.
        Tran_Items.Content = tab;
    }

    /// <summary>Updates all values. The machine's id is shown here and nowhere else, because anyone who has it can sign in with it.</summary>
    void Refresh()
    {
        foreach (Sol_GoldenFinger row in rows) row.Refresh();
        Txt_Versions.Text = $"""
            Version {CommonHelper.GetAppVersion()}, levels {CommonHelper.GetLevelVersion()}, machine {CommonHelper.GetDeviceId()}
            Server {AddressOf(Proto_GetRouterReq.PROTO_ID_ROUTER)}, channel {AddressOf("channel")}
            """;

        // The pattern rejects both null and an empty address.
        static string AddressOf(string service) => HttpWrapper.instance.GetProtoUrl(service) is { Length: > 0 } known ? known : "none";
    }

    /// <summary>Disables the board while the panel is pressed, because the board reacts to presses anywhere on the screen.</summary>
    void DisableBoard(PointerEvent e)
    {
        if (TouchManager.instance is { } board && e.Target is { } target && target.IsBelow(Node)) board.IsEnabled = false;
    }

    void EnableBoard(PointerEvent e)
    {
        // Doesn't check the target, because a finger pressed on the panel may be lifted elsewhere,
        // and the board would then stay disabled.
        if (TouchManager.instance is { } board) board.IsEnabled = true;
    }
}
