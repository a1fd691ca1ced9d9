using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The page of the season pass: a road of levels with their awards, and above it a bar with the player's keys.</summary>
public sealed class Page_BattlePassActivity : MyUIBase
{
    const float HeadHeight = 130, RowHeight = 336, SafeHeight = 556;

    /// <summary>On the first visit, the page scrolls along the road from its end to its start.</summary>
    const float RestTime = 0.5f, ScrollTime = 2, StartTime = 1;

    /// <summary>Time in which the first award rises, in seconds.</summary>
    const float AwardTime = 1.2f;

    /// <summary>The padlocks open from top to bottom once the page has arrived. All times in seconds.</summary>
    const float ArriveTime = 0.4f, UnlockGap = 0.08f, UnlockTime = 0.45f;

    /// <summary>Vertical offset that places the gardener below the element being explained.</summary>
    const float GardenerY = -420;

    /// <summary>Offset of the pointing hand, so that it doesn't cover the numbers in the bar.</summary>
    static readonly Vector2 BelowBar = new(0, -100);

    /// <summary>Time that the bar and then the road take for one level, and the maximum for all levels together, in seconds.
    /// Many levels at once are animated faster.</summary>
    const float FillTime = 0.7f, StepTime = 0.6f, MaxTime = 4;

    /// <summary>Share of <see cref="StepTime"/> that a light takes to fly from the bar to the safe.</summary>
    const float FlightShare = 0.5f;

    LoopList_BattlePass list = null!;

    /// <summary>The number of keys required by the level shown in the bar.</summary>
    int needed;

    /// <summary>The current step of the guide on the first visit: the first award, the keys, or the side of the pass.</summary>
    int guideStep;

