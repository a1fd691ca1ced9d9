using MatchThree;

namespace Hedgerow;

/// <summary>The helper beside the board has collected enough and makes pieces special: first it shows off on its page, then it throws.</summary>
public abstract class MsgSkillCreateControl : BattleMsgControlBase
{
    /// <summary>What the log says when no piece was found to change.</summary>
    protected abstract string EmptyError { get; }

    protected override void HandleMsg(MsgBase msg)
    {
        BattleManager battle = BattleManager.instance;
        battle.SkillTurnCount++;
        Pieces[] targets = [.. ((MsgSkillCreateEffect)msg).changeToEffectPiecesList];
        if (battle.CurrentBattleUIData.MascotObj is { } mascot) battle.PlayParticles(mascot.WorldPosition, EBattleParticleType.Effect_CharacterSkill_Start);
        MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_PLAY_SKILL, (Action)Throw);

        void Throw()
        {
            // The page may call back when the level has been left.
            if (!battle.Attempt.Exists()) return;
            GameManager.instance.Audio.PlayAudio("sfx_releaseSkill");
            if (targets.Length == 0) LogUtil.LogError(EmptyError);
            foreach (Pieces pieces in targets) battle.PlaySkillEffect(pieces);
        }
    }
}

public sealed class MsgSkillCreateHorVerEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateHorVerEffect;
    protected override string EmptyError => "制造横竖消消除特效触发失败,技能施放点列表为空!";
}

public sealed class MsgSkillCreateBombEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateBombEffect;
    protected override string EmptyError => "制造炸弹消除特效触发失败,技能施放点列表为空!";
}

public sealed class MsgSkillCreateColorEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateColorEffect;
    protected override string EmptyError => "制造全消消除特效触发失败,技能施放点列表为空!";
}

public sealed class MsgSkillCreateBombLineEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateBombLineEffect;
    protected override string EmptyError => "制造炸弹+横竖消消除特效触发失败,技能施放点列表为空!";
}

public sealed class MsgSkillCreateFishEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateFishEffect;
    protected override string EmptyError => "制造飞机消除特效触发失败,技能施放点列表为空!";
}
