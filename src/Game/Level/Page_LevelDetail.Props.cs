namespace Hedgerow;

/// <summary>The props that the player can take into the level.</summary>
public sealed partial class Page_LevelDetail
{
    /// <summary>Height of the props on the page.</summary>
    const float PropsHeight = 300;

    /// <summary>Seconds that the description of a new prop is shown.</summary>
    const float DescriptionTime = 3.7f;

    const float FadeTime = 0.1f;

    readonly List<Sol_Prop_LevelDetail> _levelProps = [];

    /// <summary>The prop that becomes available with this level. The player and other pages have to wait until it is unlocked.</summary>
    Sol_Prop_LevelDetail? newProp;

    /// <summary>The prop whose description covers the goals.</summary>
    Sol_Prop_LevelDetail? describedProp;

    /// <summary>The timed prop whose tooltip is open.</summary>
    Sol_Prop_LevelDetail? _clickProp;

    [Node("Btn_Mask")] MyButton Btn_Mask = null!;
    [Node("SafePanel/Tran_Ani/Tran_PropDes")] Node Tran_PropDes = null!;
    [Node("SafePanel/Tran_Ani/Tran_PropDes/Txt_PropDes")] Label Txt_PropDes = null!;
    [Node("SafePanel/Tran_Ani/Tran_PropDes/Img_PropIcon")] Image Img_PropIcon = null!;
    [Node("SafePanel/Tran_Ani/Props")] Node panel = null!;
    [Node("SafePanel/Tran_Ani/Props/Tran_Props")] Node Tran_Props = null!;
    [Node("SafePanel/Tran_Ani/Tran_InfinitePropTips")] Node Tran_InfinitePropTips = null!;
    [Node("SafePanel/Tran_Ani/Tran_InfinitePropTips/Img_Direction")] Node Img_Direction = null!;

    /// <summary>IDs of the selected props and of the active timed ones.</summary>
    IEnumerable<string> Chosen => _levelProps.Where(prop => prop.Selected || (prop.IsPropUnlock && prop.IsTimed)).Select(prop => prop.PropId);

    public override bool AcceptsPresses => newProp is null && base.AcceptsPresses;

    public override bool IsBlockOpenWindow => newProp is not null;

    protected override Node? DoGetGameObject(string type, string name) =>
        type == "Prop" ? _levelProps.Find(prop => prop.PropId == name || prop.PropId == ItemId.Timed(name))?.Node : null;

    void ListenToProps()
    {
        (Btn_Mask.Sound, Btn_Mask.ClickAnimationType) = ("", EClickAnimationType.None);
        Btn_Mask.Clicked += () => Tran_InfinitePropTips.IsActive = false;
        this.Subscribe<string>(DispatcherName.INFINITE_PROP_TIME_END, OnReceivePropInfiniteEnd);
        // A second click on the price would start the level without the prop.
        this.Subscribe(DispatcherName.BUY_PROP_COMPLETE, () => Btn_StartGame.IsCostly = true);
    }

    /// <summary>Creates the props.</summary>
    void LoadPropInfo()
    {
        foreach (string id in CommonHelper.PreLevelProps)
        {
            if (Sol_Prop_LevelDetail.Initialization(Tran_Props) is not { } prop) continue;
            prop.HandleClick = OnPropClick;
            _levelProps.Add(prop);
            Fill(prop, id);
            if (prop.IsNewIn(_levelDetailData.LevelId)) newProp = prop;
            if (_levelDetailData.InitSelectedProps?.Contains(prop.PropId) == true) prop.ManuallyClick();
        }
        // Locked props stay hidden until the first one is available.
        if (newProp is not null || _levelProps.Exists(prop => prop.IsPropUnlock)) return;
        panel.IsActive = false;
        Tran_Ani.Box!.Height -= PropsHeight;
    }

    /// <summary>Updates the props, because the player may have got some on another page.</summary>
    protected override void OnRefocus(object?[]? args) => UpdateProps();

