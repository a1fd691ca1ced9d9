/*
 * Decides, on each frame in the matching state, whether the board has settled and what happens
 * next. handleAfterMatchRunning tries its steps in a fixed order and stops at the first that is
 * still busy or starts something; matching then goes on, often after a delay, and the next pass
 * begins at the top again. Once-per-turn flags keep steps from repeating across these passes until
 * completeCurrentTurn clears them. A pass that gets through every step leads to the end show, game
 * over or the next swap.
 */
namespace MatchThree;

// The end of a turn: everything between the last falling piece and the next swap.
public sealed partial class GameDirector
{
    void handleAfterMatchRunning()
    {
        // Asked before the early returns because a true result is latched: a goal met while pieces
        // are still falling counts even if the board changes later.
        bool goalReached = checkAllMissionComplete();

        // Checked first, so that the others don't scan the whole board while pieces are falling.
        if (!_dropControl.handleComplete()) return;
        for (int i = 0; i < controlerList.Count; i++)
        {
            if (!controlerList[i].handleComplete()) return;
        }

        bool followUp = false;
        // Doesn't short-circuit, so each control gets its call even after one has asked for
        // another pass.
        for (int i = 0; i < controlerList.Count; i++) followUp |= controlerList[i].afterHandleComplete();
        if (followUp || checkHandleElementFunction()) return;

        bool focusMoves = _overSizeChessboardControl?.isWillChangeFocus() == true;
        if ((focusMoves || goalReached) && _bearInHoneyControl.strikeHoneyAutoMatch()) return;
        if (focusMoves)
        {
            // Set the delay first: the host may lengthen it when it receives the new focus point.
            intoDelayToNextState(GameState_Matching, 0.01f, null);
            _overSizeChessboardControl!.checkMoveChessboardFocus();
            return;
        }

        if (checkHandleSkill()) return;
        // A won level needs no more swaps, and a failed shuffle would end the game before the end
        // show.
        if (!goalReached && !checkExistCouldSwaps())
        {
            tryChessBoardShuffle();
            return;
        }

        // Passes during the end show leave here, before the flags are cleared, so once-per-turn
        // steps don't start again between its phases.
        if (sectionForShowTime != 0)
        {
            intoShowTime();
            return;
        }

        completeCurrentTurn();
        if (goalReached)
        {
            intoDelayToNextState(GameState_AllComplete, Cof_Time_DelayIntoAllComplete, intoMissionAllComplete);
            return;
        }

        // Comes before the limit check because missionImpossible rules out extra moves, while a
        // level that has only run out of moves can still be continued.
        if (!_level.checkMissionPossible())
        {
            missionImpossible = true;
            MatchState = GameState_GameOver;
        }
        else if (_level.checkLimitOver())
        {
            MatchState = GameState_GameOver;
        }
        else
        {
            MatchState = GameState_WaitSwap;
            post(new MsgBase(Msg_IntoNextTurn, null));
        }
    }

    /// <summary>Runs the end-of-turn actions of the elements, one kind after the other. Returns true as soon as one has started.</summary>
    bool checkHandleElementFunction()
    {
        if (!Cof_IceBearCollectImmediately && _bearBottomIceControl.checkBearBottomIceCollect()) return true;
        if (!Cof_JellyBombTriggerImmediately && _jellyCakeControl.checkJellyCakeTrigger()) return true;
        if (!Cof_JellyBombTriggerImmediately && _jellyBombControl.checkJellyBombTrigger()) return true;

        if (haveConsumeStepThisTurn)
        {
            if (!hadHandleTransBoard)
            {
                // Set before the check, so the turn's one try is used up even if nothing happens.
                hadHandleTransBoard = true;
                if (_itemControler.checkTransBoard()) return resumeMatchingAfter(Cof_TransBoardWaitTime);
            }

            if (!hadHandleFlyJump)
            {
                hadHandleFlyJump = true;
                if (_itemControler.checkFlyJump()) return resumeMatchingAfter(Cof_FlyJumpWaitTime);
            }
        }

        if (!Cof_EggBroodImmediately && _eggControl.checkEggBrood()) return resumeMatchingAfter(Cof_EggBroodWaitTime);

        bool changed = false;
        if (flagHandleElementFunctionOnce == 0)
        {
            flagHandleElementFunctionOnce = 1;
            changed = haveConsumeStepThisTurn && _matchControler.picesChameleon();
        }

        float wait = changed ? MathF.Max(0, Cof_Time_PiecesChangeColor) : 0;
        // Runs in the same pass as the colour change, so both share the longer delay: with 0.5 s
        // for the change and 0.3 s for this, matching resumes after 0.5 s.
        if (_itemControler.checkFlyBreakDown()) return resumeMatchingAfter(MathF.Max(wait, Cof_Time_FlyBreakDown));
        return changed && resumeMatchingAfter(wait);
    }

    bool resumeMatchingAfter(float wait)
    {
        intoDelayToNextState(GameState_Matching, wait, null);
        return true;
    }

    bool checkHandleSkill()
    {
        if (!hadSkillHandle)
        {
            hadSkillHandle = true;
            // After a strike, skillRestore has to wait for a later pass, when the board has
            // settled again; without one, it is tried right away.
            if (_skillControler.skillHandle(out float needTime))
            {
                if (_level.RemainStep.Value <= 0) needTime += Cof_Time_Skill_DelayWaitGameOver;
                return resumeMatchingAfter(needTime);
            }
        }

        if (!hadSkillRestore)
        {
            hadSkillRestore = true;
            if (_skillControler.skillRestore(out float needTime)) return resumeMatchingAfter(needTime);
        }

        return false;
    }

    bool checkExistCouldSwaps()
    {
        _matchControler.detectPossibleSwaps();
        return _matchControler.isExistCouldSwaps();
    }

    void tryChessBoardShuffle()
    {
        List<Pieces> shuffled = [];
        if (!_matchControler.shuffle(shuffled))
        {
            missionImpossible = true;
            MatchState = GameState_GameOver;
            return;
        }

        intoDelayToNextState(GameState_Matching, Cof_ShuffleWaitTime, null);
        post(new MsgShuffle(shuffled, false));
    }

    void completeCurrentTurn()
    {
        // Both values are read before the resets below, since the message at the end is about the
        // finished turn.
        int bonus = _matchControler.MatchBonus;
        bool skillStruck = _level.SkillStrikedThisRound;

        _matchControler.prepareIntoNextTurn();
        _level.SkillStrikedThisRound = false;
        clearTurnFlags();
        _level.ExistFenceThisRound = _level.checkElementExistInRecord(Ele_Fence);

        if (!skillStruck) post(new MsgEncourageMatchCombo(bonus));
    }

    /// <summary>
    /// A new once-per-turn flag must be cleared here too, or its step won't run again in later
    /// turns.
    /// </summary>
    void clearTurnFlags()
    {
        flagHandleElementFunctionOnce = 0;
        hadSkillRestore = false;
        haveConsumeStepThisTurn = false;
        hadHandleTransBoard = false;
        hadHandleFlyJump = false;
        hadSkillHandle = false;
    }
}
