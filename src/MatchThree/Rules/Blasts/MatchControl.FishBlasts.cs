/*
 * Turns a fish into two timed steps: a hit on the cells around its start, and a flight that lands
 * on a target. effectFishPiecesMatch builds the list of fish, fishRoundMatch lists and locks the
 * neighbours, and strikeFishFly picks the targets. The round has to exist before the flight,
 * because its matchPosList is excluded from the targets and sent with the start message. Both
 * steps are queued with increaseDelayMatch, and their handlers act only once countDown returns
 * true.
 */
namespace MatchThree;

/// <summary>Launches fish: clears the cells around them, sends them to their targets, and fires the effects that they carry.</summary>
public sealed partial class MatchControl
{
    static readonly List<CoordinateInt> CornersOfTwoFish =
        [CoorDirection_TopLeft, CoorDirection_TopRight, CoorDirection_BottomRight, CoorDirection_BottomLeft];

    /// <summary>Fires a fish piece. One fish takes off, or two if the booster is active.</summary>
    public void effectFishPiecesMatch(PiecesType piecesType, int beginColumn, int beginRow, ulong piecesID)
    {
        List<FishFlyInfo> fishList = [new(piecesType, FishMix_None, beginColumn, beginRow) { fishPiecesID = (long)piecesID }];
        // The extra fish gets no fishPiecesID, so only the first is tied to the piece on the
        // board.
        if (level.DoubleAmountFish) fishList.Add(new FishFlyInfo(piecesType, FishMix_None, beginColumn, beginRow));
        strikeFishFly(fishList, fishRoundMatch(beginColumn, beginRow, FishMix_None));
    }

    /// <summary>Prepares the hit on the cells around a fish that takes off.</summary>
    FishRoundMatchDelay fishRoundMatch(int startColumn, int startRow, FishMixType fishMixType)
    {
        FishRoundMatchDelay round = new(startColumn, startRow, fishMixType);
        // Read at the start cell, so a fish that takes off from jam carries it to the cells around
        // it.
        round.matchInfo.attackJam = isJamAt(startColumn, startRow);
        increaseDelayMatch(round);
        lockFill(startColumn, startRow);

        addRoundCells(round, FourCoorDirectionList);
        if (fishMixType == FishMix_FishFish) addRoundCells(round, CornersOfTwoFish);
        return round;
    }

    /// <summary>
    /// Lists and locks the neighbours that exist. A cell outside the zone is skipped for both, so
    /// handleFishRoundDelayMatch can later unlock exactly what was locked here by walking
    /// matchPosList.
    /// </summary>
    void addRoundCells(FishRoundMatchDelay round, List<CoordinateInt> directions)
    {
        foreach (CoordinateInt direction in directions)
        {
            CoordinateInt cell = new(round.OriginalColumn + direction.column, round.OriginalRow + direction.row);
            if (!level.isExistTileMatchZone(cell.column, cell.row)) continue;
            round.matchPosList.Add(cell);
            lockFill(cell.column, cell.row);
        }
    }

    /// <summary>Sends each fish to a target of its own, avoiding cells that will be cleared anyway.</summary>
    FishMatchDelay strikeFishFly(List<FishFlyInfo> fishList, FishRoundMatchDelay round)
    {
        List<CoordinateInt> excluded = [];
        foreach (Pieces pieces in _autoMatchList) excluded.Add(new CoordinateInt(pieces.Column, pieces.Row));
        excluded.AddRange(round.matchPosList);

        // The time depends on the mix of the round, not on the load of each fish, so all fish of
        // one launch land together.
        float flyTime = round.FishMixType == FishMix_FishFish ? Cof_FishWithFishFlyTime : Cof_FishFlyWaitTime;
        FishMatchDelay flight = new(flyTime);
        increaseDelayMatch(flight);

        foreach (FishFlyInfo info in fishList)
        {
            // A foreach variable can't be passed by ref, and findTargetPos needs a ref, hence the
            // local.
            FishFlyInfo fish = info;
            if (isJamAt(fish.startColumn, fish.startRow))
            {
                // The flight has one matchInfo for all its fish, so a single fish that starts on
                // jam lets every landing of this flight carry jam.
                flight.matchInfo.attackJam = true;
                fish.attachJam = true;
            }

            // The fish is lost if the board has no cell to aim at.
            CoordinateInt target = fishControl.findTargetPos(ref fish, excluded);
            if (target == CoordinateInt.None) continue;

            fishControl.strikeTargetPos(target.column, target.row, flyTime);
            flight.increaseFishFly(
                fish.piecesType, fish.fishMixType, fish.startColumn, fish.startRow, target.column, target.row, fish.attachJam);
        }

        // Posted after the loop, when the list holds each fish that found a target. The list may
        // be empty, and the message still goes out for the cleared neighbours.
        post(new MsgFishStartFly(flight.FishFlyList, round.matchPosList));
        return flight;
    }

