namespace Hedgerow;

/// <summary>Explains how a season works.</summary>
public sealed class Page_BattlePassActivityPlayDes : PopupPage
{
    [Node("SafePanel/Frame/Step_3/Txt_Step")] Label Txt_Pass = null!;
    [Node("SafePanel/Frame/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_BattlePassActivityPlayDes() => IsHandleShadeClick = true;

    /// <summary>Replaces the text about what the pass would unlock if the player already has it.</summary>
    public override void InitData(object?[]? args)
    {
        if (TimedEvents.instance.SeasonPass.IsBattlePassActivate) Txt_Pass.SetStr("season_rule_pass");
    }

    protected override void OnLoadedUIObj() => Btn_Continue.Clicked += OnCloseBtnClick;
}