    /// <summary>Unlocks a new prop and shows its description. If the player left during a prop's tutorial, it starts again.</summary>
    protected override void OnAllComeInAnimationComplete()
    {
        if (newProp is not { } prop)
        {
            DoPropGuideCheck();
            return;
        }
        prop.PlayUnlock().OnDone(() =>
        {
            newProp = null;
            if (!DoPropGuideCheck()) Describe(prop);
        });
    }

    /// <summary>Starts the tutorial in which the player gets a prop to try, if the level has one. Returns whether it has started.</summary>
    bool DoPropGuideCheck()
    {
        int level = _levelDetailData.LevelId;
        // The player may already have started the level.
        if (GameManager.instance.Scene.IsLoadingScene || !Permanent_Guide.IsTriggerGuideByLevelId(level, Permanent_Guide.BeforeLevel)) return false;
        Permanent_Guide.instance.StartGuide(level, Permanent_Guide.BeforeLevel);
        UpdateProps();
        return true;
    }

    void Describe(Sol_Prop_LevelDetail prop)
    {
        ShowDescription(prop);
        Delay(DescriptionTime, () => ShowDescription(_levelProps.Find(each => each.Selected)));
    }

    void OnPropClick(Sol_Prop_LevelDetail prop)
    {
        if (!prop.IsPropUnlock) return;
        // The gardener has just explained the prop.
        bool isExplained = Permanent_Guide.instance.IsGuiding;
        if (Permanent_Guide.instance is { CurrentGuideType: EGuideType.LevelDetailProp } guide)
        {
            guide.ContinueGuide();
            // The second click of a double click would deselect the prop.
            Delay(UiEvents.DoubleClickTime, GameManager.instance.Window.Block(this).Dispose);
        }
        if (prop.IsTimed)
        {
            ToggleTips(prop);
            return;
        }
        Tran_InfinitePropTips.IsActive = false;
        if (prop.Count > 0) ShowDescription(prop.Selected && !isExplained ? prop : null);
        else GameManager.instance.Window.ShowWindow(nameof(Page_PropStore), [prop.PropId]);
    }

    /// <summary>Covers the goals with the description of the selected prop, or shows them again.</summary>
    void ShowDescription(Sol_Prop_LevelDetail? prop)
    {
        if (prop == describedProp) return;
        describedProp = prop;
        Tran_PropDes.FadeTo(prop is null ? 0 : 1, FadeTime);
        if (prop is null) return;
        Txt_PropDes.SetStr(prop.Config.Desc);
        SpriteLoader.instance.LoadSprite(Img_PropIcon, prop.Config.Icon);
        foreach (Node part in Tran_PropDes.Children)
        {
            part.Alpha = 0;
            part.FadeTo(1, FadeTime);
        }
    }

    void ToggleTips(Sol_Prop_LevelDetail prop)
    {
        Tran_InfinitePropTips.IsActive = prop != _clickProp || !Tran_InfinitePropTips.IsActive;
        _clickProp = prop;
        Img_Direction.SetPositionX(prop.Node.WorldPosition.X);
    }

    void OnReceivePropInfiniteEnd(string timed)
    {
        string normal = CommonHelper.GetInfiniteProp2NormalProp(timed);
        if (_levelProps.Find(prop => prop.PropId == timed) is not { } ended) return;
        Fill(ended, normal);
        if (ended == _clickProp) Tran_InfinitePropTips.IsActive = false;
    }

    void UpdateProps()
    {
        foreach ((Sol_Prop_LevelDetail prop, string id) in _levelProps.Zip(CommonHelper.PreLevelProps)) Fill(prop, id);
    }

    /// <summary>Fills a widget with a prop, or with its timed variant while that is active.</summary>
    void Fill(Sol_Prop_LevelDetail prop, string id)
    {
        string timed = CommonHelper.GetNormalProp2InfiniteProp(id), shown = User.IsInfinitePorpActive(timed) ? timed : id;
        prop.InitData(shown, User.GetItemCount(shown), IsHard);
    }
}