    /// <summary>
    /// Runs in two stages. When the first countdown ends, matchStep is not yet 1, so the cells are
    /// hit and the delay restarts with Cof_FishRoundLockFillTime. When that ends, matchStep is 1
    /// and the cells are released. The locks thus outlast the hit, which keeps refilling away from
    /// cells that are still clearing.
    /// </summary>
    void handleFishRoundDelayMatch(FishRoundMatchDelay round, float dt)
    {
        if (!round.countDown(dt)) return;

        if (round.matchStep == 1)
        {
            unlockFill(round.OriginalColumn, round.OriginalRow);
            unlockFill(round.matchPosList);
            round.MatchComplete = true;
            return;
        }

        foreach (CoordinateInt cell in round.matchPosList)
        {
            highlight(cell.column, cell.row, round.matchInfo.matchType);
            // The last argument ignores the drop state, so pieces that are still falling are hit
            // too.
            fixedPosHappenEffectMatch(round.matchInfo, cell.column, cell.row, true);
        }

        hitFourFences(round.matchInfo, round.OriginalColumn, round.OriginalRow);
        if (round.FishMixType == FishMix_FishFish) hitOuterFences(round);

        round.matchStep = 1;
        round.DelayTime = Cof_FishRoundLockFillTime;
    }

    /// <summary>Hits the fences between the corners and the sides of the square that two fish clear.</summary>
    void hitOuterFences(FishRoundMatchDelay round)
    {
        foreach (CoordinateInt direction in FourCoorDirectionList)
        {
            foreach (CoordinateInt side in FourCoorDirectionList)
            {
                // A dot product of 0 means that the side is at right angles to the direction. From
                // the right neighbour (1,0), the sides (0,1) and (0,-1) give 0 and are hit, while
                // (1,0) gives 1 and (-1,0) gives -1 and are skipped.
                bool isAcross = direction.column * side.column + direction.row * side.row == 0;
                if (!isAcross) continue;
                hitFence(round.matchInfo, round.OriginalColumn + direction.column, round.OriginalRow + direction.row, side);
            }
        }
    }

    void handleFishDelayMatch(FishMatchDelay flight, float dt)
    {
        if (!flight.countDown(dt)) return;

        foreach (FishFlyInfo fish in flight.FishFlyList)
        {
            // Refreshed for each fish before its hit, so the id passed to fireCarriedEffect
            // belongs to this landing and not to the previous one.
            flight.refreshMatchUUID();
            fixedPosHappenEffectMatch(flight.matchInfo, fish.targetColumn, fish.targetRow, true);
            level.decreaseStateAtColumnRow(fish.targetColumn, fish.targetRow, ChessBoardState_SingleMatch, 1);
            fireCarriedEffect(fish, flight.getMatchUUID());
        }

        flight.MatchComplete = true;
    }

    /// <summary>
    /// Starts the effect from the target cell, not from where the fish took off. FishMix_None and
    /// FishMix_FishFish match no case, so such fish only hit their target.
    /// </summary>
    void fireCarriedEffect(FishFlyInfo fish, ulong matchUUID)
    {
        switch (fish.fishMixType)
        {
            case FishMix_LineVertical:
                effectVerticalPiecesMatch(fish.targetColumn, fish.targetRow, EffectSwap_None, MatchWay_None).setEliminateMatchID(matchUUID);
                break;
            case FishMix_LineHorizontal:
                effectHorizontalPiecesMatch(fish.targetColumn, fish.targetRow, EffectSwap_None, MatchWay_None).setEliminateMatchID(matchUUID);
                break;
            case FishMix_Bomb:
                effectBombPiecesMatch(fish.targetColumn, fish.targetRow).setMatchUUID(matchUUID);
                break;
        }
    }
}
