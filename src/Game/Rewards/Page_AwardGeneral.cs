using System.Numerics;

namespace Hedgerow;

/// <summary>Presents awards that the player has just received. They appear in place or fly in from where they were won, and a tap sends them home.</summary>
public sealed class Page_AwardGeneral : AwardPage
{
    const string AppearSound = "sfx_peice_appear";

    /// <summary>Delay between two awards, and time that each takes to grow, in seconds.</summary>
    const float Gap = 0.03f, GrowTime = 0.25f;

    /// <summary>Delay of the flash behind a single award, in seconds.</summary>
    const float FlashTime = 0.15f;

    const float FlyInTime = 0.6f, FlyInGrowTime = 0.5f, FlyInHeight = 500, FlyInSteepness = 0.25f;

    /// <summary>Scale of the shine behind a single award, behind one of a few, and behind one of many.</summary>
    const float SingleShine = 1.9f, Shine = 1.3f, SmallShine = 1;

    const int Few = 6;

    /// <summary>Delay in seconds between the player's tap and the start of the flight.</summary>
    const float SetOutTime = 0.1f;

    GeneralAwardData _data = new();
    Node? backLight;

    [Node("Backdrop/Tran_Light")] Node Tran_Light = null!;
    [Node("SafePanel/Txt_Title")] Label Txt_Title = null!;
    [Node("SafePanel/Tran_Award")] Node Tran_Award = null!;
    [Node("SafePanel/Tran_Effect")] Node Tran_Effect = null!;

    /// <summary>Presents awards without sending them to the home page. Opens no page if there are none.
    /// <see cref="GeneralAwardData.Show"/> offers more options.</summary>
    public static void Show(List<Award> awards, Action? onClosed = null)
    {
        if (awards.Count == 0) onClosed?.Invoke();
        else new GeneralAwardData(awards) { IsFlyInPageCity = false, HandleOnCloseAction = onClosed }.Show();
    }

    bool FliesIn => _data.ShowType == EGeneralAwardShowType.FlyIn;

    public override void InitData(object?[]? args)
    {
        if (args is [GeneralAwardData data, ..]) _data = data;
        else LogUtil.LogError($"{nameof(Page_AwardGeneral)} needs a {nameof(GeneralAwardData)}: nothing is shown");
        CreateAwards();
        if (_data.AwardObjList.Count == 0)
        {
            LogUtil.LogError("There is no award to show: closing the page");
            _data.HandleOnAwardFlyInComplete?.Invoke();
            Continue();
            return;
        }
        ShowTexts();
        if (FliesIn) FlyIn(_data.AwardObjList[0]);
        else if (_data.AwardObjList is [AwardObjBase single]) Pop(single);
        else Swell();
    }

    public override void OnCloseBtnClick() => ReturnBack(1, _data.HandleOnCloseAction);

    /// <summary>Returns the sort key of an item: rare items come first, then double bonuses, then props, with timed ones before the others.</summary>
    static (int Rank, int Type) OrderOf(ConfigItem item) =>
        (item.Type == ItemType.DoubleBonus ? 2 : item.Type > ItemType.InLevel ? 3 : item.IsInfiniteProp == 1 ? 1 : 0, item.Type);

    GeneralAwardPageLayoutData LayoutFor(int awards)
    {
        IReadOnlyList<GeneralAwardPageLayoutData> layouts = _data.PageLayoutDatas;
        return layouts[Math.Min(awards, layouts.Count) - 1];
    }

    void CreateAwards()
    {
        AwardConfig[] awards = [.. CommonHelper.AwardToAwardConfig(_data.Awards).OrderByDescending(award => OrderOf(award.Config))];
        if (awards.Length == 0) return;
        float scale = LayoutFor(awards.Length).AwardScale;
        _data.AwardObjList = [.. awards.Select(award => _data.CreateAwardObj(award.Award, Tran_Award, scale, awards.Length)).OfType<AwardObjBase>()];
        foreach (AwardObjBase widget in _data.AwardObjList) Util.SetCanvasSortingOrder(widget.Node, SortingOrder - 20);
    }

