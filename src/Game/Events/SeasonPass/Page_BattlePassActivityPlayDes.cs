namespace Hedgerow;

/// <summary>Tells how a season works.</summary>
public sealed class Page_BattlePassActivityPlayDes : PopupPage
{
    [Node("SafePanel/Frame/Step_3/Txt_Step")] Label Txt_Pass = null!;
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_BattlePassActivityPlayDes() => IsHandleShadeClick = true;

    /// <summary>Who has the pass need not be told what it would open.</summary>
    public override void InitData(object?[]? args)
    {
        if (TimedEvents.instance.SeasonPass.IsActivated) Txt_Pass.SetStr("season_rule_pass");
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
