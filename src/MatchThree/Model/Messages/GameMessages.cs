namespace MatchThree;

/// <summary>Sent when the game enters another state.</summary>
public sealed class MsgGameStateChange(GameState lastState, GameState nowState) : MsgBase(Msg_GameStateChange)
{
    public GameState lastState = lastState;
    public GameState nowState = nowState;
}

/// <summary>Sent when a move is used.</summary>
public sealed class MsgStepConsume(int consumeStep, int totalConsumeStep, int remainStep) : MsgBase(Msg_StepConsume)
{
    public int consumeStep = consumeStep;
    public int totalConsumeStep = totalConsumeStep;
    public int remainStep = remainStep;
}

/// <summary>The points scored in a frame.</summary>
public sealed class MsgScoreUpdate(int currentScore, List<RecordScore> recordList) : MsgBase(Msg_ScoreUpdate)
{
    public int currentScore = currentScore;
    public List<RecordScore> recordList = recordList;
}

/// <summary>The progress that goals have made in a frame.</summary>
public sealed class MsgMissionUpdate(List<RecordMission>? recordList) : MsgBase(Msg_MissionUpdate)
{
    /// <summary>Null if only a target has changed.</summary>
    public List<RecordMission>? recordList = recordList;

    public override void Reset() => recordList = null;
}

/// <summary>The changes to the player's statistics in a frame.</summary>
public sealed class MsgStatisticUpdate(OrderedDictionary<StatisticTypeEnum, int> statisticList) : MsgBase(Msg_StatisticUpdate)
{
    public OrderedDictionary<StatisticTypeEnum, int> statisticList = statisticList;
}

/// <summary>Sent at the end of a turn, so that the host can praise a good one.</summary>
public sealed class MsgEncourageMatchCombo(int maxBonus) : MsgBase(Msg_EncourageMatchCombo)
{
    public int maxBonus = maxBonus;
}

/// <summary>Sent when play on a large board moves to the next zone.</summary>
public sealed class MsgChessboardFocusChange(int nextColumn, int nextRow) : MsgBase(Msg_ChessboardFocusChange)
{
    public int nextColumn = nextColumn;
    public int nextRow = nextRow;
}

/// <summary>Sent when the game ends.</summary>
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

    /// <summary>The actual score of a win that was raised to one star, otherwise 0.</summary>
    public int notGetOneStarScore = notGetOneStarScore;
}

/// <summary>Sent when the progress of the skill changes.</summary>
public sealed class MsgUpdateSKillProgress(float progress) : MsgBase(Msg_UpdateSkillProgress)
{
    public float progress = progress;
}

/// <summary>Sent when the skill turns plain pieces into special ones.</summary>
public abstract class MsgSkillCreateEffect(MsgDispatchType type, List<Pieces> changeToEffectPiecesList) : MsgBase(type)
{
    public List<Pieces> changeToEffectPiecesList = changeToEffectPiecesList;

    /// <summary>Whether at least one piece has changed.</summary>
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
