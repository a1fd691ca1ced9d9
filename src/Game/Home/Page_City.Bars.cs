using System.Globalization;

namespace Hedgerow;

/// <summary>The top bar of the home page: lives with their countdown, and coins.</summary>
public sealed partial class Page_City
{
    /// <summary>Width of the countdown without and with something beside it.</summary>
    const float WideCountdown = 260, NarrowCountdown = 197;

    /// <summary>Whether the countdown of unlimited lives may change. It is paused while the award is still flying.</summary>
    bool _isCanInfiniteEnergyTimer = true;

    /// <summary>Whether other pages may have changed the lives, or a flight has ended for which the heart has waited.
    /// The heart is updated in the next frame, because the new lives may start to fly here first.</summary>
    internal bool IsHeartOutdated { get; set; }

    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Gold")] MyButton Btn_Gold = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Gold/Tran_GoldAni")] MotionPlayer Tran_GoldAni = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Gold/Tran_GoldAni/Txt_Gold")] Label Txt_Gold = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Gold/Img_AddGold")] Node Img_AddGold = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy")] MyButton Btn_Energy = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_EnergyAni/Txt_EnergeCountdown")] Label Txt_EnergeCountdown = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_EnergyAni/Img_AddEnergy")] Image Img_AddEnergy = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_EnergyAni/Img_EmailEnergy")] Node Img_EmailEnergy = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_Heart")] MotionPlayer Tran_Heart = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_Heart/Txt_Energy")] Label Txt_Energy = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_Heart/Txt_EnergeMax")] Node Txt_EnergeMax = null!;
    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Energy/Tran_Heart/Img_InfiniteEnergy")] Node Img_InfiniteEnergy = null!;

    /// <summary>Shows the player's coins, except for those that are still flying.</summary>
    void LoadGoldInfo()
    {
        string gold = $"{UserDataManager.instance.UserData.Gold - Flights.Sum(flight => flight.Coins)}";
        if (Txt_Gold.Text.Length > 0 && Txt_Gold.Text != gold) Tran_GoldAni.Play("change");
        Txt_Gold.Text = gold;
        Btn_Gold.IsInteractable = Img_AddGold.IsActive = UserDataManager.instance.IsSystemUnlock(nameof(Page_GoldStore));
    }

    void InitGoldPanel()
    {
        Btn_Gold.Clicked += () =>
        {
            if (_isCanClickGoldBtn) UIController.instance.ShowGoldStoreWindow();
        };
        this.Subscribe(DispatcherName.GOLD_CHANGE, LoadGoldInfo);
    }

    void InitEnergyPanel()
    {
        Btn_Energy.Clicked += OnEnergyBtnClick;
        this.Subscribe(DispatcherName.ENERGE_CHANGE, LoadEnergyInfo);
        this.Subscribe(DispatcherName.INFINITE_ENERGE_START, LoadEnergyInfo);
        this.Subscribe(DispatcherName.INFINITE_ENERGE_END, LoadEnergyInfo);
        this.Subscribe<bool>(DispatcherName.INFINITE_ENERGE_PAUSE, mayRun => _isCanInfiniteEnergyTimer = mayRun);
    }

    /// <summary>Shows the number of lives, or how long they stay unlimited. Waits for lives that are still flying.</summary>
    void LoadEnergyInfo()
    {
        if (Flights.Exists(flight => flight.HasLives)) return;
        bool isInfinite = UserDataManager.instance.IsDuringInfiniteEnergy();
        if (!isInfinite || _isCanInfiniteEnergyTimer)
        {
            foreach (Node part in (Node[])[Img_InfiniteEnergy, Txt_Energy.Node, Txt_EnergeMax, Txt_EnergeCountdown.Node, Img_EmailEnergy])
                part.IsActive = false;
        }
        if (isInfinite) ShowInfiniteEnergy();
        else ShowEnergy();
    }

    void ShowInfiniteEnergy()
    {
        if (_isCanInfiniteEnergyTimer) Img_InfiniteEnergy.IsActive = Txt_EnergeCountdown.Node.IsActive = true;
        FollowEnergyTimer(ItemId.UnlimitedLives, WideCountdown, CountdownText.Of, () => _isCanInfiniteEnergyTimer);
        ShowAddEnergy("lobby_button_add_gray");
    }

    void ShowEnergy()
    {
        string lives = UserDataManager.instance.GetEnergyCount().ToString(CultureInfo.InvariantCulture);
        if (Txt_Energy.Text.Length > 0 && Txt_Energy.Text != lives) Tran_Heart.Play("change");
        Txt_Energy.Text = lives;
        Txt_Energy.Node.IsActive = true;
        if (UserDataManager.instance.IsEnergyFull())
        {
            ShowAddEnergy("lobby_button_add_gray");
            Txt_EnergeMax.IsActive = true;
            MessageDispatcher.SendMessage(DispatcherName.ENERGY_FULL);
            return;
        }
        Txt_EnergeCountdown.Node.IsActive = true;
        int overstepEnergy = MemoryHelper.GetOverstepEnergy();
        if (overstepEnergy > 0)
        {
            Img_EmailEnergy.IsActive = true;
            Img_AddEnergy.Node.IsActive = false;
        }
        else ShowAddEnergy("lobby_button_add");
        FollowEnergyTimer(EnergyDataManager.ENERGY_RECOVERY_TIMER, NarrowCountdown, CountdownText.Minutes, () => true);
    }

    void ShowAddEnergy(string sprite)
    {
        SpriteLoader.instance.LoadSprite(Img_AddEnergy, sprite);
        Img_AddEnergy.Node.IsActive = true;
    }

    void FollowEnergyTimer(string timer, float width, Func<long, string> write, Func<bool> isShown)
    {
        Txt_EnergeCountdown.Node.Box!.Width = width;
        this.Follow(timer, left =>
        {
            if (isShown()) Txt_EnergeCountdown.Text = write(left);
        }, whenOver: LoadEnergyInfo);
    }

    /// <summary>Offers lives to players who don't have all of them. Tells all others why they don't need any.</summary>
    void OnEnergyBtnClick()
    {
        if (!_isCanClickEnergyBtn) return;
        if (UserDataManager.instance.IsDuringInfiniteEnergy()) Permanent_FloatTips.SayBelow(Btn_Energy.Node, "level_energy2");
        else if (UserDataManager.instance.IsEnergyFull()) Permanent_FloatTips.SayBelow(Btn_Energy.Node, "life_shop_full");
        else GameManager.instance.Window.ShowWindow(nameof(Page_EnergyStore), [false]);
    }
}
