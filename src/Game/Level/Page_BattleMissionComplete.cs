using MatchThree;

namespace Hedgerow;

/// <summary>All goals are met: fireworks, a fanfare, and somebody who is glad about it. It ends by itself or with a tap.</summary>
public sealed class Page_BattleMissionComplete : MyUIBase
{
    const float CharacterTime = 0.6f;

    [Node("SafePanel/Tran_Spine_Gardener_LevelComplete")] Figure Tran_Spine_Gardener_LevelComplete = null!;
    [Node("SafePanel/Tran_spine_words")] MotionPlayer Tran_spine_words = null!;

    public Page_BattleMissionComplete() => IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        GameManager.instance.Audio.PlayAudio("sfx_LevelComplete_Music");
        GameManager.instance.Audio.PlayAudio("sfx_LevelComplete_Fireworks");
        ResourceManager.instance.LoadEffect("fx_ui_shengliyanhua", Node, SortingOrder - 1);
        Delay(CharacterTime, () =>
        {
            Tran_Spine_Gardener_LevelComplete.Node.IsActive = Tran_spine_words.Node.IsActive = true;
            Tran_Spine_Gardener_LevelComplete.Play("in", () => Tran_Spine_Gardener_LevelComplete.Play("cheer"));
            Tran_spine_words.Play("in", () => Tran_spine_words.Play("out"));
        });
        // The rules begin the bonus when the board can be seen again.
        Delay(Cof_ShowAllCompleteTime, () => ReturnBack());
    }

    protected override void HandleOnScreenClick()
    {
        if (!TakesPresses) return;
        GameDirector.getInstance().setCurrentStateTime(0);
        ReturnBack();
    }
}
