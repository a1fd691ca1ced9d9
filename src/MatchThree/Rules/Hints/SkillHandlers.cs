/*
 * Defines the concrete skills, each of which only sets the number of pieces to change, their
 * effects, the duration of the animation and the message. Charging, choosing pieces and sending
 * the message happen in the base classes, which call effectOf once for each changed piece.
 */
namespace MatchThree;

/// <summary>Makes a horizontal and a vertical line piece.</summary>
public sealed class SkillHandlerCreateHorVerEffect(MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount)
    : SkillHandlerCreateEffect(SkillType_Create_HorVerEffect, level, fixedCollectPiecesType, fixedCollectCount, 2)
{
    protected override float successTime => Cof_Time_Skill_CreateHorVerEffect;
    /// <summary>
    /// The horizontal line comes first, so it is the one made if only a single plain piece is left.
    /// </summary>
    protected override PiecesEffectType effectOf(int index) => index == 0 ? PiecesEffect_Horizontal : PiecesEffect_Vertical;
    /// <summary>
    /// The list is empty if success is false.
    /// </summary>
    protected override MsgBase createMsg(List<Pieces> changed, bool success) => new MsgSkillCreateHorVerEffect(changed) { success = success };
}

/// <summary>Makes a bomb.</summary>
public sealed class SkillHandlerCreateBombEffect(MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount)
    : SkillHandlerCreateEffect(SkillType_Create_BombEffect, level, fixedCollectPiecesType, fixedCollectCount, 1)
{
    protected override float successTime => Cof_Time_Skill_CreateBombEffect;
    /// <summary>
    /// The index can be ignored, since this skill changes one piece at most.
    /// </summary>
    protected override PiecesEffectType effectOf(int index) => PiecesEffect_Bomb;
    protected override MsgBase createMsg(List<Pieces> changed, bool success) => new MsgSkillCreateBombEffect(changed) { success = success };
}

/// <summary>Makes a colour piece.</summary>
public sealed class SkillHandlerCreateColorEffect(MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount)
    : SkillHandlerCreateEffect(SkillType_Create_ColorEffect, level, fixedCollectPiecesType, fixedCollectCount, 1)
{
    /// <summary>
    /// Only used if a piece was changed. A failed skill reports a fixed duration instead.
    /// </summary>
    protected override float successTime => Cof_Time_Skill_CreateColorEffect;
    protected override PiecesEffectType effectOf(int index) => PiecesEffect_Color;
    protected override MsgBase createMsg(List<Pieces> changed, bool success) => new MsgSkillCreateColorEffect(changed) { success = success };
}

/// <summary>Makes a bomb and a line piece.</summary>
public sealed class SkillHandlerCreateBombLineEffect(MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount)
    : SkillHandlerCreateEffect(SkillType_Create_BombLineEffect, level, fixedCollectPiecesType, fixedCollectCount, 2)
{
    protected override float successTime => Cof_Time_Skill_CreateBombLineEffect;

    protected override PiecesEffectType effectOf(int index)
    {
        // The bomb is made first, so it isn't lost if there is only one plain piece.
        if (index == 0) return PiecesEffect_Bomb;
        // The direction is drawn when the second piece is changed, after the draw that selected
        // that piece. If no second piece is found, this draw doesn't happen.
        return MatchDataPool.RandomInt(0, 100) >= 50 ? PiecesEffect_Vertical : PiecesEffect_Horizontal;
    }

    protected override MsgBase createMsg(List<Pieces> changed, bool success) => new MsgSkillCreateBombLineEffect(changed) { success = success };
}

/// <summary>Makes two fish.</summary>
public sealed class SkillHandlerCreateFishEffect(MatchDataPool level, PiecesType fixedCollectPiecesType, int fixedCollectCount)
    : SkillHandlerCreateEffect(SkillType_Create_FishEffect, level, fixedCollectPiecesType, fixedCollectCount, 2)
{
    protected override float successTime => Cof_Time_Skill_CreateFishEffect;
    /// <summary>
    /// Both pieces get the same effect, so their order doesn't matter.
    /// </summary>
    protected override PiecesEffectType effectOf(int index) => PiecesEffect_Fish;
    protected override MsgBase createMsg(List<Pieces> changed, bool success) => new MsgSkillCreateFishEffect(changed) { success = success };
}
