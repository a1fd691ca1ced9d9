namespace Hedgerow;

/// <summary>The award of a collection stage. On the home page, tapping a double bonus shows what it doubles.</summary>
public sealed class Sol_Award_Collection : EventAward
{
    bool isInCity;

    [Node("Tran_Up")] Node Tran_Up = null!;
    [Node("Tran_Down")] Node Tran_Down = null!;

    /// <summary>The stage that the award belongs to.</summary>
    public ActivityCollectionAwardConfigData? Prize { get; private set; }

    public bool IsDoubleBonus => Prize is { award_type.Length: 0 } && Config is { Type: ItemType.DoubleBonus };

    /// <summary>Marks the award as shown on the home page.</summary>
    public void SetInCity() => isInCity = true;

    public void UpdateData(ActivityCollectionAwardConfigData prize)
    {
        Prize = prize;
        Show(prize);
        CanClick = isInCity && IsDoubleBonus;
    }

    protected override void LoadNormalAwardInfo()
    {
        if (!IsSingleAward && Text_Count is { } count)
            (count.Color, count.OutlineColor) = (TextColorHelper.GetColorByHtml("FFF5D5"), TextColorHelper.GetColorByHtml("5B2016"));
        base.LoadNormalAwardInfo();
    }

    protected override void OnClick()
    {
        EAwardPreviewPos side = PermanentAwardData.SideOf(Node);
        Permanent_AwardPreview.instance.Show(new PermanentAwardData
        {
            NotAwardDataList = CommonHelper.GetDoubleBuffTipsItem(2),
            Type = EAwardPreviewType.CollecteActivity,
            Text = "collectactivity_002",
            Dir = side,
            WorldPos = (side == EAwardPreviewPos.Up ? Tran_Up : Tran_Down).WorldPosition,
            Width = 700,
            Dis = -45,
        });
    }
}

/// <summary>The award of a season pass level. Timed items are shown with a clock.</summary>
public sealed class Sol_Award_BattlePass : EventAward
{
    /// <summary>Award type of the pass itself, which isn't shown as an award.</summary>
    const string PassPrize = "battlepass";

    const float ClockScale = 0.65f;

    Sol_Clock_Yellow clock = null!;

    [Node("Tran_Ani/Btn_Click/Tran_Clock")] Node Tran_Clock = null!;

    public override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        clock = Sol_Clock_Yellow.Initialization(Tran_Clock)!;
        clock.Node.Scale = new(ClockScale);
    }

    public void UpdateData(ActivityBattlePassAwardConfigData prize)
    {
        Tran_Clock.IsActive = false;
        Show(prize.award_type == PassPrize ? new AwardBoxBaseData() : prize);
    }

    protected override void LoadInfiniteInfo()
    {
        ShowClock();
        base.LoadInfiniteInfo();
    }

    protected override void LoadInfiniteEnergyInfo()
    {
        ShowClock();
        base.LoadInfiniteEnergyInfo();
    }

    void ShowClock()
    {
        Tran_Clock.IsActive = true;
        clock.SetLoopState();
    }
}

/// <summary>An award in the chain of the endless treasure. Tapping a box shows what it contains.</summary>
public sealed class Sol_Award_EndlessTreasure : EventAward
{
    AwardBoxBaseData _data = new();

    [Node("Tran_Ani/Btn_Click/Tran_BoxSpine/Btn_Info")] MyButton Btn_Info = null!;

    public override void OnLoadedUIObj()
    {
        base.OnLoadedUIObj();
        Btn_Info.Clicked += OnClick;
    }

    public void InitData(AwardBoxBaseData prize)
    {
        _data = prize;
        Show(prize);
        CanClick = prize.award_type.Length > 0;
    }

    protected override void OnClick() => Permanent_AwardPreview.instance.Show(new PermanentAwardData
    {
        AwardStr = _data.award, Dir = EAwardPreviewPos.Up, WorldPos = Btn_Info.Node.WorldPosition,
    });
}
