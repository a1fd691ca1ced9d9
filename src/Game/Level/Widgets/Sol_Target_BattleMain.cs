using MatchThree;

namespace Hedgerow;

/// <summary>A goal of the current level, with the number left or a tick. It reacts to every piece that arrives.</summary>
public sealed class Sol_Target_BattleMain : GoalWidget
{
    const float HitTime = 0.05f;

    /// <summary>Seconds in which a hit takes over from the previous one. Pieces often arrive faster than the animation ends.</summary>
    const float MixTime = 0.05f;

    [Node("")] MotionPlayer _scaleAnimator = null!;
    [Node("Burst")] Particles burst = null!;
    [Node("Img_Icon_Light")] Image Img_Icon_Light = null!;
    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Img_Complete")] Node Img_Complete = null!;
    [Node("Tran_spine_ui_gouhao")] MotionPlayer Tran_spine_ui_gouhao = null!;

    /// <summary>The number still needed. For coins, the number collected.</summary>
    public int Remain { get; private set; }

    public void InitData(MissionTypeEnum missionType, int count)
    {
        LoadIcon(missionType);
        Img_Icon_Light.Sprite = Icon.Sprite;
        _scaleAnimator.Playback.Mix = MixTime;
        ChangeCount(count);
    }

    public void ChangeCount(int count)
    {
        Remain = count;
        bool isDone = count <= 0 && MissionType != Mission_Coin;
        Txt_Count.Node.IsActive = !isDone;
        Txt_Count.SetSimpleStr($"{count}");
        Img_Complete.IsActive = false;
        Tran_spine_ui_gouhao.Node.IsActive = isDone;
        if (!isDone) return;
        Tran_spine_ui_gouhao.Play("in", () =>
        {
            Tran_spine_ui_gouhao.Node.IsActive = false;
            Img_Complete.IsActive = true;
        });
    }

    /// <summary>Shows that a piece has arrived.</summary>
    public void DoTargetHitAni()
    {
        GameManager.instance.Audio.PlayAudio("sfx_level_target_hit");
        Node light = Img_Icon_Light.Node;
        light.IsActive = true;
        // The icon stays lit while pieces arrive faster than it goes out.
        light.World.Tweens.KillAll(light);
        Tween.Delay(light, HitTime, OnTargetHitAniEnd);
        _scaleAnimator.Play("Ani_TargetScale");
        burst.Play(keep: true);
    }

    /// <summary>Shows that the level was lost because this goal is not met.</summary>
    public void Miss() => _scaleAnimator.Play("miss");

    void OnTargetHitAniEnd() => Img_Icon_Light.Node.IsActive = false;
}
