namespace MatchThree;

/// <summary>Called once, right after a delay has ended and the next state is entered.</summary>
public delegate void IntoNextStateHandler();

public sealed partial class GameDirector
{
    /// <summary>Seconds left in the current timed state. A host may lengthen or shorten it, for example while it moves the camera.</summary>
    public float stateKeepTime;

    public bool haveConsumeStepThisTurn;

    // End-of-turn steps that run at most once per turn.
    public bool hadHandleTransBoard;
    public bool hadHandleFlyJump;
    public bool hadSkillHandle;
    public bool hadSkillRestore;
    public int flagHandleElementFunctionOnce;

    /// <summary>The phase of the end show: 0 before it, 1 while the special pieces on the board fire, 2 once the leftover moves are spent.</summary>
    public int sectionForShowTime;

    /// <summary>Whether the goal has been reached. Stays true whatever happens to the board afterwards.</summary>
    public bool allMissionHadComplete;

    /// <summary>Whether the level can no longer be won, even with extra moves.</summary>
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

    /// <summary>Enters another state after a delay in seconds, then calls the handler.</summary>
    public void intoDelayToNextState(GameState nextState, float delay, IntoNextStateHandler? handler)
    {
        m_MatchNextState = nextState;
        _intoNextStateHandler = handler;
        MatchState = GameState_DelayToNext;
        stateKeepTime = delay;
    }

    public void setCurrentStateTime(float time) => stateKeepTime = time;

    /// <summary>Ends the current delay at once, so that the player can move. Has no effect in other states.</summary>
    public void skipDelay()
    {
        if (MatchState == GameState_DelayToNext) enterNextState();
    }

    /// <summary>Spends one of the player's moves.</summary>
    public void consumeStep()
    {
        _level.consumeStep();
        foreach (BaseControl control in controlerList) control.happenConsumeStep();
        haveConsumeStepThisTurn = true;
    }

    /// <summary>Called when a swap or a click has triggered a match. Forced swaps don't cost a move.</summary>
    public void operatePiecesStrikeMatch(bool forceSwap)
    {
        if (!forceSwap) consumeStep();
        if (MatchState == GameState_WaitSwap) MatchState = GameState_Matching;
    }

    /// <summary>Whether the goal of the level has been reached.</summary>
    public bool checkAllMissionComplete()
    {
        if (allMissionHadComplete) return true;

        if (_level.CoinLevel) allMissionHadComplete = _level.checkLimitOver();
        else if (_level.missionTargetList.Count == 0) allMissionHadComplete = _level.CurrentScore.Value >= _level.OneStarScore.Value;
        else allMissionHadComplete = _level.checkMissionComplete();
        return allMissionHadComplete;
    }

    /// <summary>Whether the player can move: the game is waiting for a swap and none is in progress.</summary>
    public bool isWaitingForSwap() => MatchState == GameState_WaitSwap && _piecesOperateControl.handleComplete();

    /// <summary>Runs one frame of the game. Changes to scores, goals and statistics are posted at its end.</summary>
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

    void enterNextState()
    {
        MatchState = m_MatchNextState;
        m_MatchNextState = GameState_None;
        IntoNextStateHandler? handler = _intoNextStateHandler;
        _intoNextStateHandler = null;
        handler?.Invoke();
    }

    void processState(float dt)
    {
        switch (MatchState)
        {
            case GameState_WaitSwap:
                _piecesOperateControl.update(dt);

                // Don't end the game during a swap: its match may still win the level.
                if (isWaitingForSwap() && _level.MissionLimitType == MissionLimit_Time && _level.checkLimitOver()) MatchState = GameState_GameOver;

                break;

            case GameState_Matching:
                for (int i = 0; i < controlerList.Count; i++) controlerList[i].update(dt);
                handleAfterMatchRunning();
                break;

            case GameState_DelayToNext:
                if (!countDownStateTime(dt)) enterNextState();
                break;

            case GameState_AllComplete:
                if (!countDownStateTime(dt)) intoShowTime();
                break;

            case GameState_ClearingStep:
                processClearingStep(dt);
                break;

            case GameState_GameOver:
                processGameOver();
                break;
        }
    }

    bool countDownStateTime(float dt)
    {
        stateKeepTime -= dt;
        if (stateKeepTime > 0) return true;
        stateKeepTime = 0;
        return false;
    }

    /// <summary>Posts the frame's changes to scores, goals and statistics. The lists are reused, so receivers must copy what they keep.</summary>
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
