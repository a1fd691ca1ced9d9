using System.Diagnostics.CodeAnalysis;

namespace MatchThree;

/// <summary>Applies matches and hits to pieces and items, and runs the blasts that they trigger.</summary>
public sealed partial class MatchControl : BaseControl
{
    readonly MatchDataPool level;
    readonly FishControl fishControl;
    readonly EliminateChainRoundControl eliminateChainRoundControl;
    readonly EliminateEffectRoundControl eliminateEffectRoundControl;

    // Player actions since the last frame.
    public readonly List<MatchSwap> effectSwapWaitMatchList = [];
    public readonly List<Pieces> effectDoubleClickWaitMatchList = [];
    public CoordinateInt hammerMatchPos = CoordinateInt.None;
    public CoordinateInt crossMatchPos = CoordinateInt.None;
    public CoordinateInt bombPropMatchPos = CoordinateInt.None;
    public readonly List<CoordinateInt> randomMatchPosList = [];

    /// <summary>Whether only plain matches have happened in this turn, all in the same frame.</summary>
    public bool isFirstNormalMatch = true;

    /// <summary>Pieces hit by effects. Their neighbours are hit next.</summary>
    public readonly List<EffectRoundRecord> effectRoundRecordList = [];

    /// <summary>Special pieces hit in this frame; they fire at its end.</summary>
    public readonly List<Pieces> effectPiecesMatchRecordList = [];

    /// <summary>The running blasts.</summary>
    public readonly List<MatchEffectDelay> _effectMatchDelayList = [];

    readonly List<Pieces> combiningPieces = [];
    readonly List<ulong> combieFirstPiecesRecord = [];
    readonly List<CoordinateInt> _waitBearBottomIceMatchPosList = [];

    public MatchControl(MatchDataPool level)
    {
        this.level = level;
        fishControl = new FishControl(level);
        eliminateChainRoundControl = new EliminateChainRoundControl(level, this);
        eliminateEffectRoundControl = new EliminateEffectRoundControl(level, this);
        RulesContext.Current.MatchControl = this;
    }

    /// <summary>Whether the end show is running, in which special pieces fire on their own.</summary>
    public bool IntoFinalMatching { get; set; }

    /// <summary>The number of chains matched in this turn so far.</summary>
    public int MatchBonus { get; set; }

    static GameDirector Director => GameDirector.getInstance();

    public static MatchControl? getInstance() => RulesContext.Current.MatchControl;

    public FishControl getFishControl() => fishControl;

    /// <summary>Adds a blast to the running ones.</summary>
    public void increaseDelayMatch(MatchEffectDelay delay) => _effectMatchDelayList.Add(delay);

    /// <summary>Protects a new special piece while the other pieces fly into it.</summary>
    public void startCombining(Pieces special)
    {
        special.piecesIntoCombining();
        combiningPieces.Add(special);
    }

    /// <summary>Marks a swapped piece as the first choice for the special piece that its chain creates.</summary>
    public void setPiecesCombieFirst(Pieces? pieces)
    {
        if (pieces == null) return;
        pieces.CombineFirst = true;
        combieFirstPiecesRecord.Add(pieces.ObjUUID);
    }

    /// <summary>Queues a hit on a cell where a bear was found under the ice. It takes effect in the next update.</summary>
    public void increaseWaitBearBottomIceMatchPos(CoordinateInt pos) => _waitBearBottomIceMatchPosList.Add(pos);

    public void prepareIntoNextTurn()
    {
        MatchBonus = 0;
        cascadeTime = 0;
        isFirstNormalMatch = true;
        level.HadChocolateMatched = false;
        level.HadMarshmallowMatched = false;
        level.HadWhiteChocMatched = false;
        level.HavePiecesObstacleMatched = false;
        level.CreateChocolateNum = 0;
        level.CreateWhiteChocNum = 0;
        foreach (ItemMagicStone stone in firedMagicStones) stone.NeedShowMagic = false;
        firedMagicStones.Clear();
    }

    public override void initData()
    {
        MatchBonus = 0;
        cascadeTime = 0;
        _autoMatchTimeGap = 0;
        IntoFinalMatching = false;
        isFirstNormalMatch = true;
        hammerMatchPos = crossMatchPos = bombPropMatchPos = CoordinateInt.None;
        randomMatchPosList.Clear();
        resetMatchTags();
    }

    public override void deleteData()
    {
        if (getInstance() == this) RulesContext.Current.MatchControl = null;
    }

    public override void update(float dTime)
    {
        cascadeTime += dTime;
        updateElementMatchState(dTime);

        bool existMatch = false;
        handleEffectSwapMatches(ref existMatch);
        handleEffectDoubleClickMatches(ref existMatch);
        handleHammerMatch(ref existMatch);
        handleCrossMatch(ref existMatch);
        handleBombPropMatch(ref existMatch);
        handleRandomPropMatch(ref existMatch);
        if (existMatch) isFirstNormalMatch = false;

        handleNormalMatches();
        resetCombieFirst();
        handleWaitBearBottomIceMatch();
        updateEffectDelayMatch(dTime);
        updateWaitMatchPieces(dTime);
        eliminateEffectRoundControl.handleEffectRoundEliminate(effectRoundRecordList);
        handleEffectPiecesMatchRecord();
        updatePiecesCombineState(dTime);
        if (IntoFinalMatching)
        {
            checkCouldAutoMatchPiecesIntoWait();
            startMatchCouldAutoMatchPieces(false);
        }

        clearCurrentCBMatchState();
    }

