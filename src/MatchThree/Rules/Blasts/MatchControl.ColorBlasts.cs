/*
 * Chooses a target colour, holds the pieces of that colour in place and clears them in timed
 * steps. effectColorPiecesMatch records the targets by ID and queues a ColorMatchDelay, which
 * handleColorDelayMatch then advances: the targets are reached one after another, may combine with
 * each other for a moment, and are struck together. Between steps a piece can vanish or start
 * another match, so it is looked up again by its ID each time. The locks taken by
 * holdForColorEffect have to be returned by releaseFromColorEffect. Completion clears the colour's
 * normalPiecesTypeColorAim flag, which makes it available to getColorAimPiecesType again.
 */
namespace MatchThree;

/// <summary>Fires colour pieces: chooses their target colour and clears its pieces.</summary>
public sealed partial class MatchControl
{
    /// <summary>Waits below this many seconds are skipped: the next target follows in the same frame.</summary>
    const float MinWait = 0.001f;

    /// <summary>
    /// Scratch counts for getColorAimPiecesType, kept between calls to reuse the dictionary and
    /// meaningless outside that method.
    /// </summary>
    readonly Dictionary<PiecesType, int> colorAimPiecesCount = [];

    /// <summary>Whether a colour effect can target the piece.</summary>
    public bool isPiecesCouldAimedByColorEffect(Pieces? pieces)
    {
        if (pieces == null || !pieces.isMatchStateNone() || pieces.BeInSwapping || pieces.BeInCombining) return false;
        // The lock test turns down pieces held by another colour effect, provided
        // Cof_ColorEffectMatchForbidTargetBeMatch makes holding set that lock.
        if (pieces.isBeEffectMatchLocked() || !pieces.isCouldNormalMatchType()) return false;
        return level.isMatchValidAtColumnRow(pieces.Column, pieces.Row)
            && !level._items[pieces.Column, pieces.Row].isHaveOverCoverPieces();
    }

