using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Celebrates that all goals are met, with fireworks, a fanfare and a cheering gardener. Closes by itself or with a tap.</summary>
public sealed class Page_BattleMissionComplete : MyUIBase
{
    const float CharacterTime = 0.25f;

    /// <summary>Seconds in which the gardener jumps out of view and the shade fades out.</summary>
    const float LeaveTime = 0.24f, Below = -1500;

    [Node("SafePanel/Tran_Spine_Gardener_LevelComplete")] Figure Tran_Spine_Gardener_LevelComplete = null!;
    [Node("SafePanel/Tran_spine_words")] MotionPlayer Tran_spine_words = null!;

    Node? fireworks;

    public Page_BattleMissionComplete()
    {
        IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;
        ShadeOutTime = LeaveTime;
        LoadScene = ESceneType.BattleScene;
    }

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        GameManager.instance.Audio.PlayAudio("sfx_LevelComplete_Music");
        GameManager.instance.Audio.PlayAudio("sfx_LevelComplete_Fireworks");
        fireworks = ResourceManager.instance.LoadEffect("fx_ui_shengliyanhua", Node, SortingOrder - 1);
        Delay(CharacterTime, () =>
        {
            if (IsClosing) return;
            Tran_Spine_Gardener_LevelComplete.Node.IsActive = Tran_spine_words.Node.IsActive = true;
            Tran_Spine_Gardener_LevelComplete.Play("in", () => Tran_Spine_Gardener_LevelComplete.Play("cheer"));
            Tran_spine_words.Play("in", () => Tran_spine_words.Play("out"));
        });
        // The rules start the bonus when the board is visible again.
        Delay(Cof_ShowAllCompleteTime - LeaveTime, Leave);
    }

    protected override void HandleOnScreenClick()
    {
        if (!AcceptsPresses) return;
        GameDirector.getInstance().setCurrentStateTime(LeaveTime);
        Leave();
    }

    void Leave()
    {
        if (IsClosing) return;
        Tran_Spine_Gardener_LevelComplete.Node.MoveTo(new Vector2(0, Below), LeaveTime).Ease(Eases.InBack);
        Tran_spine_words.Node.FadeTo(0, LeaveTime);
        fireworks?.FadeTo(0, LeaveTime);
        ReturnBack();
    }
}
