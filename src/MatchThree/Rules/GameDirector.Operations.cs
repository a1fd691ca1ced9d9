namespace MatchThree;

/// <summary>What the host can do with the running game besides running frames: swaps, props, boosters, extra moves and queries.</summary>
public sealed partial class GameDirector
{
    // The skill that the host added last.
    public SkillTypeEnum skillID;
    public PiecesType skillCollectPiecesType;
    public int skillCollectPiecesCount;

    // Swaps and clicks.

    public bool isCurrrentSwapPiecesEnable() => _piecesOperateControl.isCurrrentSwapPiecesEnable();

    public bool isExistSwapEnablePieces(int column, int row) =>
        !_level.isGlobalSwapLocked() && !checkAllMissionComplete() && _level.isPiecesCouldSwap(piecesAtColumnRow(column, row));

    public bool trySwapPieces(int fromColumn, int fromRow, int toColumn, int toRow) =>
        _piecesOperateControl.trySwapPieces(fromColumn, fromRow, toColumn, toRow, false);

    public bool tryClickEffectPiecesMatch(int column, int row) => _piecesOperateControl.tryClickEffectPiecesMatch(column, row);

    public bool isPiecesCouldDoubleClickMatch(int column, int row) => _matchControler.isPiecesCouldDoubleClickMatch(piecesAtColumnRow(column, row));

    // Props. They only work while the board is at rest: a piece that is being swapped can't be hit, so the prop would be wasted. Props that
    // strike after a delay block swaps until then.

    public bool checkUseHammerEnable(int column, int row) => _matchControler.checkHammerEnableAtColumnRow(column, row);

    public bool checkUseCrossMatchEnable(int column, int row) => _matchControler.checkCrossMatchEnableAtColumnRow(column, row);

    public bool checkBombPropEnableAtColumnRow(int column, int row) => _matchControler.checkBombPropEnableAtColumnRow(column, row);

    public void useHammerItem(int column, int row)
    {
        if (!isWaitingForSwap() || !checkUseHammerEnable(column, row)) return;
        startProp(Cof_UsePropSingleMatchWaitTime);
        _matchControler.useHammerMatchAtColumnRow(column, row);
    }

    public void useCrossMatchItem(int column, int row)
    {
        if (!isWaitingForSwap() || !checkUseCrossMatchEnable(column, row)) return;
        startProp(Cof_UsePropCrossMatchWaitTime);
        _matchControler.useCrossMatchAtColumnRow(column, row);
    }

    public void useBombPropAtColumnRow(int column, int row)
    {
        if (!isWaitingForSwap() || !checkBombPropEnableAtColumnRow(column, row)) return;
        startProp(Cof_UsePropBombMatchWaitTime);
        _matchControler.useBombPropAtColumnRow(column, row);
    }

    /// <summary>Hits a few useful cells. Returns those cells, or null if the game isn't waiting for a swap.</summary>
    public List<CoordinateInt>? useRandomMatchProp()
    {
        if (!isWaitingForSwap()) return null;
        postBoardWillChange();
        MatchState = GameState_Matching;
        return _matchControler.useRandomMatchProp();
    }

    public void useShuffleItem()
    {
        if (!isWaitingForSwap()) return;
        postBoardWillChange();
        List<Pieces> shuffled = [];
        if (!_matchControler.shuffle(shuffled)) return;
        intoDelayToNextState(GameState_Matching, Cof_UseItemShuffleWaitTime, null);
        post(new MsgShuffle(shuffled, true));
    }

    /// <summary>Swaps two neighbouring pieces without spending a move. They stay swapped even if nothing matches.</summary>
    public void useForceSwapItem(int fromColumn, int fromRow, int toColumn, int toRow)
    {
        if (isWaitingForSwap()) _piecesOperateControl.trySwapPieces(fromColumn, fromRow, toColumn, toRow, true);
    }

    /// <summary>Makes every fish piece launch one more fish for the rest of the level.</summary>
    public void useDoubleFishProp() => _level.DoubleAmountFish = true;

    public void increaseStep(int step) => _level.RemainStep.SetValue(_level.RemainStep.Value + step);

    public void increasePosNeverBeFishTarget(List<CoordinateInt> posList) =>
        _matchControler.getFishControl().increasePosNeverBeFishTarget(posList);

    // Boosters that turn plain pieces into special ones.

    public int getCouldChangeToEffectPiecesCount() =>
        isWaitingForSwap() ? _matchControler.getCouldAddPiecesCount() : 0;

    public bool randomChangeToEffectPieces(List<(PiecesEffectType effectType, int count)> effectList, List<CoordinateInt>? disablePosList) =>
        isWaitingForSwap() && showNewEffectPieces(_matchControler.randomAddPiecesEffect(effectList, disablePosList));

