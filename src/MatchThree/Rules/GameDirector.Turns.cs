namespace MatchThree;

/// <summary>Called once, right after a delay has ended and the next state is entered.</summary>
public delegate void IntoNextStateHandler();

public sealed partial class GameDirector
{
    /// <summary>Time left in the states that last a fixed time. A host may stretch or cut it, for example while it moves a camera.</summary>
    public float stateKeepTime;

    public bool haveConsumeStepThisTurn;

    // The steps of a turn's end that run at most once a turn.
    public bool hadHandleTransBoard;
    public bool hadHandleFlyJump;
    public bool hadSkillHandle;
    public bool hadSkillRestore;
    public int flagHandleElementFunctionOnce;

    /// <summary>0 until the end show, 1 while the special pieces of the board fire, 2 from the spare moves on.</summary>
    public int sectionForShowTime;

    /// <summary>Stays true once the goal is reached, whatever happens to the board afterwards.</summary>
    public bool allMissionHadComplete;

    /// <summary>The level can no longer be won, not even with more moves.</summary>
    public bool missionImpossible;

    public GameState m_MatchState;
    public GameState m_MatchNextState;
    IntoNextStateHandler? _intoNextStateHandler;

    public GameState MatchState
    {
        get => m_MatchState;
        private set
        {
            if (m_MatchState == value) return;
            GameState last = m_MatchState;
            m_MatchState = value;
            post(new MsgGameStateChange(last, value));
            if (value == GameState_Matching) _swapTipsControl.clearDataIntoMatch();
        }
    }

    /// <summary>Enters another state after a while, and then calls the handler.</summary>
    public void intoDelayToNextState(GameState nextState, float delay, IntoNextStateHandler? handler)
    {
        m_MatchNextState = nextState;
        _intoNextStateHandler = handler;
        MatchState = GameState_DelayToNext;
        stateKeepTime = delay;
    }

    public void setCurrentStateTime(float time) => stateKeepTime = time;

    /// <summary>Spends one move of the player.</summary>
    public void consumeStep()
    {
        _level.consumeStep();
        foreach (BaseControl control in controlerList) control.happenConsumeStep();
        haveConsumeStepThisTurn = true;
    }

    /// <summary>A swap or a click has started a match.</summary>
    public void operatePiecesStrikeMatch(bool forceSwap)
    {
        if (!forceSwap) consumeStep();
        if (MatchState == GameState_WaitSwap) MatchState = GameState_Matching;
    }

    /// <summary>Whether the level's goal is reached.</summary>
    public bool checkAllMissionComplete()
    {
        if (allMissionHadComplete) return true;

        if (_level.CoinLevel) allMissionHadComplete = _level.checkLimitOver();
        else if (_level.missionTargetList.Count == 0) allMissionHadComplete = _level.CurrentScore.Value >= _level.OneStarScore.Value;
        else allMissionHadComplete = _level.checkMissionComplete();
        return allMissionHadComplete;
    }

    /// <summary>Whether the player may move, and no swap is under way.</summary>
    public bool isWaitingForSwap() => MatchState == GameState_WaitSwap && _piecesOperateControl.handleComplete();

    /// <summary>One frame of the game. Reports of the frame are posted at its end.</summary>
    public void matchGameLoop(float dt)
    {
        if (MatchState == GameState_None) return;

        frameRunning = true;
        try
        {
            _level.scoreRecordList.Clear();
            _level.missionRecordList.Clear();
            _level.statisticList.Clear();

            _moveLineTipsControl.update(dt);
            if (_level.MissionLimitType == MissionLimit_Time && _level.RemainTime.Value > 0) _level.decreaseRemainTime(dt);
            processState(dt);
            postReports();
        }
        finally
        {
            frameRunning = false;
        }

        if (!exitAfterFrame) return;
        exitAfterFrame = false;
        exitGame();
    }

    void processState(float dt)
    {
        switch (MatchState)
        {
            case GameState_WaitSwap:
                _piecesOperateControl.update(dt);

                // A match that has just begun may still win the level.
                if (isWaitingForSwap() && _level.MissionLimitType == MissionLimit_Time && _level.checkLimitOver()) MatchState = GameState_GameOver;

                break;

            case GameState_Matching:
                for (int i = 0; i < controlerList.Count; i++) controlerList[i].update(dt);
                handleAfterMatchRunning();
                break;

            case GameState_DelayToNext:
                if (stateTimeRunsOn(dt)) break;
                MatchState = m_MatchNextState;
                m_MatchNextState = GameState_None;
                IntoNextStateHandler? handler = _intoNextStateHandler;
                _intoNextStateHandler = null;
                handler?.Invoke();
                break;

            case GameState_AllComplete:
                if (!stateTimeRunsOn(dt)) intoShowTime();
                break;

            case GameState_ClearingStep:
                processClearingStep(dt);
                break;

            case GameState_GameOver:
                processGameOver();
                break;
        }
    }

    bool stateTimeRunsOn(float dt)
    {
        stateKeepTime -= dt;
        if (stateKeepTime > 0) return true;
        stateKeepTime = 0;
        return false;
    }

    /// <summary>Posts what the frame has brought. The lists are the board's own: whoever keeps them has to copy.</summary>
    void postReports()
    {
        if (_level.scoreRecordList.Count > 0)
        {
            post(new MsgScoreUpdate(_level.CurrentScore.Value, _level.scoreRecordList));
            _level.scoreRecordList.Clear();
        }

        if (_level.missionRecordList.Count > 0)
        {
            ObjectCache cache = ObjectCache.INS();
            cache._MsgMissionUpdate.recordList = _level.missionRecordList;
            post(cache._MsgMissionUpdate);
            cache._MsgMissionUpdate.Reset();
            foreach (RecordMission record in _level.missionRecordList) cache.recordMissionDeSpawn(record);
            _level.missionRecordList.Clear();
        }

        if (_level.statisticList.Count > 0)
        {
            post(new MsgStatisticUpdate(_level.statisticList));
            _level.statisticList.Clear();
        }
    }

    static void post(MsgBase msg) => MsgDispatch.getInstance().postMsg(msg.MsgType, msg);
}
