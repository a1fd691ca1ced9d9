using System.Diagnostics.CodeAnalysis;

namespace MatchThree;

/// <summary>Turns hits on the board into breaking pieces and items, and runs the blasts that those hits set off.</summary>
public sealed partial class MatchControl : BaseControl
{
    readonly MatchDataPool level;
    readonly FishControl fishControl;
    readonly EliminateChainRoundControl eliminateChainRoundControl;
    readonly EliminateEffectRoundControl eliminateEffectRoundControl;

    // What the player set off between two frames.
    public readonly List<MatchSwap> effectSwapWaitMatchList = [];
    public readonly List<Pieces> effectDoubleClickWaitMatchList = [];
    public CoordinateInt hammerMatchPos = CoordinateInt.None;
    public CoordinateInt crossMatchPos = CoordinateInt.None;
    public CoordinateInt bombPropMatchPos = CoordinateInt.None;
    public readonly List<CoordinateInt> randomMatchPosList = [];

    /// <summary>Nothing but plain matches has happened in this turn, and only in one frame.</summary>
    public bool isFirstNormalMatch = true;

    /// <summary>Hits of effects whose neighbours are hit next.</summary>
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

    /// <summary>The end show is running: special pieces fire on their own.</summary>
    public bool IntoFinalMatching { get; set; }

    /// <summary>Chains matched in the turn so far.</summary>
    public int MatchBonus { get; set; }

    static GameDirector Director => GameDirector.getInstance();

    public static MatchControl? getInstance() => RulesContext.Current.MatchControl;

    public FishControl getFishControl() => fishControl;

    /// <summary>Adds a blast to the running ones.</summary>
    public void increaseDelayMatch(MatchEffectDelay delay) => _effectMatchDelayList.Add(delay);

    /// <summary>Nothing disturbs the new special piece while others fly into it.</summary>
    public void startCombining(Pieces special)
    {
        special.piecesIntoCombining();
        combiningPieces.Add(special);
    }

    /// <summary>Both pieces of a swap that matches are the first choice for the special piece that their chain makes.</summary>
    public void setPiecesCombieFirst(Pieces? pieces)
    {
        if (pieces == null) return;
        pieces.CombineFirst = true;
        combieFirstPiecesRecord.Add(pieces.ObjUUID);
    }

    /// <summary>The next update hits the cell for a bear that was found under the ice.</summary>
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
        foreach (ItemMagicStone stone in spentMagicStones) stone.NeedShowMagic = false;
        spentMagicStones.Clear();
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

        return IsCut || !isExistCouldMatchs();
    }

    static bool isSettled([NotNullWhen(false)] BlockBase? block) =>
        block is null or { MatchState: MatchState_None, MatchRecoverState: MatchRecover_None };

    /// <summary>Runs over the whole board: of a large item that is hit, some cells may lie outside the part in play.</summary>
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

    /// <summary>True while the block was still recovering in this frame.</summary>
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

    /// <summary>The mark of a swapped piece holds while its chain waits for pieces that still fall.</summary>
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
