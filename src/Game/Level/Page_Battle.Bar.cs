using MatchThree;

namespace Hedgerow;

/// <summary>The props below the board. The player selects one, then its target on the board; a second click deselects it.</summary>
public sealed partial class Page_Battle
{
    /// <summary>With at most this many moves left and this much missing, a hammer may win the level.</summary>
    const int NearTheEnd = 3;

    /// <summary>Seconds that the description of a new prop is shown.</summary>
    const float DescriptionTime = 3.5f;

    /// <summary>Seconds that input is blocked after a purchase, to ignore presses that were meant for the shop.</summary>
    const float HastyTime = 0.4f;

    static readonly string[] _levelPropIdList = [ItemId.Hammer, ItemId.Rockets, ItemId.Rakes, ItemId.Bomb];

    readonly List<Sol_Prop_BattleMain> _levelProps = [];
    Sol_Prop_BattleMain? _currentClickProp, newProp;
    bool _hasShownPropNotice, _isPlayingPropNotice;

    [Node("SafePanel/Bottom/Tran_Props")] Node Tran_Props = null!;
    [Node("SafePanel/Bottom/Tran_PropDes")] Node Tran_PropDes = null!;
    [Node("SafePanel/Bottom/Tran_PropDes/Txt_PropName")] Label Txt_PropName = null!;
    [Node("SafePanel/Bottom/Tran_PropDes/Txt_PropDes")] Label Txt_PropDes = null!;

    static BattlePropUseControl Props => BattlePropUseControl.instance;

    protected override Node? DoGetGameObject(string type, string name) =>
        type == "Prop" ? _levelProps.Find(prop => prop.PropId == name || prop.PropId == ItemId.Timed(name))?.Node : null;

    void ListenToBar()
    {
        foreach (string _ in _levelPropIdList)
        {
            if (Sol_Prop_BattleMain.Initialization(Tran_Props) is not { } prop) continue;
            prop.HandleClick = OnPropClick;
            _levelProps.Add(prop);
        }
        this.Subscribe<MsgGameStateChange>(DispatcherName.BATTLE_STATE_CHANGE, change => SetPropClickState(change.nowState == GameState_WaitSwap));
        this.Subscribe<object?[]>(DispatcherName.RESET_PROP_STATE, use => ReleaseClickProp(success: (bool)use[1]!));
        this.Subscribe<string>(DispatcherName.INFINITE_PROP_TIME_END, OnReceivePropInfiniteEnd);
        this.Subscribe<string>(DispatcherName.ITEM_COUNT_CHANGED, OnItemCountChangedMsg);
        this.Subscribe<ConfigPropStore>(DispatcherName.BUY_PROP_COMPLETE, OnBuyPropCallback);
        this.Subscribe(DispatcherName.BATTLE_MISSION_UPDATE, DoPropUseNoticeCheck);
        this.Subscribe(DispatcherName.BATTLE_GAME_OVER, () =>
        {
            ReleaseClickProp(success: false);
            ResetPropNoticeInfo();
        });
    }

    /// <summary>Fills the bar. While a timed prop is active, it replaces its counted variant.</summary>
    void LoadPropInfo()
    {
        ReleaseClickProp(success: false);
        _hasShownPropNotice = false;
        ResetPropNoticeInfo();
        foreach ((Sol_Prop_BattleMain prop, string id) in _levelProps.Zip(_levelPropIdList))
        {
            string timed = CommonHelper.GetNormalProp2InfiniteProp(id);
            Fill(prop, UserDataManager.instance.IsInfinitePorpActive(timed) ? timed : id);
            if (prop.IsNewIn(_battleData.LevelId)) newProp = prop;
        }
    }

    /// <summary>Unlocks a new prop and shows its description.</summary>
    void UnlockNewProp()
    {
        if (newProp is null) return;
        newProp.PlayUnlock();
        ShowDescription(newProp);
        newProp = null;
        Tween.Delay(Battle.Attempt, DescriptionTime, () =>
        {
            if (_currentClickProp is null) Tran_PropDes.IsActive = false;
        });
    }

    void OnPropClick(Sol_Prop_BattleMain prop)
    {
        // While the tutorial waits for a target, the prop can't be deselected.
        if (!Director.isWaitingForSwap() || Permanent_Guide.instance.CurrentGuideConfig is { AwardProp: "" }) return;
        if (Props.IsUsingProp) CancelProp();
        else if (prop.IsPropUnlock && !prop.IsTimed && prop.Count <= 0) GameManager.instance.Window.ShowWindow(nameof(Page_PropStore), [prop.PropId]);
        else if (prop.IsPropUnlock) Choose(prop);
    }