    void ShowTexts()
    {
        GeneralAwardPageLayoutData layout = LayoutFor(_data.AwardObjList.Count);
        Tran_Spine_Congratulations.Node.Position = Txt_Title.Node.Position = layout.TitlePos;
        Txt_SpecialTitle.Node.Position = layout.SpecialTitlePos;
        Txt_Des.Node.Position = layout.DesPos;
        Tran_Continue.Position = layout.ContinuePos;
        ShowWords(Txt_Title, _data.Title);
        ShowWords(Txt_SpecialTitle, _data.SpecialTitle);
        ShowWords(Txt_Des, _data.Des);
        if (!FliesIn && _data.Title.Length + _data.SpecialTitle.Length == 0) Tran_Spine_Congratulations.Show();
        // Awards for which there is no position stay in the centre.
        for (int i = 0; i < layout.AwardPos.Count && i < _data.AwardObjList.Count; i++)
            if (!FliesIn || i > 0) _data.AwardObjList[i].Node.Position = layout.AwardPos[i];
    }

    /// <summary>Lets a single award jump to the centre in a high arc.</summary>
    void FlyIn(AwardObjBase award)
    {
        Node node = award.Node;
        Tran_Light.Position = Vector2.Zero;
        Ease curve = SelfAnimationCurve.Of(node);
        node.ScaleTo(_data.FlyInEndScale, FlyInGrowTime).Ease(Eases.InQuad);
        node.JumpTo(Vector2.Zero, FlyInHeight + node.Position.Y * FlyInSteepness, FlyInTime).Ease(curve).OnDone(() =>
        {
            GameManager.instance.Audio.PlayAudio(AppearSound);
            LightUp(award);
            ResourceManager.instance.LoadEffect("fx_common_award_light_In", Tran_Effect, SortingOrder - 21);
            if (award.GetAnimationTransform() is { } landing) Util.PlayAnimation(landing, "Sol_Award_Ani");
            Tran_Spine_Congratulations.Show();
            Entered();
        });
    }

    /// <summary>Pops up a single award in front of a large light.</summary>
    void Pop(AwardObjBase award)
    {
        GameManager.instance.Audio.PlayAudio(AppearSound);
        LightUp(award);
        Delay(FlashTime, () => ResourceManager.instance.LoadEffect("fx_common_award_light_In", Tran_Effect, SortingOrder - 21, award.Node.Position));
        award.PopUp();
        Delay(0.47f, Entered);
    }

    /// <summary>Lets several awards grow one after another.</summary>
    void Swell()
    {
        GameManager.instance.Audio.PlayAudio("sfx_ClaimAward_Appear");
        float shine = _data.AwardObjList.Count <= Few ? Shine : SmallShine;
        for (int i = 0; i < _data.AwardObjList.Count; i++)
        {
            AwardObjBase award = _data.AwardObjList[i];
            Delay(i * Gap, () =>
            {
                award.CreateEffect(AwardObjBase.DefaultEffect, SortingOrder - 21, 0);
                award.SetEffectScaleAnimation(Vector2.Zero, new Vector2(shine), GrowTime);
                award.GetAnimationTransform()?.ScaleTo(1, GrowTime).Ease(Eases.OutBack);
            });
        }
        Delay(_data.AwardObjList.Count * Gap + GrowTime, Entered);
    }

    void LightUp(AwardObjBase award)
    {
        backLight = ResourceManager.instance.LoadEffect("fx_common_award_light", Tran_Effect, SortingOrder - 22, award.Node.Position);
        if (backLight is not null)
        {
            backLight.Scale = Vector2.Zero;
            backLight.ScaleTo(1, 0.2f);
        }
        award.CreateEffect(AwardObjBase.DefaultEffect, SortingOrder - 21, SingleShine);
    }

    void Entered()
    {
        Invite("level_taptoc", Continue);
        _data.HandleOnAwardFlyInComplete?.Invoke();
    }

    void Continue()
    {
        if (_data.IsFlyInPageCity)
        {
            _data.HandleOnAwardStarFly?.Invoke();
            if (_data.IsBlockInteract) BlockInteract(true);
            Delay(SetOutTime, () => _data.FlyHome());
        }
        else foreach (AwardObjBase award in _data.AwardObjList) award.Node.ScaleTo(0, LeaveTime);
        Clear();
        Txt_Title.Node.ScaleTo(0, LeaveTime);
        if (backLight.Exists()) backLight.ScaleTo(0, LeaveTime);
        Delay(LeaveTime, OnCloseBtnClick);
    }
}
