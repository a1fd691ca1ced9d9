namespace Hedgerow;

/// <summary>Asks for a gift code. Stays open until a code is accepted, so that the player can correct typos.</summary>
public sealed class Page_InputCDK : PopupPage
{
    [Node("SafePanel/Frame/Ipt_CDKey")] TextInput Ipt_CDKey = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    public override void InitData(object?[]? args) => Ipt_CDKey.TakeFocus();

    protected override void OnLoadedUIObj()
    {
        Btn_Ok.Clicked += OnOkBtnClick;
        Ipt_CDKey.Finished += end =>
        {
            if (end == InputEnd.Done) OnOkBtnClick();
        };
    }

    void OnOkBtnClick()
    {
        if (Ipt_CDKey.Text.Length == 0) Permanent_Tips.instance.Show("cdk_003", Ipt_CDKey.TakeFocus, isRequired: true);
        else HttpWrapper.instance.RequestExchangeCDKey(Ipt_CDKey.Text, () => ReturnBack(), Ipt_CDKey.TakeFocus);
    }
}