    public bool fixedPosChangeToEffectPieces(List<(PiecesEffectType effectType, int count)> effectList, List<CoordinateInt> posList) =>
        isWaitingForSwap() && showNewEffectPieces(_matchControler.fixedPosAddPiecesEffect(effectList, posList));

    // The end of a level.

    /// <summary>Whether extra moves could still win the level. Always false if the level has a time limit.</summary>
    public bool checkHaveRebornCondition() => !missionImpossible && _level.MissionLimitType != MissionLimit_Time;

    public void increaseStepToContinue(int step)
    {
        if (!checkHaveRebornCondition()) return;
        increaseStep(step);
        // On a second call, the game is already running and pieces may be moving.
        if (MatchState == GameState_None) MatchState = GameState_WaitSwap;
    }

    public void setStepFixedChangeToFly() => _stepClearControl.FixedChangeWithFish = true;

    public void setStepChangeFirstPiecesType(PiecesType piecesType) => _stepClearControl.FirstSelectPiecesType = piecesType;

    // Before a level starts.

    public void loadElementTypeWithData(string dataString, Dictionary<MyElement, int> elementTypeList) =>
        _levelDataLoader.loadElementTypeWithData(dataString, elementTypeList);

    public OrderedDictionary<MissionTypeEnum, int> loadMissionWithData(string dataString)
    {
        OrderedDictionary<MissionTypeEnum, int> missionList = [];
        _levelDataLoader.loadMissionWithData(dataString, missionList);
        return missionList;
    }

    /// <summary>Gives the player a skill that charges by collecting pieces of one colour. Types without a handler are only recorded.</summary>
    public void increaseSkill(SkillTypeEnum skillType, PiecesType collectPiecesType, int collectPiecesCount, params string[] parameters)
    {
        switch (skillType)
        {
            case SkillType_Create_HorVerEffect:
                _skillControler.increaseSkillHandlerCreateHorVerEffect(collectPiecesType, collectPiecesCount);
                break;
            case SkillType_Create_BombEffect:
                _skillControler.increaseSkillHandlerCreateBombEffect(collectPiecesType, collectPiecesCount);
                break;
            case SkillType_Create_ColorEffect:
                _skillControler.increaseSkillHandlerCreateColorEffect(collectPiecesType, collectPiecesCount);
                break;
            case SkillType_Create_BombLineEffect:
                _skillControler.increaseSkillHandlerCreateBombLineEffect(collectPiecesType, collectPiecesCount);
                break;
            case SkillType_Create_FishEffect:
                _skillControler.increaseSkillHandlerCreateFishEffect(collectPiecesType, collectPiecesCount);
                break;
        }

        skillID = skillType;
        skillCollectPiecesType = collectPiecesType;
        skillCollectPiecesCount = collectPiecesCount;
        if (_level.skillStartCollectedPieces > 0) _skillControler.setCollectProgress(_level.skillStartCollectedPieces);
    }

    public void resetStarScore(int oneStarScore, int twoStarScore, int threeStarScore)
    {
        _level.OneStarScore.SetValue(oneStarScore);
        _level.TwoStarScore.SetValue(twoStarScore);
        _level.ThreeStarScore.SetValue(threeStarScore);
    }

    // Queries.

    public int getRemainStep() => _level.RemainStep.Value;
    public int getCurrentScore() => _level.CurrentScore.Value;
    public int getOneStarScore() => _level.OneStarScore.Value;
    public int getTwoStarScore() => _level.TwoStarScore.Value;
    public int getThreeStarScore() => _level.ThreeStarScore.Value;
    public OrderedDictionary<MissionTypeEnum, int> getMissionTarget() => _level.missionTargetList;
    public OrderedDictionary<MissionTypeEnum, int> getMissionProgress() => _level.missionProgressList;
    public int getSkillPiecesCollectedCount() => _skillControler.getPiecesCollectCount();

    public Pieces? getPiecesWithID(ulong objectID) => _level.getPiecesWithID(objectID);
    public bool isValidColumnRow(int column, int row) => _level.isValidColumnRow(column, row);
    public bool tilesExistAtColumnRow(int column, int row) => isValidColumnRow(column, row) && _level._tiles[column, row] != null;
    public Pieces? piecesAtColumnRow(int column, int row) => _level.getPiecesWithPos(column, row);
    public bool isUnderCurtain(int column, int row) => _level.isUnderCurtain(column, row);
    public MatchItem? itemsAtColumnRow(int column, int row) => isValidColumnRow(column, row) ? _level._items[column, row] : null;
    public MatchVec2 pointForColumnRow(int column, int row) => _level.pointForColumnRow(column, row);
    public ItemBase? getFixedElement(MyElement element, int column, int row) => _level._items[column, row].getFixedTypeItem(element);