    public override bool handleComplete()
    {
        if (_autoMatchList.Count > 0 || _effectMatchDelayList.Count > 0 || _waitBearBottomIceMatchPosList.Count > 0) return false;

        for (int c = level.Board.StartColumn; c <= level.Board.EndColumn; c++)
        {
            for (int r = level.Board.StartRow; r <= level.Board.EndRow; r++)
            {
                if (level._chessBoard[c, r] is { } pieces && (!isSettled(pieces) || pieces.BeInCombining)) return false;

                MatchItem items = level._items[c, r];
                if (!isSettled(items.topOrderItem) || !isSettled(items.piecesOrderItem) || !isSettled(items.bottomOrderItem)) return false;
            }
        }

        return IsMatchingStopped || !isExistCouldMatchs();
    }

    static bool isSettled([NotNullWhen(false)] BlockBase? block) =>
        block is null or { MatchState: MatchState_None, MatchRecoverState: MatchRecover_None };

    /// <summary>Updates the whole board, because a large item may have been hit that is partly outside the active zone.</summary>
    void updateElementMatchState(float dTime)
    {
        for (int c = level.Board.StartColumn; c <= level.Board.EndColumn; c++)
        {
            for (int r = level.Board.StartRow; r <= level.Board.EndRow; r++)
            {
                updatePiecesMatchState(level._chessBoard[c, r], dTime);

                MatchItem items = level._items[c, r];
                updateItemMatchState(items, items.bottomOrderItem, dTime);
                updateItemMatchState(items, items.piecesOrderItem, dTime);
                updateItemMatchState(items, items.topOrderItem, dTime);
            }
        }
    }

    void updatePiecesMatchState(Pieces? pieces, float dTime)
    {
        if (isSettled(pieces) || pieces.BeInCombining || runRecovery(pieces, dTime)) return;

        if (pieces.MatchState == MatchState_MatchOver)
        {
            pieces.OverToDeleteTime -= dTime;
            if (pieces.OverToDeleteTime <= 0) level.deletePieces(pieces);
        }
        else
        {
            runBreaking(pieces, dTime);
        }
    }

    static void updateItemMatchState(MatchItem matchItem, ItemBase? item, float dTime)
    {
        if (isSettled(item)) return;

        runRecovery(item, dTime);
        if (item.MatchState == MatchState_MatchOver) matchItem.removeItem(item);
        else runBreaking(item, dTime);
    }

    /// <summary>Advances the recovery of a block. Returns whether it was still recovering in this frame.</summary>
    static bool runRecovery(BlockBase block, float dTime)
    {
        if (block.MatchRecoverState == MatchRecover_None) return false;
        block.MatchRecoverTime -= dTime;
        if (block.MatchRecoverTime <= 0) block.MatchRecoverState = MatchRecover_None;
        return true;
    }

    static void runBreaking(BlockBase block, float dTime)
    {
        if (block.MatchState != MatchState_Matching) return;
        block.MatchProcessTime -= dTime;
        if (block.MatchProcessTime <= 0) block.MatchState = MatchState_MatchOver;
    }

    /// <summary>Removes the marks of swapped pieces, except while their chain is waiting for pieces that are still falling.</summary>
    void resetCombieFirst()
    {
        for (int i = combieFirstPiecesRecord.Count - 1; i >= 0; i--)
        {
            if (level.getPiecesWithID(combieFirstPiecesRecord[i]) is { MatchState: MatchState_None } pieces)
            {
                if (isMatchAtColumnRow(pieces.Column, pieces.Row)) continue;
                pieces.CombineFirst = false;
            }

            combieFirstPiecesRecord.RemoveAt(i);
        }
    }

    void handleWaitBearBottomIceMatch()
    {
        if (_waitBearBottomIceMatchPosList.Count == 0) return;

        MatchInfoDef matchInfo = new(MatchType_BearBottomIce);
        foreach (CoordinateInt pos in _waitBearBottomIceMatchPosList)
        {
            fixedPosHappenEffectMatch(matchInfo, pos.column, pos.row, false);
        }

        _waitBearBottomIceMatchPosList.Clear();
    }

    void updatePiecesCombineState(float dTime)
    {
        for (int i = combiningPieces.Count - 1; i >= 0; i--)
        {
            Pieces pieces = combiningPieces[i];
            pieces.CombineRemainTime -= dTime;
            if (pieces.CombineRemainTime > 0) continue;
            pieces.BeInCombining = false;
            combiningPieces.RemoveAt(i);
        }
    }
}
