namespace Hedgerow;

/// <summary>The page for missing lives: shows when the next one is restored, and offers ways to get some immediately.</summary>
public sealed class Page_EnergyStore : PopupPage
{
    /// <summary>Height of the frame without any offers, and the additional height of each.</summary>
    const float FrameHeight = 684, ItemHeight = 220;

    /// <summary>Seconds until the two halves of the heart have joined.</summary>
    const float RepairTime = 0.42f;

    /// <summary>Seconds in which the frame adapts to another number of offers.</summary>
    const float ResizeTime = 0.2f;

    /// <summary>Vertical position of the frame, without and with the carousel of packs below it.</summary>
    const float YWithoutOffers = 60, YWithOffers = 212;

    int shownLives = -1;

    /// <summary>Whether the offers include the lives in the mailbox.</summary>
    bool hasLivesInMail;

    Tween? resizing;

    [Node("SafePanel/Tran_Gold")] Node Tran_Gold = null!;
    [Node("SafePanel/Tran_GoldInLevel")] Node Tran_GoldInLevel = null!;
    [Node("SafePanel/Tran_Pos")] Node Tran_Pos = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame")] Node Img_Frame = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Txt_Title")] Label Txt_Title = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_Time/Broken")] Figure broken = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_Time/Full")] MotionPlayer full = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_Time/Txt_Energy")] Label Txt_Energy = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_Time/Countdown")] Countdown countdown = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_Time/Txt_Full")] Node Txt_Full = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_EnergyItemList")] Node Tran_EnergyItemList = null!;
    [Node("SafePanel/Tran_Pos/Img_Frame/Tran_Polling_GiftBox")] Sol_Polling Tran_Polling_GiftBox = null!;
    [Node("SafePanel/Tran_Pos/Mascot")] Mascot mascot = null!;

    public Page_EnergyStore() => IsPlayLeftTopCornerInAnimation = IsPlayLeftTopCornerOutAnimation = true;

    public override Node PlayCommonAnimationObj => Tran_Pos;

    public override Node PlayLeftTopCornerAnimationObj => Coins;

    /// <summary>The coin counter. It is in the same place as on the home page or, in a level, on top of the level's title.</summary>
    Node Coins => BattleHelper.IsInBattle ? Tran_GoldInLevel : Tran_Gold;

    static UserDataManager User => UserDataManager.instance;

    static bool HasFilm => AdsSDKManager.instance.IsPreloadRewardAds();

    public override void InitData(object?[]? args)
    {
        Sol_CommonGold.Initialization(Coins)?.InitData();
        RecordManager.instance.RecordAdsBtnShow(EAdsSundrys.激励广告_体力商店_广告获得体力);
        this.Watch(DispatcherName.ENERGE_CHANGE, LoadData);
        this.Subscribe(DispatcherName.GET_EMAIL_CALLBACK, () =>
        {
            // The mail arrives every minute. New buttons would interrupt a press.
            if (HttpWrapper.instance.HasLivesInMail != hasLivesInMail) LoadData();
        });
        this.Subscribe(DispatcherName.DELETE_EMAIL, LoadData);
        this.Subscribe(DispatcherName.INFINITE_ENERGE_START, LoadData);
        this.Subscribe(DispatcherName.INFINITE_ENERGE_END, LoadData);
        Tran_Polling_GiftBox.InitData(new(EPollingPos.EnergyStore_Energy, SortingOrder), hasOffers =>
        {
            Tran_Pos.SetLocalPositionY(hasOffers ? YWithOffers : YWithoutOffers);
            mascot.Node.IsActive = !hasOffers;
        });
    }

    void LoadData()
    {
        LoadEnergyInfo();
        LoadItemList();
    }

    void LoadEnergyInfo()
    {
        int lives = User.GetEnergyCount();
        bool isInfinite = User.IsDuringInfiniteEnergy(), isFull = !isInfinite && User.IsEnergyFull();
        ShowHeart(lives);
        Txt_Title.SetStr(lives == 0 ? "life_none" : "life_title");
        Txt_Full.IsActive = isFull;
        countdown.Node.IsActive = !isFull;
        if (isFull) return;
        countdown.IsShort = !isInfinite;
        countdown.Show(isInfinite ? ItemId.UnlimitedLives : EnergyDataManager.ENERGY_RECOVERY_TIMER);
    }

    /// <summary>Shows a broken heart if there are no lives. The first new life mends it.</summary>
    void ShowHeart(int lives)
    {
        bool mends = shownLives == 0 && lives > 0;
        if (lives != shownLives)
        {
            Txt_Energy.Text = $"{lives}";
            mascot.Mood = lives == 0 ? "sad" : "breathe";
            if (mends)
            {
                GameManager.instance.Audio.PlayAudio("sfx_lives_fly");
                broken.Play("mend", loop: false);
                Delay(RepairTime, ShowFull);
            }
            else if (lives > 0) ShowFull();
        }
        shownLives = lives;

        void ShowFull()
        {
            broken.Node.IsActive = false;
            full.Node.IsActive = true;
            full.Play("in");
            if (mends) mascot.React("cheer");
        }
    }

    /// <summary>Updates the offers. The frame grows with their number.</summary>
    void LoadItemList()
    {
        bool isOpening = Tran_EnergyItemList.Children.Count == 0;
        Tran_EnergyItemList.DestroyChildren();
        hasLivesInMail = HttpWrapper.instance.HasLivesInMail;
        if (hasLivesInMail) AddItem()?.LoadFreeEnergyInfo();
        if (HasFilm) AddItem()?.LoadAdvertisingInfo(PlayFilm);
        if (!User.IsEnergyFull()) AddItem()?.LoadBuyEnergyInfo();
        float height = FrameHeight + ItemHeight * Tran_EnergyItemList.Children.Count;
        resizing?.Kill();
        if (isOpening) Img_Frame.Box!.Height = height;
        else resizing = Tween.Value(Img_Frame, Img_Frame.Box!.Height, height, ResizeTime, now => Img_Frame.Box.Height = now);
    }

    Sol_EnergyStoreItem? AddItem() => Sol_EnergyStoreItem.Initialization(Tran_EnergyItemList);

    void PlayFilm() => AdsSDKManager.instance.PlayRewardAds(EAdsSundrys.激励广告_体力商店_广告获得体力, onClosed: isEarned =>
    {
        MessageDispatcher.SendMessage(DispatcherName.ENERGE_CHANGE);
        if (isEarned) OnCloseBtnClick();
    }, onEarned: () =>
    {
        User.StartCooldown(Sol_EnergyStoreItem.FilmCountdown, ConfigUtil.GetGlobalInt("AdCoolTime"));
        User.ChangeEnergy(1, ERecordSundryType.体力获得_体力商店_体力广告, isBroadcastMessage: false);
    });
}
