namespace MatchThree;

// The end show, from the reached goal to the result: special pieces fire, leftover moves turn into more of them, and stars are awarded.
public sealed partial class GameDirector
{
    void intoMissionAllComplete()
    {
        MatchState = GameState_AllComplete;
        stateKeepTime = Cof_ShowAllCompleteTime;
        post(new MsgBase(Msg_AllComplete, null));
    }

    /// <summary>Starts the next phase of the end show: first the special pieces on the board fire, then the leftover moves are spent.</summary>
    void intoShowTime()
    {
        if (sectionForShowTime == 0)
        {
            if (Cof_MaxColorWhenComplete == 2) enableEveryColor();
            if (!_matchControler.checkNeedIntoShowTime())
            {
                MatchState = GameState_GameOver;
                return;
            }

            _matchControler.IntoFinalMatching = true;
            sectionForShowTime = 1;
            if (_matchControler.startMatchCouldAutoMatchPieces(true))
            {
                MatchState = GameState_Matching;
                return;
            }
        }

        if (sectionForShowTime == 1 && _level.RemainStep.Value > 0)
        {
            sectionForShowTime = 2;
            MatchState = GameState_ClearingStep;
            stateKeepTime = Cof_StepToEffectGapTime;
            return;
        }

        MatchState = GameState_GameOver;
    }

    /// <summary>Lets every colour fall, so that few chains form by chance and the end show can finish. If this is turned off, the drop rules
    /// pick colours that don't match instead.</summary>
    void enableEveryColor()
    {
        _level.colorProbabilityList.Clear();
        foreach (PiecesType type in _level.NormalPiecesTypeOrder)
        {
            if (type != PiecesType_Balloon && !Cof_ExcludePiecesType.Contains((int)type)) _level.normalPiecesTypeEnable[type] = true;
        }
    }

    /// <summary>Posts the result and stops the game. Developer tools may call this with any result.</summary>
    public void endLevel(MsgGameOver result)
    {
        post(result);
        MatchState = GameState_None;
    }

    void processClearingStep(float dt)
    {
        _stepClearControl.update(dt);
        if (_level.RemainStep.Value != 0 && !countDownStateTime(dt))
        {
            _stepClearControl.clearingOneTimesStep();
            if (_level.RemainStep.Value > 0) stateKeepTime = Cof_StepToEffectGapTime;
        }

        if (_level.RemainStep.Value != 0 || !_stepClearControl.handleComplete()) return;
        _matchControler.AutoMatchTimeGap = Cof_Time_StepToEffectOverWait;
        MatchState = GameState_Matching;
    }

    void processGameOver()
    {
        bool victory = checkAllMissionComplete();
        int score = _level.CurrentScore.Value;
        int star = 0;
        int notGetOneStarScore = 0;
        if (victory)
        {
            star = score >= _level.ThreeStarScore.Value ? 3 : score >= _level.TwoStarScore.Value ? 2 : 1;
            if (star == 1 && score < _level.OneStarScore.Value)
            {
                notGetOneStarScore = score;
                _level.CurrentScore.SetValue(_level.OneStarScore.Value);
            }
        }

        endLevel(new MsgGameOver(victory, star, _level.CurrentScore.Value, _level.MoveStep.Value, notGetOneStarScore));
    }
}
