/*
 * Plays the music and the fireworks sound together when the page gets its data, and hands a click
 * on the continue button to the inherited OnCloseBtnClick.
 */
namespace Hedgerow;

/// <summary>Thanks the player for passing all levels.</summary>
public sealed class Page_AllLevelPassed : MyUIBase
{
    [Node("SafePanel/Btn_Continue")] MyButton Btn_Continue = null!;

    public Page_AllLevelPassed() => IsShowShade = IsPlayShadeInAnimation = IsPlayFullScreenAudio = true;

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        GameManager.instance.Audio.PlayAudio("sfx_LevelComplete_Music");
        GameManager.instance.Audio.PlayAudio("sfx_LevelComplete_Fireworks");
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Continue.Clicked += OnCloseBtnClick;
        // Sorts the effect one step below the page's own order.
        ResourceManager.instance.LoadEffect("fx_ui_continue", Btn_Continue.Node, SortingOrder - 1);
    }
}
