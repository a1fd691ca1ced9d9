namespace Hedgerow;

/// <summary>Explains how to make special pieces, and links to the FAQ page if this build has one.</summary>
public sealed class Page_HowTo : PopupPage
{
    const float RoomForMore = 140;

    [Node("SafePanel/Frame")] Node Frame = null!;
    [Node("SafePanel/Frame/Btn_More")] MyButton Btn_More = null!;

    protected override void OnLoadedUIObj()
    {
        Btn_More.Node.IsActive = SDKManager.instance.IsAIHelpEnabled;
        if (Btn_More.Node.IsActive) Frame.Box!.Height += RoomForMore;
        Btn_More.Clicked += SDKManager.instance.CallFAQ;
    }
}
