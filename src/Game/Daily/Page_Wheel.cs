namespace Hedgerow;

/// <summary>The page of the lucky wheel. Each turn requires a film and grants the award that stops below the arrow.</summary>
public sealed class Page_Wheel : PopupPage
{
    const float SpeedUpTime = 1, StopAfter = 1.05f, FullSpeedLeft = 0.5f;
    const float CheerTime = 0.6f, PrizeSize = 1.25f;

    /// <summary>The sectors by index. Sectors with an unknown award are missing.</summary>
    readonly Dictionary<int, Sol_WheelPiece> _wheelPieces = [];

    /// <summary>The awards of the sectors and their probabilities.</summary>
    SpinConfig? _spinConfig;

    int pins;
    bool isFilmOn;

    [Node("SafePanel/Btn_Close")] MyButton Btn_Close = null!;
    [Node("SafePanel/Btn_Wheel")] MyButton Btn_Wheel = null!;
    [Node("SafePanel/Btn_Get")] MyButton Btn_Get = null!;
    [Node("SafePanel/Tran_Loading")] Node Tran_Loading = null!;
    [Node("SafePanel/Plate")] Node Plate = null!;
    [Node("SafePanel/Plate/Txt_Times")] Label Txt_Times = null!;
    [Node("SafePanel/Hedgehog")] Figure Hedgehog = null!;
    [Node("SafePanel/Tran_Turning/Tran_Wheel")] SpinWheelHandler wheel = null!;
    [Node("SafePanel/Tran_Turning/Tran_LightSpinePar")] MotionPlayer lamps = null!;
    [Node("SafePanel/Tran_Turning/Img_Arrow")] MotionPlayer Img_Arrow = null!;

    static Activity_Wheel? Info => TimedEvents.instance.Running<Activity_Wheel>();

    static WheelData Player => UserDataManager.instance.UserData.WheelData;

    /// <summary>Whether neither a film nor a turn is under way. A film must grant its turn, even if the day ends in the meantime.</summary>
    bool IsIdle => wheel.State == SpinWheelStateType.None && !isFilmOn;

    public override void InitData(object?[]? args)
    {
        MemoryHelper.SetWheelFirstOpen(true);
        LoadAwardInfo();
        LoadBtnState();
    }

    /// <summary>Closes the page, unless a film or a turn is under way.</summary>
    public override void OnCloseBtnClick()
    {
        if (IsIdle) ReturnBack();
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Wheel.Clicked += OnWheelBtnClick;
        Btn_Get.Clicked += () => Permanent_FloatTips.instance.ShowFloatTips(new FloatTipsData
        {
            Content = GameManager.instance.Localize.GetLocalizeValue("rotary_over"), TargetTran = Btn_Get.Node, Dir = EFloatTipsDirType.Up,
        });
        this.Subscribe(DispatcherName.PRELOAD_REWARD_ADS_SUCCESS, LoadBtnState);
        this.Subscribe(DispatcherName.RESET_WHEEL_INFO, OnCloseBtnClick);
        this.OnResume(LoadBtnState);
        RecordManager.instance.RecordAdsBtnShow(EAdsSundrys.激励广告_转盘广告);
    }

    protected override void Update()
    {
        // Let the arrow tick at every pin between two sectors.
        int passed = (int)((wheel.Angle + Sol_WheelPiece.Width / 2) / Sol_WheelPiece.Width);
        if (passed == pins) return;
        pins = passed;
        if (!IsIdle) Img_Arrow.Play("tick");
    }

    void LoadBtnState()
    {
        bool isReady = AdsSDKManager.instance.IsPreloadRewardAds(), canTurn = _wheelPieces.Count > 0 && HttpWrapper.instance.IsCanShowWheel();
        Btn_Wheel.Node.IsActive = isReady && canTurn && IsIdle;
        Tran_Loading.IsActive = !isReady && canTurn && IsIdle;
        // The grey button is also shown while the wheel is turning.
        Btn_Get.Node.IsActive = !canTurn || !IsIdle;
        Btn_Close.Node.IsActive = Plate.IsActive = IsIdle;
        int left = (Info?.day_max_count ?? 0) - Player.TurnCount;
        if (left > 0) Txt_Times.SetStr("rotary_text", left);
        else Txt_Times.SetStr("rotary_over");
    }