    void Choose(Sol_Prop_BattleMain prop)
    {
        ResetPropNoticeInfo();
        RecordManager.instance.RecordSundry(ERecordSundryType.杂项统计_战斗_选中道具, []);
        _currentClickProp = prop;
        if (!Props.ClickUseProp(prop.PropId, prop.Node, showMask: true) || prop.PropId == ItemId.Shuffle) return;
        // The gardener has just explained a new prop.
        if (!Permanent_Guide.instance.IsGuiding) ShowDescription(prop);
        Util.SetCanvasSortingOrder(Tran_PropDes, Battle.ClippingNodeSortingOrder + 1);
        prop.SelectProp(true, Battle.ClippingNodeSortingOrder);
    }

    void ShowDescription(Sol_Prop_BattleMain prop)
    {
        Txt_PropName.SetStr(prop.Config.Name);
        Txt_PropDes.SetStr(prop.Config.Desc);
        Tran_PropDes.IsActive = true;
    }

    void CancelProp()
    {
        Props.ResetPropUseState();
        ReleaseClickProp(success: false);
    }

    /// <summary>Deselects the current prop. A timed one works once per level, then its counted variant replaces it.</summary>
    void ReleaseClickProp(bool success)
    {
        if (_currentClickProp is not { } prop) return;
        _currentClickProp = null;
        Tran_PropDes.IsActive = false;
        prop.SelectProp(false, 0);
        if (success && prop.IsTimed) ReplaceInfiniteProp2Normal(prop.PropId);
        if (success && !Director.isWaitingForSwap()) SetPropClickState(false);
    }

    Sol_Prop_BattleMain? ReplaceInfiniteProp2Normal(string timed)
    {
        if (_levelProps.Find(prop => prop.PropId == timed) is not { } ended) return null;
        Fill(ended, CommonHelper.GetInfiniteProp2NormalProp(timed));
        return ended;
    }

    /// <summary>Handles the end of a timed prop. If it was selected, its counted variant replaces it, if the player has one.</summary>
    void OnReceivePropInfiniteEnd(string timed)
    {
        if (ReplaceInfiniteProp2Normal(timed) is not { } ended || ended != _currentClickProp) return;
        if (ended.Count > 0) Props.ChangeUsingPropID(ended.PropId);
        else CancelProp();
    }

    void OnItemCountChangedMsg(string id)
    {
        if (_levelProps.Find(prop => prop.PropId == id) is not { } changed) return;
        Fill(changed, id);
        DoPropUseNoticeCheck();
    }

    /// <summary>Selects a prop that was just bought. Another hasty press on its price must not choose a target.</summary>
    void OnBuyPropCallback(ConfigPropStore bought)
    {
        Permanent_Shade.instance.ReleaseFor(nameof(Page_Battle));
        if (_levelProps.Find(prop => prop.PropId == bought.PropID) is not { } wanted) return;
        OnPropClick(wanted);
        Battle.EnableTouchAndClick(false);
        Tween.Delay(Battle.Attempt, HastyTime, Battle.RestoreInput);
    }

    void SetPropClickState(bool isOn)
    {
        foreach (Sol_Prop_BattleMain prop in _levelProps) prop.EnableClick(isOn);
    }

    /// <summary>Highlights the hammer once per level, when it is needed most.</summary>
    void DoPropUseNoticeCheck()
    {
        if (Battle.IsMissionComplete || _isPlayingPropNotice || _hasShownPropNotice
            || Battle.GoldRebornCount > 0 || Director.getRemainStep() > NearTheEnd) return;
        if (_levelProps.Find(prop => prop.PropId == ItemId.Hammer) is not { IsPropUnlock: true, Count: > 0 } hammer
            || _remainTargets.Sum(goal => goal.Remain) is < 1 or > NearTheEnd) return;
        _hasShownPropNotice = _isPlayingPropNotice = true;
        hammer.ShowClickNotice(true);
    }

    void ResetPropNoticeInfo()
    {
        if (!_isPlayingPropNotice) return;
        _isPlayingPropNotice = false;
        foreach (Sol_Prop_BattleMain prop in _levelProps) prop.ShowClickNotice(false);
    }

    static void Fill(Sol_Prop_BattleMain prop, string id) => prop.InitData(id, UserDataManager.instance.GetItemCount(id));
}
