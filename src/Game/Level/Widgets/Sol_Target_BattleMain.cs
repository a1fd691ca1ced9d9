using MatchThree;

namespace Hedgerow;

/// <summary>A goal of the level in play: how much of it is left, or a tick. It feels every piece that arrives.</summary>
public sealed class Sol_Target_BattleMain : Component, IWidget
{
    [Node("")] MotionPlayer _scaleAnimator = null!;
    [Node("Burst")] Particles burst = null!;
    [Node("Img_Icon")] Image Img_Icon = null!;
    [Node("Img_Icon_Light")] Image Img_Icon_Light = null!;
    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Img_Complete")] Node Img_Complete = null!;
    [Node("Tran_spine_ui_gouhao")] MotionPlayer Tran_spine_ui_gouhao = null!;

    public MissionTypeEnum MissionType { get; private set; }

    /// <summary>How many are still needed.</summary>
    public int Remain { get; private set; }

    /// <summary>Where its pieces fly to.</summary>
    public Node Icon => Img_Icon.Node;

    public void InitData(MissionTypeEnum missionType, int count)
    {
        MissionType = missionType;
        string sprite = BattleHelper.GetTargetSpriteName(missionType, 0) ?? "";
        SpriteLoader.instance.LoadSprite(Img_Icon, sprite);
        SpriteLoader.instance.LoadSprite(Img_Icon_Light, sprite);
        ChangeCount(count);
    }

    public void ChangeCount(int count)
    {
        Remain = count;
        Txt_Count.Node.IsActive = count > 0;
        Txt_Count.SetSimpleStr($"{count}");
        Img_Complete.IsActive = false;
        Tran_spine_ui_gouhao.Node.IsActive = count <= 0;
        if (count > 0) return;
        Tran_spine_ui_gouhao.Play("in", () =>
        {
            Tran_spine_ui_gouhao.Node.IsActive = false;
            Img_Complete.IsActive = true;
        });
    }

    /// <summary>A piece arrives.</summary>
    public void DoTargetHitAni()
    {
        Img_Icon_Light.Node.IsActive = true;
        _scaleAnimator.Play("Ani_TargetScale");
        burst.Play();
    }

    public void OnTargetHitAniEnd() => Img_Icon_Light.Node.IsActive = false;
}