    /// <summary>Finds the colour with the most pieces to target, leaving out colours that another colour effect is clearing.</summary>
    public PiecesType getColorAimPiecesType(bool excludeMission, bool onlyBaseColorType)
    {
        // Clears the counts of the previous call and creates the keys that the increment below
        // relies on.
        foreach (PiecesType type in level.NormalPiecesTypeOrder) colorAimPiecesCount[type] = 0;

        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                if (isPiecesCouldAimedByColorEffect(pieces) && !level.normalPiecesTypeColorAim[pieces!.PiecesType])
                {
                    colorAimPiecesCount[pieces.PiecesType]++;
                }
            }
        }

        PiecesType aim = PiecesType_None;
        int most = 0;
        foreach (PiecesType type in level.NormalPiecesTypeOrder)
        {
            // Only a strictly higher count wins, so a tie goes to the colour that comes first in
            // the order: counts of 5, 7 and 7 select the second. Colours without pieces can't win,
            // which leaves PiecesType_None on a board without targets. The filters come before the
            // maximum is updated, so a rejected colour doesn't block a smaller one.
            if (colorAimPiecesCount[type] <= most) continue;
            if (onlyBaseColorType && type == PiecesType_Balloon) continue;
            if (excludeMission && Director._missionControl.checkPiecesTypeInMission(type)) continue;
            aim = type;
            most = colorAimPiecesCount[type];
        }

        return aim;
    }

    /// <summary>Chooses the target colour of a colour piece that is swapped with the given one. This is the partner's colour; if it has
    /// none, it is the colour with the most pieces, preferably one that no goal asks for.</summary>
    public PiecesType getColorAimWithPartner(Pieces partner)
    {
        PiecesType aim = partner.PiecesType;
        if (aim == PiecesType_None) aim = getColorAimPiecesType(true, true);
        return aim == PiecesType_None ? getColorAimPiecesType(false, true) : aim;
    }

    /// <summary>Fires a colour piece at the given colour, or at nothing if no colour is left.</summary>
    public ColorMatchDelay effectColorPiecesMatch(Pieces colorPieces, PiecesType piecesType)
    {
        List<RecordColorMatch> targets = [];
        // Without a colour the list stays empty; the blast is queued all the same and completes
        // when its first wait is over.
        if (piecesType != PiecesType_None) holdColorTargets(piecesType, targets);

        ColorMatchDelay blast = new(
            colorPieces.Column, colorPieces.Row, piecesType, colorPieces.ObjUUID, targets, Cof_ColorEffectMatchWaitTime_1);
        if (isJamAt(colorPieces.Column, colorPieces.Row)) blast.matchInfo.attackJam = true;
        increaseDelayMatch(blast);

        post(new MsgColorMatch(colorPieces, targets) { targetPiecesType = piecesType });
        // The time includes a gap for each target, so it can be set only after the targets have
        // been collected.
        keepUntilTargetsAreReached(colorPieces, targets.Count);
        return blast;
    }

    void holdColorTargets(PiecesType piecesType, List<RecordColorMatch> targets)
    {
        // The scan order is also the order in which the targets are reached: from EndRow down to
        // StartRow, and by rising column within a row.
        for (int r = level.Zone.EndRow; r >= level.Zone.StartRow; r--)
        {
            for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                if (pieces?.PiecesType != piecesType || !isPiecesCouldAimedByColorEffect(pieces)) continue;
                // Records the ID, not the piece, so that later steps notice when the target is
                // gone.
                targets.Add(new RecordColorMatch(c, r, pieces.ObjUUID, level._items[c, r].isHaveTopOrderItem()));
                holdForColorEffect(pieces);
            }
        }
    }

    /// <summary>Keeps the colour piece on the board until its blast has reached every target.</summary>
    static void keepUntilTargetsAreReached(Pieces colorPieces, int targetCount) => colorPieces.MatchProcessTime =
        Cof_PiecesMatchNeedTime + Cof_ColorEffectMatchWaitTime_2 + Cof_ColorEffectMatchWaitTime_1
        + Cof_ColorEffectMatchEachWaitTime * targetCount;

    /// <summary>Keeps a target in place until the colour effect has finished with it.</summary>
    static void holdForColorEffect(Pieces pieces)
    {
        // This is a plain flag, while the locks below are raised and lowered in pairs. Holding a
        // piece twice therefore needs two releases to free its locks, but a single one to enable
        // matching.
        pieces.NormalMatchEnable = false;
        pieces.increaseDropLock(1);
        pieces.increaseSwapLock();
        if (Cof_ColorEffectMatchForbidTargetBeMatch) pieces.increaseBeEffectMatchLock();
    }

    /// <summary>
    /// Mirrors holdForColorEffect step by step; a lock added to one has to be added to the other.
    /// </summary>
    static void releaseFromColorEffect(Pieces pieces)
    {
        pieces.NormalMatchEnable = true;
        pieces.decreaseDropLock(1);
        pieces.decreaseSwapLock();
        if (Cof_ColorEffectMatchForbidTargetBeMatch) pieces.decreaseBeEffectMatchLock();
    }

    void handleColorDelayMatch(ColorMatchDelay blast, float dt)
    {
        if (!blast.countDown(dt)) return;

        // Nothing to reach or strike, so the steps are skipped and the blast ends here.
        if (blast.willMatchRecordList.Count == 0)
        {
            completeColorBlast(blast);
        }
        else if (blast.matchStep == 0)
        {
            reachColorTargets(blast);
        }
        else if (blast.matchStep == 1 && Cof_ColorEffectMatchCombineEnable)
        {
            // For one frame, the targets can match each other and create new special pieces.
            foreach (RecordColorMatch target in blast.willMatchRecordList)
            {
                if (level.getPiecesWithID(target.piecesID) is { } pieces) pieces.NormalMatchEnable = true;
            }

            // Step 2 leads to the strike in the last branch. If combining is disabled, step 1 goes
            // there directly.
            blast.matchStep = 2;
        }
        else
        {
            strikeColorTargets(blast);
            completeColorBlast(blast);
        }
    }

    void reachColorTargets(ColorMatchDelay blast)
    {
        int count = blast.willMatchRecordList.Count;
        // With a noticeable gap, one target is handled per call: three targets take three calls,
        // and the third also moves on to step 1. With a gap of at most MinWait, all are handled in
        // a single call.
        while (blast.checkIndex < count)
        {
            RecordColorMatch target = blast.willMatchRecordList[blast.checkIndex++];
            // A target that is gone or already matching is passed over, but its gap is still
            // waited for.
            if (level.getPiecesWithID(target.piecesID) is { MatchState: MatchState_None } pieces)
            {
                reachColorTarget(blast, pieces, blast.checkIndex == count);
            }

            if (blast.checkIndex < count && Cof_ColorEffectMatchEachWaitTime > MinWait)
            {
                blast.DelayTime = Cof_ColorEffectMatchEachWaitTime;
                return;
            }
        }

        blast.matchStep = 1;
        blast.DelayTime = Cof_ColorEffectMatchWaitTime_2 > MinWait ? Cof_ColorEffectMatchWaitTime_2 : 0;
    }

    void reachColorTarget(ColorMatchDelay blast, Pieces pieces, bool isTheLastOne)
    {
        // Jam appears when the target is reached, before the piece itself is struck.
        if (blast.matchInfo.attackJam) tryCreateJamAtColumnRow(pieces.Column, pieces.Row, true);

        bool isCovered = false;
        if (level._items[pieces.Column, pieces.Row].topOrderItem is { } cover)
        {
            // The cover takes this hit in place of the piece. Its state is read afterwards: if it
            // is still idle, the hit didn't set it off and the piece counts as covered.
            tryMatchFlyAtColumnRow(pieces.Column, pieces.Row, blast.matchInfo);
            isCovered = cover.isMatchStateNone();
        }

        pieces.BeColorEffectHit = true;
        post(new MsgColorMatchInProcess(pieces, isCovered) { colorPiecesID = blast.ColorPiecesID, isTheLastOne = isTheLastOne });
    }

    void strikeColorTargets(ColorMatchDelay blast)
    {
        List<ulong> struckIDs = [];
        foreach (RecordColorMatch target in blast.willMatchRecordList)
        {
            if (level.getPiecesWithID(target.piecesID) is not { MatchState: MatchState_None } pieces) continue;

            // Collects just the pieces that are still idle at the strike, so the closing message
            // can name fewer targets than were recorded.
            struckIDs.Add(target.piecesID);
            // The hold ends before the hit, so a piece that survives, or that is being combined
            // and isn't hit, can drop and swap again.
            releaseFromColorEffect(pieces);
            if (!pieces.BeInCombining) tryMakePiecesMatch(pieces, blast.matchInfo);
            // The piece has withstood the hit, so the mark set by reachColorTarget has to go.
            if (pieces.isMatchStateNone()) pieces.BeColorEffectHit = false;
        }

        post(new MsgColorMatchEnd(struckIDs));
    }

    void completeColorBlast(ColorMatchDelay blast)
    {
        clearColorAim(blast.PiecesType);
        blast.MatchComplete = true;
    }

    void clearColorAim(PiecesType piecesType)
    {
        // A blast fired at nothing has no colour whose flag could be cleared.
        if (piecesType != PiecesType_None) level.normalPiecesTypeColorAim[piecesType] = false;
    }
}