    void LoadAwardInfo()
    {
        _spinConfig = HttpWrapper.instance.GetCurrentTurnSpineItems();
        string[] awards = _spinConfig?.award.Split('&') ?? [];
        for (int i = 0; i < awards.Length; i++)
        {
            if (CommonHelper.ConvertAward(awards[i]) is not { } award
                || Sol_WheelPiece.Initialization(wheel.Node) is not { } piece) continue;
            piece.InitData(award, i);
            _wheelPieces[i] = piece;
        }
    }

    void OnWheelBtnClick()
    {
        RecordManager.instance.RecordFuctionBtnClick(ERecordSundryType.按钮点击_转盘_广告按钮, []);
        isFilmOn = AdsSDKManager.instance.IsPreloadRewardAds();
        Sol_WheelPiece? piece = null;
        AdsSDKManager.instance.PlayRewardAds(EAdsSundrys.激励广告_转盘广告, onShowFailed: _ => EndFilm(), onClosed: _ =>
        {
            EndFilm();
            if (piece is not null) DoSpin(piece);
        }, onEarned: () => piece = Draw());

        void EndFilm()
        {
            isFilmOn = false;
            LoadBtnState();
        }
    }

    /// <summary>Picks a random sector by weight and grants its award.</summary>
    Sol_WheelPiece? Draw()
    {
        string[] weights = (_spinConfig?.weight ?? "").Split('&');
        // Sectors with an unknown award are missing.
        (int place, Sol_WheelPiece piece)[] sectors = [.. _wheelPieces.Select(static sector => (sector.Key, sector.Value))];
        int drawn = Util.WeightToRandom([.. sectors.Select(sector => int.TryParse(weights.ElementAtOrDefault(sector.place), out int number) ? number : 0)]);
        if (drawn < 0)
        {
            LogUtil.LogError("The wheel has no awards: it can't spin");
            return null;
        }
        Sol_WheelPiece piece = sectors[drawn].piece;
        UserDataManager.instance.SetWheelTurnCount();
        UserDataManager.instance.ChangePropCount([piece.Award], ERecordSundryType.来源_转盘奖励, isBroadcastMessage: false);
        return piece;
    }

    /// <summary>Turns the wheel until it stops at a sector.</summary>
    void DoSpin(Sol_WheelPiece piece)
    {
        IDisposable blocked = GameManager.instance.Window.Block(this);
        GameManager.instance.Audio.PlayAudio("sfx_wheelmove");
        lamps.Play("run");
        wheel.EndSpinHandler = () =>
        {
            Celebrate(piece);
            Delay(CheerTime, () =>
            {
                blocked.Dispose();
                ReturnBack(1, () => Show(piece.Award));
            });
        };
        wheel.StartSpin(SpeedUpTime);
        LoadBtnState();
        Delay(StopAfter, () => wheel.StopSpin(360 + piece.Node.Rotation, FullSpeedLeft));
    }

    void Celebrate(Sol_WheelPiece piece)
    {
        lamps.Play("breath_1");
        Hedgehog.Play("cheer");
        GameManager.instance.Audio.PlayAudio("sfx_wheel_get_award");
        Node picture = piece.Node.Find("Picture")!;
        picture.ScaleTo(picture.Scale.X * PrizeSize, CheerTime).Ease(Eases.OutElastic);
    }

    static void Show(Award award) =>
        new GeneralAwardData([award]) { HandleOnCloseAction = () => MessageDispatcher.SendMessage(DispatcherName.GET_WHEEL_INFO) }.Show();
}