    [Node("Img_Back")] Node Img_Back = null!;
    [Node("SafePanel/Tran_Ani/Mask/Scrr_PassItems")] Node Scrr_PassItems = null!;
    [Node("SafePanel/Tran_Ani/Mask/Scrr_PassItems/Tran_Items/Beyond")] Node Beyond = null!;
    [Node("SafePanel/Tran_Ani/Tran_Top/Btn_Info")] MyButton Btn_Info = null!;
    [Node("SafePanel/Tran_Ani/Tran_Top/Btn_Close")] MyButton Btn_Close = null!;
    [Node("SafePanel/Tran_Ani/Tran_Top/Btn_Activate")] MyButton Btn_Activate = null!;
    [Node("SafePanel/Tran_Ani/Tran_Top/Btn_Activated")] MotionPlayer Btn_Activated = null!;
    [Node("SafePanel/Tran_Ani/Tran_Top/Time")] Countdown Time = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider")] MyButton Btn_Slider = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Sld_Progress")] ProgressBar Sld_Progress = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Txt_Progress")] Label Txt_Progress = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Tran_Award")] MotionPlayer Tran_Award = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Tran_Award/Img_AwardLevel")] Node Img_AwardLevel = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Tran_Award/Img_AwardLevel/Txt_AwardLevel")] Label Txt_AwardLevel = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Tran_Award/Img_AwardGold")] Node Img_AwardGold = null!;
    [Node("SafePanel/Tran_Ani/Btn_Slider/Tran_Award/Img_AwardGold/Txt_AwardGold")] Label Txt_AwardGold = null!;

    public Page_BattlePassActivity() => IsCallSystemBack = IsPlayFullScreenAudio = true;

    public static List<UIPrefabPoolEntity> PoolAssets =>
    [
        new(nameof(Page_BattlePassActivity), 1), new(nameof(Sol_Clock_Yellow), 20), new(nameof(Sol_BattlePassItem), 7),
        new(nameof(Sol_Award_BattlePass), 20), new("spine_ui_battlepass_safebox", 1),
    ];

    public override EWindowType WindowType => EWindowType.FullScreen;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    static SeasonRoad Road => Season.Road;

    public override void InitData(object?[]? args)
    {
        if (!Season.IsOn)
        {
            ReturnBack();
            return;
        }
        bool isFirstVisit = !Season.Progress.IsShowedBattlePassGuide, isNewcomer = !UserDataManager.instance.UserData.IsJoinedBattlePassActivity;
        Season.Join();
        list.IsUntouched = isFirstVisit && !isNewcomer;
        Season.Show(this, Time);
        LoadList();
        LoadProgress(Season.Progress.LastCount);
        LoadPass();
        if (isFirstVisit) Run(ScrollAlongRoad(isNewcomer));
        else
        {
            list.ToTargetPos(RowAt(Season.Progress.LastCount));
            Run(ShowNews());
        }
    }

    protected override void OnLoadedUIObj()
    {
        this.Subscribe(DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA, () =>
        {
            // Nothing on the road can be claimed any more after the season has closed.
            if (!Season.IsOn) ReturnBack();
            else if (guideStep == 1 && Season.Progress.ClaimedFreeAward.Count > 0 && Permanent_CustomGuide.instance.Target is not null)
                Run(ShowFirstAward());
        });
        Btn_Close.Clicked += OnCloseBtnClick;
        Btn_Info.Clicked += ShowRules;
        Btn_Slider.Clicked += ShowRules;
        Btn_Activate.Opens(nameof(Page_BattlePassActivityBuy));
        Util.SetCanvasSortingOrder(Img_Back, SortingOrder - 2);
        Util.SetCanvasSortingOrder(Beyond, SortingOrder - 2);
        Sld_Progress.Changed = share => Txt_Progress.SetSimpleStr($"{MathF.Round(share * needed)}/{needed}");
        list = Scrr_PassItems.Add<LoopList_BattlePass>();
    }

    /// <summary>Continues the guide when the player returns from the page that the hand pointed to.</summary>
    protected override void OnRefocus(object?[]? args)
    {
        base.OnRefocus(args);
        if (guideStep == 2) Guide();
    }

    static void ShowRules() => GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityPlayDes));

    /// <summary>Finds the row of the current level for a given number of keys.</summary>
    static int RowAt(int keys) =>
        Road.GetLevelDataByCount(keys).IsSafe ? Road.Free.Count + (Road.HasSafe ? 1 : 0) : Road.Free.FindIndex(level => keys < level.count_total) + 1;

    static LoopItemBaseData<SolBattlePassItemData> Row(float height, SolBattlePassItemData data) => new() { Data = data, ItemSize = new Vector2(1080, height) };

    void LoadList()
    {
        List<LoopItemBaseData<SolBattlePassItemData>> rows =
        [
            Row(HeadHeight, new(ESolBattlePassItemDataType.First)),
            .. Road.Free.Select((_, level) => Row(RowHeight, new(ESolBattlePassItemDataType.Award, level))),
        ];
        if (Road.HasSafe) rows.Add(Row(SafeHeight, new(ESolBattlePassItemDataType.Fimal)));
        list.InitLoopList(rows, new Vector2(1080, RowHeight), 0, Vector2.Zero);
    }

    void LoadProgress(int keys)
    {
        SeasonStep step = Road.GetLevelDataByCount(keys);
        bool isFull = keys >= Road.Most;
        Img_AwardLevel.IsActive = !step.IsSafe;
        Img_AwardGold.IsActive = step.IsSafe && !isFull;
        Txt_AwardLevel.Text = $"{step.Level}";
        Txt_AwardGold.Text = $"{Road.Safe.get_gold}";
        needed = step.Needed;
        Sld_Progress.Value = step.Share;
        if (isFull) Txt_Progress.SetStr("key_finished");
        else Txt_Progress.SetSimpleStr($"{step.Keys}/{step.Needed}");
    }

    void LoadPass()
    {
        bool isActive = Season.IsBattlePassActivate && !Season.IsNeedShowBattlePassUnlockAni;
        Btn_Activate.Node.IsActive = !isActive;
        Btn_Activated.Node.IsActive = isActive;
    }

    /// <summary>Scrolls along the whole road, from the safe to the first award. A press skips the animation.
    /// Then starts the guide for new players, or animates the start of the road for all others.</summary>
    IEnumerator ScrollAlongRoad(bool isNewcomer)
    {
        using IDisposable blocked = GameManager.instance.Window.Block(this);
        bool isHurried = false;
        list.ToLast();
        yield return Wait.Real(RestTime, Hurries);
        list.ToTargetPos(0, isAni: !isHurried, ScrollTime);
        yield return Wait.Real(ScrollTime, Hurries);
        if (isHurried) list.ToTargetPos(0);
        list.IsUntouched = false;
        if (isNewcomer) Run(ContinueGuide());
        else
        {
            RowOf(1)?.Level?.Reach(0, Season.Progress.LastCount, StartTime);
            yield return Wait.Real(StartTime);
            RowOf(2)?.Level?.Select();
            yield return ShowNews();
        }

        bool Hurries() => isHurried |= Node.World.Input.Now.WentDown;
    }

    /// <summary>Lets the player watch the first award before the guide darkens the page again.</summary>
    IEnumerator ShowFirstAward()
    {
        Permanent_CustomGuide.instance.CloseCustomGuide(nameof(Page_BattlePassActivity));
        using (GameManager.instance.Window.Block(this)) yield return Wait.Real(AwardTime);
        Run(ContinueGuide());
    }

    /// <summary>Shows the next step of the guide as soon as the page has the focus, because another page may have opened on top of it.</summary>
    IEnumerator ContinueGuide()
    {
        yield return Wait.Until(() => IsFocusWindow);
        Guide();
    }

    /// <summary>Points at the next available element. The award must be claimed to continue; explanations close with a tap anywhere.</summary>
    void Guide()
    {
        const int steps = 3;
        SeasonLevel? first = RowOf(1)?.Level;
        (Node? target, string tip) = ++guideStep switch
        {
            1 => (first?.FreeGift, "seasonpass_036"),
            2 => (Btn_Slider.Node, "seasonpass_037"),
            steps when !Season.IsBattlePassActivate => (first?.PassSide, "seasonpass_038"),
            _ => (null, ""),
        };
        if (target is not null)
            Permanent_CustomGuide.instance.ShowCustomGuide(new CustomGuideData(nameof(Page_BattlePassActivity), target, tip, GardenerY,
                guideStep == 2 ? BelowBar : default, Elsewhere: guideStep == 1 ? null : Guide));
        else if (guideStep < steps) Guide();
        else Permanent_CustomGuide.instance.CloseCustomGuide(nameof(Page_BattlePassActivity));
    }

    /// <summary>Animates what has changed since the last visit: the locks open, and new keys advance along the road.
    /// A press skips the animation of the keys.</summary>
    IEnumerator ShowNews()
    {
        using IDisposable blocked = GameManager.instance.Window.Block(this);
        if (Season.IsBattlePassActivate && Season.IsNeedShowBattlePassUnlockAni)
        {
            yield return Wait.Real(ArriveTime);
            UserDataManager.instance.SetNeedShowBattlePassUnlockAni(false);
            GameManager.instance.Audio.PlayAudio("sfx_unlocksystem_window_open");
            foreach (Sol_BattlePassItem row in list.GetSortedActiveItemList())
            {
                row.Level?.Unlock(Season.Progress.LastCount);
                row.Safe?.Unlock(Season.Progress.LastCount);
                yield return Wait.Real(UnlockGap);
            }
            yield return Wait.Real(UnlockTime);
            LoadPass();
            Btn_Activated.Play("throb");
        }
        int shown = Season.Progress.LastCount, keys = Season.Progress.CurCount;
        int levels = Road.GetLevelDataByCount(keys).Level - Road.GetLevelDataByCount(shown).Level;
        float pace = Math.Min(1, MaxTime / Math.Max(levels * (FillTime + StepTime), 1));
        while (shown < keys)
        {
            SeasonStep step = Road.GetLevelDataByCount(shown);
            int next = Math.Min(keys, shown + step.Needed - step.Keys);
            bool isWhole = next == shown + step.Needed - step.Keys;
            // There is nothing left to reach.
            if (next <= shown) break;
            float share = (float)(step.Keys + next - shown) / step.Needed;
            Sld_Progress.GlideTo(share, FillTime * pace);
            yield return Wait.Real(FillTime * pace, Hurries);
            int row = RowAt(shown);
            Season.Progress.LastCount = shown = next;
            UserDataManager.instance.SetUserDataDirty();
            if (isWhole) yield return Reach(step, row, shown, StepTime * pace, Hurries);
            LoadProgress(shown);
        }
        UserDataManager.instance.BattlePassActivityCountClaimed();
        ShowWaiting();

        bool Hurries()
        {
            if (Node.World.Input.Now.WentDown) pace = 0;
            return pace == 0;
        }
    }

    /// <summary>Scrolls back to the first unclaimed award if it is out of sight above the player's level.</summary>
    void ShowWaiting()
    {
        if (Season.FirstClaimable is { } level && Road.Free.FindIndex(free => free.level == level) + 1 is var row && row < RowAt(Season.Progress.LastCount) - 1)
            list.ToTargetPos(row + 1, isAni: true, StartTime);
    }

    /// <summary>Animates a full bar: its award flashes, and the road advances to the next level, or the safe receives its coins.</summary>
    IEnumerator Reach(SeasonStep step, int row, int keys, float seconds, Func<bool> isHurried)
    {
        GameManager.instance.Audio.PlayAudio("sfx_doublebuff");
        Tran_Award.Play("throb");
        ResourceManager.instance.LoadEffect("fx_common_feedback_light01", Tran_Award.Node, SortingOrder + 1)?.Destroy(1);
        if (step.IsSafe) FillSafe(keys, seconds);
        else
        {
            RowOf(row)?.Level?.Reach(row - 1, keys, seconds);
            list.ToTargetPos(Math.Min(row + 1, list.ItemDatas.Count - 1), isAni: true, seconds);
        }
        yield return Wait.Real(seconds, isHurried);
        Sol_BattlePassItem? next = RowOf(row + 1);
        next?.Level?.Select();
        next?.Safe?.Reach(keys);
    }

    /// <summary>Lets a light fly from the bar into the safe, which then updates its coins.</summary>
    void FillSafe(int keys, float seconds)
    {
        if (list.GetActiveItemList().Find(item => item.Safe is not null)?.Safe is not { } safe) return;
        float flight = seconds * FlightShare;
        if (ResourceManager.instance.LoadEffect("fx_common_trail01", Node, SortingOrder + 1, Node.ToLocal(Tran_Award.Node.WorldPosition)) is { } light)
        {
            light.Scale = new(2);
            light.MoveTo(Node.ToLocal(safe.Door), flight).Ease(Eases.InQuad);
            light.Destroy(flight);
        }
        Tween.Delay(safe.Node, flight, () => safe.Fill(keys, seconds - flight));
    }

    Sol_BattlePassItem? RowOf(int index) => list.GetActiveItemList().Find(item => item.LoopData?.Index == index);
}
