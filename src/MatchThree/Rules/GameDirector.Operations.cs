namespace MatchThree;

/// <summary>What a host may do with the running game besides running its frames: swaps, props, boosters, a continue, questions.</summary>
public sealed partial class GameDirector
{
    // The last skill that the host asked for.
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

    // Props. They change the board only while it rests: a piece on its way in a swap would take no hit, and the prop would be lost. Who
    // strikes some time after asking keeps the board closed to swaps until then.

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

    /// <summary>Strikes a few useful cells; answers which, or none when the game does not wait for a swap.</summary>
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

    /// <summary>Swaps two neighbours for good, match or not, and without spending a move.</summary>
    public void useForceSwapItem(int fromColumn, int fromRow, int toColumn, int toRow)
    {
        if (isWaitingForSwap()) _piecesOperateControl.trySwapPieces(fromColumn, fromRow, toColumn, toRow, true);
    }

    /// <summary>Every fish special launches two fish for the rest of the game.</summary>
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

    // The end of a game.

    /// <summary>Whether more moves could still win the level. They cannot on a level that the clock ends.</summary>
    public bool checkHaveRebornCondition() => !missionImpossible && _level.MissionLimitType != MissionLimit_Time;

    public void increaseStepToContinue(int step)
    {
        if (!checkHaveRebornCondition()) return;
        increaseStep(step);
        // Asked a second time, the game runs already, and pieces may be moving.
        if (MatchState == GameState_None) MatchState = GameState_WaitSwap;
    }

    public void setStepFixedChangeToFly() => _stepClearControl.FixedChangeWithFish = true;

    public void setStepChangeFirstPiecesType(PiecesType piecesType) => _stepClearControl.FirstSelectPiecesType = piecesType;

    // Before a level.

    public void loadElementTypeWithData(string dataString, Dictionary<MyElement, int> elementTypeList) =>
        _levelDataLoader.loadElementTypeWithData(dataString, elementTypeList);

    public OrderedDictionary<MissionTypeEnum, int> loadMissionWithData(string dataString)
    {
        OrderedDictionary<MissionTypeEnum, int> missionList = [];
        _levelDataLoader.loadMissionWithData(dataString, missionList);
        return missionList;
    }

    /// <summary>Gives the player a skill that charges with pieces of one colour. Kinds without a charger are only remembered.</summary>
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

    // Questions.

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

    /// <summary>Where pieces fall from this cell; nowhere from a hole.</summary>
    public CoordinateInt getMoveDiretionAtTile(int column, int row) => _level.getMoveDirection(column, row);

    public ItemBase? getClickRespondItemAtColumnRow(int column, int row) =>
        isValidColumnRow(column, row) && _level.isMatchValidAtColumnRow(column, row)
            ? _level._items[column, row].getClickRespondItemAtColumnRow(column, row)
            : null;

    /// <summary>Finds the resting pieces that will go after a moving one, the next first.</summary>
    public void findFollowers(Pieces moving, List<Pieces> followers) => _dropControl.findFollowers(moving, followers);

    /// <summary>Finds the piece that a moving one goes towards, if any, and the last open cell before it.</summary>
    public Pieces? findLeader(Pieces moving, out CoordinateInt end) => _dropControl.findLeader(moving, out end);

    public List<CoordinateInt> getOverSizeChessboardFocusData() => _level.focusPointWithOverSizeChessboard;

    // Hints.

    public bool isMoveWithMultiDirection() => _moveLineTipsControl.getNeedMoveLineTips();
    public void startMoveLineTips() => _moveLineTipsControl.startMoveLineTips();

    /// <summary>Reports a move to a waiting player. It is found by trying moves on the board, which must rest for that.</summary>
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

    // What the rules report to each other.

    /// <summary>A matched chain feeds the skill, the curtains and the drills that collect its colour.</summary>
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

    /// <summary>Whether a mission asks for all that there are, also for those that grow in play.</summary>
    public bool isAllWanted(MissionTypeEnum missionType) => missionType switch
    {
        Mission_Chocolate => _level.NeedRemoveAllChocolate,
        Mission_Marshmallow => _level.NeedRemoveAllMarshmallow,
        _ => false,
    };

    /// <summary>Raises the target of one of the level's missions.</summary>
    public void addMissionTargetNum(MissionTypeEnum missionType, int count)
    {
        _level.missionTargetList[missionType] += count;
        _overSizeChessboardControl?.addMissionTargetNum(missionType, count);
    }

    /// <summary>Pieces have come a step further; one may have reached an exit.</summary>
    public void updatePiecesMoveComplete() => _collectPiecesControl.checkCollect();

    /// <summary>The host has rolled up a curtain.</summary>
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
