namespace MatchThree;

/// <summary>The game went on to another state.</summary>
public sealed class MsgGameStateChange(GameState lastState, GameState nowState) : MsgBase(Msg_GameStateChange)
{
    public GameState lastState = lastState;
    public GameState nowState = nowState;
}

/// <summary>A move was used.</summary>
public sealed class MsgStepConsume(int consumeStep, int totalConsumeStep, int remainStep) : MsgBase(Msg_StepConsume)
{
    public int consumeStep = consumeStep;
    public int totalConsumeStep = totalConsumeStep;
    public int remainStep = remainStep;
}

/// <summary>Points of this frame.</summary>
public sealed class MsgScoreUpdate(int currentScore, List<RecordScore> recordList) : MsgBase(Msg_ScoreUpdate)
{
    public int currentScore = currentScore;
    public List<RecordScore> recordList = recordList;
}

/// <summary>Goals moved on in this frame.</summary>
public sealed class MsgMissionUpdate(List<RecordMission>? recordList) : MsgBase(Msg_MissionUpdate)
{
    /// <summary>None when only a target changed.</summary>
    public List<RecordMission>? recordList = recordList;

    public override void Reset() => recordList = null;
}

/// <summary>What this frame adds to the records of the player.</summary>
public sealed class MsgStatisticUpdate(OrderedDictionary<StatisticTypeEnum, int> statisticList) : MsgBase(Msg_StatisticUpdate)
{
    public OrderedDictionary<StatisticTypeEnum, int> statisticList = statisticList;
}

/// <summary>A turn ended; praise it if it was a good one.</summary>
public sealed class MsgEncourageMatchCombo(int maxBonus) : MsgBase(Msg_EncourageMatchCombo)
{
    public int maxBonus = maxBonus;
}

/// <summary>A large board moves on to its next zone.</summary>
public sealed class MsgChessboardFocusChange(int nextColumn, int nextRow) : MsgBase(Msg_ChessboardFocusChange)
{
    public int nextColumn = nextColumn;
    public int nextRow = nextRow;
}

/// <summary>The game ended.</summary>
public sealed class MsgGameOver(
    bool victory,
    int getStar,
    int finalScore,
    int useStep,
    int notGetOneStarScore) : MsgBase(Msg_GameOver)
{
    public bool victory = victory;
    public int getStar = getStar;
    public int finalScore = finalScore;
    public int useStep = useStep;

    /// <summary>The real score of a win that was lifted to one star, else 0.</summary>
    public int notGetOneStarScore = notGetOneStarScore;
}

/// <summary>The skill bar moved.</summary>
public sealed class MsgUpdateSKillProgress(float progress) : MsgBase(Msg_UpdateSkillProgress)
{
    public float progress = progress;
}

/// <summary>The skill turns plain pieces into special ones.</summary>
public abstract class MsgSkillCreateEffect(MsgDispatchType type, List<Pieces> changeToEffectPiecesList) : MsgBase(type)
{
    public List<Pieces> changeToEffectPiecesList = changeToEffectPiecesList;

    /// <summary>At least one piece changed.</summary>
    public bool success = true;
}

public sealed class MsgSkillCreateHorVerEffect(List<Pieces> changeToEffectPiecesList)
    : MsgSkillCreateEffect(Msg_SkillCreateHorVerEffect, changeToEffectPiecesList);

public sealed class MsgSkillCreateBombEffect(List<Pieces> changeToEffectPiecesList)
    : MsgSkillCreateEffect(Msg_SkillCreateBombEffect, changeToEffectPiecesList);

public sealed class MsgSkillCreateColorEffect(List<Pieces> changeToEffectPiecesList)
    : MsgSkillCreateEffect(Msg_SkillCreateColorEffect, changeToEffectPiecesList);

public sealed class MsgSkillCreateBombLineEffect(List<Pieces> changeToEffectPiecesList)
    : MsgSkillCreateEffect(Msg_SkillCreateBombLineEffect, changeToEffectPiecesList);

public sealed class MsgSkillCreateFishEffect(List<Pieces> changeToEffectPiecesList)
    : MsgSkillCreateEffect(Msg_SkillCreateFishEffect, changeToEffectPiecesList);
