/*
 * Handles the messages of the mascot's skill. HandleMsg counts the use, collects the targets and
 * hands Throw to the level page as a callback, so the stars start only when the page invokes it.
 * The sealed classes differ only in the message type they answer to.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>The mascot's skill, which makes pieces special. First its animation plays on the level page, then it throws a star at each piece.</summary>
public abstract class MsgSkillCreateControl : BattleMsgControlBase
{
    protected override void HandleMsg(MsgBase msg)
    {
        BattleManager battle = BattleManager.instance;
        battle.SkillTurnCount++;
        // The list is copied because Throw runs later and must not depend on what happens to the
        // message's list in between.
        Pieces[] targets = [.. ((MsgSkillCreateEffect)msg).changeToEffectPiecesList];
        if (battle.CurrentBattleUIData.MascotObj is { } mascot) battle.PlayParticles(mascot.WorldPosition, EBattleParticleType.Effect_CharacterSkill_Start);
        MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_PLAY_SKILL, (Action)Throw);

        void Throw()
        {
            // The page may call back after the player has left the level.
            if (!battle.Attempt.Exists()) return;
            GameManager.instance.Audio.PlayAudio("sfx_releaseSkill");
            // With no targets, the error is logged and the loop does nothing; the skill has still
            // been counted and its sound played.
            if (targets.Length == 0) LogUtil.LogError($"{MsgType} contains no piece to make special");
            foreach (Pieces pieces in targets) battle.PlaySkillEffect(pieces);
        }
    }
}

public sealed class MsgSkillCreateHorVerEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateHorVerEffect;
}

public sealed class MsgSkillCreateBombEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateBombEffect;
}

public sealed class MsgSkillCreateColorEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateColorEffect;
}

public sealed class MsgSkillCreateBombLineEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateBombLineEffect;
}

public sealed class MsgSkillCreateFishEffectControl : MsgSkillCreateControl
{
    public override MsgDispatchType MsgType => Msg_SkillCreateFishEffect;
}
