/*
 * Runs a fish combination in two stages. A swap method calls joinFishPair, queues a delay that
 * remembers both pieces and the centre cell, and posts its message with stage 1. When the delay
 * runs out, the matching handler calls matchFishPair, posts stage 2 and launches the fish through
 * strikeFishFly. The drop locks taken in the first stage are given back in the second, so a queued
 * pair has to reach its handler.
 */
namespace MatchThree;

/// <summary>Combines a fish with a line, a bomb or another fish. Both pieces stay on the board until the fish take off.</summary>
public sealed partial class MatchControl
{
    /// <summary>
    /// Process time given to both pieces at take-off, so that they leave the board almost at once.
    /// </summary>
    const float TakeOffMatchTime = 0.01f;

    void swap_effectFishWithHorVerMatch(Pieces fishPieces, Pieces linePieces, Pieces centerPieces)
    {
        joinFishPair(fishPieces, linePieces, EffectSwap_FishWithLine, Mission_SwapFishHorVer);
        // The centre piece supplies the origin. The hit on the neighbours and the flights later
        // start from that cell, wherever the two pieces stand.
        increaseDelayMatch(new FishWithLineMatchDelay(fishPieces, linePieces, centerPieces.Column, centerPieces.Row));
        post(new MsgFishWithLineMatch(fishPieces, linePieces, 1));
    }

    void swap_effectFishWithFishMatch(Pieces fishPiecesA, Pieces fishPiecesB, Pieces centerPieces)
    {
        joinFishPair(fishPiecesA, fishPiecesB, EffectSwap_FishWithFish, Mission_SwapFishFish);
        increaseDelayMatch(new FishWithFishMatchDelay(fishPiecesA, fishPiecesB, centerPieces.Column, centerPieces.Row));
        post(new MsgFishWithFishMatch(fishPiecesA, fishPiecesB, 1));
    }

    void swap_effectFishWithBombMatch(Pieces fishPieces, Pieces bombPieces, Pieces centerPieces)
    {
        joinFishPair(fishPieces, bombPieces, EffectSwap_FishWithBomb, Mission_SwapFishBomb);
        increaseDelayMatch(new FishWithBombMatchDelay(fishPieces, bombPieces, centerPieces.Column, centerPieces.Row));
        post(new MsgFishWithBombMatch(fishPieces, bombPieces, 1));
    }

    void handleFishWithLineDelayMatch(FishWithLineMatchDelay pair, float dt)
    {
        if (!pair.countDown(dt)) return;
        matchFishPair(pair.fishPieces, pair.linePieces, EffectSwap_FishWithLine);
        post(new MsgFishWithLineMatch(pair.fishPieces, pair.linePieces, 2));

        // The load keeps the direction of the line piece: a horizontal one gives a horizontal
        // blast at the target, and any other effect type gives a vertical one.
        FishMixType load = pair.linePieces.EffectType == PiecesEffect_Horizontal ? FishMix_LineHorizontal : FishMix_LineVertical;
        // The round gets FishMix_LineVertical for both directions. fishRoundMatch and
        // strikeFishFly only treat FishMix_FishFish differently, so either load clears the four
        // sides and flies for the normal time.
        launchLoadedFish(pair, pair.fishPieces, load, FishMix_LineVertical);
    }

    void handleFishWithBombDelayMatch(FishWithBombMatchDelay pair, float dt)
    {
        if (!pair.countDown(dt)) return;
        matchFishPair(pair.fishPieces, pair.bombPieces, EffectSwap_FishWithBomb);
        post(new MsgFishWithBombMatch(pair.fishPieces, pair.bombPieces, 2));
        launchLoadedFish(pair, pair.fishPieces, FishMix_Bomb, FishMix_Bomb);
    }

    void handleFishWithFishDelayMatch(FishWithFishMatchDelay pair, float dt)
    {
        if (!pair.countDown(dt)) return;
        matchFishPair(pair.fishPiecesA, pair.fishPiecesB, EffectSwap_FishWithFish);
        post(new MsgFishWithFishMatch(pair.fishPiecesA, pair.fishPiecesB, 2));

        List<FishFlyInfo> fishList = [];
        int count = level.DoubleAmountFish ? 5 : 3;
        for (int i = 0; i < count; i++)
        {
            FishFlyInfo fish = new(pair.fishPiecesA.PiecesType, FishMix_FishFish, pair.OriginalColumn, pair.OriginalRow);
            // The first two fish take the ids of the two swapped pieces. The remaining one, or
            // three with the booster, have no piece of their own on the board.
            if (i == 0) fish.fishPiecesID = (long)pair.fishPiecesA.ObjUUID;
            if (i == 1) fish.fishPiecesID = (long)pair.fishPiecesB.ObjUUID;
            fishList.Add(fish);
        }

        // FishMix_FishFish adds the corners to the cleared cells and selects the flight time for
        // two fish.
        strikeFishFly(fishList, fishRoundMatch(pair.OriginalColumn, pair.OriginalRow, FishMix_FishFish));
        pair.MatchComplete = true;
    }

    void joinFishPair(Pieces fish, Pieces partner, EffectSwapEnum effectSwapType, MissionTypeEnum missionType)
    {
        spreadPairJam(fish, partner);
        scoreCombination(fish, partner, effectSwapType, missionType);

        // Keep the pair in place until the fish take off, even if the pieces below are cleared.
        fish.increaseDropLock(1);
        partner.increaseDropLock(1);
    }

    void matchFishPair(Pieces fish, Pieces partner, EffectSwapEnum effectSwapType)
    {
        // Gives back the locks from joinFishPair. Each increase there needs its decrease here, or
        // the piece stays locked against dropping.
        fish.decreaseDropLock(1);
        partner.decreaseDropLock(1);
        matchSwapped(fish, effectSwapType);
        matchSwapped(partner, effectSwapType);
        // Set after matchSwapped, because piecesIntoMatchStart writes its own MatchProcessTime
        // when a piece starts to match and would overwrite this value.
        fish.MatchProcessTime = TakeOffMatchTime;
        partner.MatchProcessTime = TakeOffMatchTime;
    }

    /// <summary>Launches a fish that carries the partner's effect, and a plain one beside it if the booster is active.</summary>
    void launchLoadedFish(MatchEffectDelay pair, Pieces fishPieces, FishMixType load, FishMixType roundMix)
    {
        (int column, int row) = (pair.OriginalColumn, pair.OriginalRow);
        List<FishFlyInfo> fishList = [new(fishPieces.PiecesType, load, column, row) { fishPiecesID = (long)fishPieces.ObjUUID }];
        // The second fish has FishMix_None, so the booster adds one more hit but doesn't double
        // the carried effect.
        if (level.DoubleAmountFish) fishList.Add(new FishFlyInfo(fishPieces.PiecesType, FishMix_None, column, row));

        strikeFishFly(fishList, fishRoundMatch(column, row, roundMix));
        // Ends only the waiting pair. The round and the flight are separate delays by now and run
        // on without it.
        pair.MatchComplete = true;
    }
}
