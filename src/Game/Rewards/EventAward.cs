namespace Hedgerow;

/// <summary>The award of a step in an event, shown as it is or as the closed box that contains it. Tapping it may show details.</summary>
public abstract class EventAward : AwardObjBase, IWidget
{
    Figure? box;

    [Node("Tran_Ani/Btn_Click")] MyButton Btn_Click = null!;
    [Node("Tran_Ani/Btn_Click")] HitArea hitArea = null!;
    [Node("Tran_Ani/Btn_Click/Tran_Gold")] Node Tran_Gold = null!;
    [Node("Tran_Ani/Btn_Click/Tran_Gold/Txt_Count_Gold")] Label Txt_Count_Gold = null!;
    [Node("Tran_Ani/Btn_Click/Tran_BoxSpine")] Node Tran_BoxSpine = null!;

    protected override Node? Transform_Animation => Part("Tran_Ani");

    /// <summary>Whether the award reacts to taps. Otherwise, taps reach the elements behind it.</summary>
    protected bool CanClick
    {
        set => Btn_Click.IsInteractable = hitArea.CatchesPointer = value;
    }

    /// <summary>Whether coins are shown as a plain number. Among several awards, they look like the others.</summary>
    protected bool IsSingleAward { get; private set; } = true;

    public virtual void OnLoadedUIObj()
    {
        CanClick = false;
        Btn_Click.Clicked += OnClick;
    }

    /// <param name="isSingleAward">Whether this is the only award of the step.</param>
    public void InitData(Award award, bool isSingleAward)
    {
        IsSingleAward = isSingleAward;
        HideAll();
        LoadData(award);
    }

    /// <summary>Shows the award as claimed: if it came in a box, the box is open.</summary>
    public void ClaimedBox()
    {
        if (Tran_BoxSpine.IsActive) Util.PlaySpine(box, "open_breath", loop: true);
    }

    /// <summary>Shows the award of a step, in its box if it has one.</summary>
    protected virtual void Show(AwardBoxBaseData prize)
    {
        HideAll();
        if (prize.award_type.Length > 0) ShowBox(CommonHelper.GetAwardBoxOrGift(prize.award_type));
        else if (CommonHelper.ConvertAwards(prize.award) is [Award award, ..]) InitData(award, isSingleAward: true);
    }

    protected virtual void OnClick() { }

    protected override void LoadNormalAwardInfo()
    {
        bool isGold = Config.Type == ItemType.Gold && IsSingleAward;
        Tran_Gold.IsActive = isGold;
        Show(Transform_NormalAward, !isGold);
        if (isGold) Txt_Count_Gold.SetSimpleStr(AwardText.Count(Award.Count));
        else base.LoadNormalAwardInfo();
    }

    void HideAll()
    {
        foreach (Node? part in (Node?[])[Transform_NormalAward, Transform_Infinit, Transform_InfiniteEnergy, Transform_Head, Tran_Gold, Tran_BoxSpine])
            Show(part, false);
    }

    void ShowBox(AwardBoxSpineData look)
    {
        Tran_BoxSpine.IsActive = true;
        Util.DestroyGameObject(box?.Node);
        box = ResourceManager.instance.LoadGameObject(look.SpineName, Tran_BoxSpine)?.Get<Figure>();
        if (box is null) return;
        box.Node.SiblingIndex = 0;
        box.Skin = look.SkinName;
        Util.PlaySpine(box, "close_breath", loop: true);
    }
}