    public bool isExistFixedElement(MyElement element, int column, int row, int minLevel) =>
        getFixedElement(element, column, row) is { } item && item.ItemLevel >= minLevel;

    /// <summary>The direction in which pieces leave this cell; (0, 0) for a hole.</summary>
    public CoordinateInt getMoveDiretionAtTile(int column, int row) => _level.getMoveDirection(column, row);

    public ItemBase? getClickRespondItemAtColumnRow(int column, int row) =>
        isValidColumnRow(column, row) && _level.isMatchValidAtColumnRow(column, row)
            ? _level._items[column, row].getClickRespondItemAtColumnRow(column, row)
            : null;

    /// <summary>Finds the resting pieces that will follow a moving one, nearest first.</summary>
    public void findFollowers(Pieces moving, List<Pieces> followers) => _dropControl.findFollowers(moving, followers);

    /// <summary>Finds the piece ahead of a moving one, if any, and the last free cell before it.</summary>
    public Pieces? findLeader(Pieces moving, out CoordinateInt end) => _dropControl.findLeader(moving, out end);

    public List<CoordinateInt> getOverSizeChessboardFocusData() => _level.focusPointWithOverSizeChessboard;

    // Hints.

    public bool isMoveWithMultiDirection() => _moveLineTipsControl.getNeedMoveLineTips();
    public void startMoveLineTips() => _moveLineTipsControl.startMoveLineTips();

    /// <summary>Posts a hint if the game is waiting for a swap. The search tries out swaps on the board, so the board must be at rest.</summary>
    public void getSwapMatchInfoMsg()
    {
        if (isWaitingForSwap()) _swapTipsControl.handleMatchChainTips();
    }

    // Controls.

    public MatchControl getMatchControl() => _matchControler;
    public ItemFenceControl getItemFenceControl() => _itemFenceControler;
    public ScoreControl getScoreControl() => _scoreControler;
    public MissionControl getMissionControl() => _missionControl;
    public TaskControl getTaskControl() => _taskControl;
    public JellyBombControl getJellyBombControl() => _jellyBombControl;
    public JellyCakeControl getJellyCakeControl() => _jellyCakeControl;
    public MailBoxControl getMailBoxControl() => _mailBoxControl;
    public DrillControl getDrillControl() => _drillControl;

    // Notifications between rules.

    /// <summary>Counts a matched chain towards the skill, the curtains and the drills that collect its colour.</summary>
    public void completeMatchCollectPiecesWithChain(MatchChain chain)
    {
        if (!checkAllMissionComplete()) _skillControler.completePiecesCollectWithChain(chain);
        _itemCurtainControl.completePiecesCollectWithChain(chain);
        _drillControl.completePiecesCollectWithChain(chain);
    }

    public void completeMatchCollectPieces(Pieces pieces)
    {
        if (!checkAllMissionComplete()) _skillControler.completePiecesCollect(pieces);
        _itemCurtainControl.completePiecesCollect(pieces);
        _drillControl.completePiecesCollect(pieces);
    }

    /// <summary>Whether the goal is to clear all elements of this kind, including those that appear during play.</summary>
    public bool isClearAllGoal(MissionTypeEnum missionType) => missionType switch
    {
        Mission_Chocolate => _level.NeedRemoveAllChocolate,
        Mission_Marshmallow => _level.NeedRemoveAllMarshmallow,
        _ => false,
    };

    /// <summary>Raises the target count of one of the level's missions, unless the level is already won.</summary>
    public void addMissionTargetNum(MissionTypeEnum missionType, int count)
    {
        if (allMissionHadComplete) return;
        _level.missionTargetList[missionType] += count;
        _overSizeChessboardControl?.addMissionTargetNum(missionType, count);
    }

    /// <summary>Called after pieces have moved. Collects those that have reached an exit.</summary>
    public void updatePiecesMoveComplete() => _collectPiecesControl.checkCollect();

    /// <summary>Called by the host when a curtain has finished rolling up.</summary>
    public void completeCurtainDestroy(ulong curtainID) => _itemCurtainControl.completeCurtainDestroy(curtainID);

    void startProp(float waitTime)
    {
        postBoardWillChange();
        intoDelayToNextState(GameState_Matching, waitTime, null);
    }

    bool showNewEffectPieces(List<Pieces> changed)
    {
        if (changed.Count == 0) return false;
        post(new MsgRandomChangeToEffectPieces(changed));
        intoDelayToNextState(GameState_Matching, Cof_RandomChangeToEffectWaitTime, null);
        return true;
    }

    static void postBoardWillChange() => post(new MsgBase(Msg_ChessBoardWillChange, null));
}
