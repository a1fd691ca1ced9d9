/*
 * Recolours plain pieces when eggs are ready to hatch. checkEggBrood collects the candidates once,
 * lets the ready eggs draw from them, and empties the shared lists at the end. It is called from
 * outside or, with Cof_EggBroodImmediately, from update. Changed pieces stay reserved in
 * broodPiecesList until their delay ends, and handleComplete waits for that.
 */
namespace MatchThree;

/// <summary>Hatches eggs: some plain pieces on the board change to the egg's colour, and the egg is reset.</summary>
public sealed class EggControl(MatchDataPool pool) : ObstacleControl(pool)
{
    const PiecesType EggColor = PiecesType_B;

    float waitTime;
    readonly List<Pieces> replaceList = [];
    readonly List<Pieces> hadSetReplaceList = [];
    readonly List<Pieces> couldReplaceList = [];
    readonly DelayedItems<Pieces> broodPiecesList = new(release);

    /// <summary>Hatches all eggs that have taken their last hit. Returns whether there were any.</summary>
    public bool checkEggBrood()
    {
        bool hatched = false;
        foreach (ItemEgg egg in elements(Ele_Egg))
        {
            if (!egg.isBroodEnable()) continue;
            // The list isn't refreshed between eggs. hadSetReplaceList is what keeps a later egg
            // from picking a piece that an earlier one has already changed.
            if (!hatched) findPiecesForEggBrood();
            hatched = true;
            brood(egg);
        }

        couldReplaceList.Clear();
        hadSetReplaceList.Clear();
        return hatched;
    }

    public override void update(float dt)
    {
        if (waitTime > 0) waitTime -= dt;
        // With steps of 0.016 seconds, the update that releases the last piece leaves 0.01, and
        // the next one brings it below zero.
        if (!broodPiecesList.IsEmpty) waitTime = 0.01f;
        broodPiecesList.update(dt);
        if (Cof_EggBroodImmediately) checkEggBrood();
    }

    public override bool handleComplete() => broodPiecesList.IsEmpty && waitTime <= 0;

    void brood(ItemEgg egg)
    {
        for (int i = 0; i < level.EggCreateNum; i++)
        {
            // When too few candidates are left, the egg changes fewer pieces than EggCreateNum, or
            // none, and is still reset.
            if (!tryPickAtRandom(couldReplaceList, pieces => !hadSetReplaceList.Contains(pieces), out Pieces picked)) continue;
            replaceList.Add(picked);
            hadSetReplaceList.Add(picked);
        }

        foreach (Pieces pieces in replaceList)
        {
            pieces.PiecesType = EggColor;
            reserve(pieces);
            // A delay of 0 still keeps the piece reserved until the next update, which releases
            // it.
            broodPiecesList.add(pieces, Cof_EggBroodImmediately ? Cof_EggBroodWaitTime : 0);
        }

        egg.NeedBrood = false;
        egg.ItemLevel = egg.getMaxLevel();
        post(new MsgItemEggBrood(egg, replaceList));
        replaceList.Clear();
    }

    void findPiecesForEggBrood()
    {
        for (int column = level.Zone.StartColumn; column <= level.Zone.EndColumn; column++)
        {
            for (int row = level.Zone.StartRow; row <= level.Zone.EndRow; row++)
            {
                if (level._chessBoard[column, row] is { } pieces && couldTakeColor(pieces)) couldReplaceList.Add(pieces);
            }
        }
    }

    /// <summary>
    /// Pieces that already have the egg's colour are left out, so a pick isn't wasted on one that
    /// wouldn't change.
    /// </summary>
    bool couldTakeColor(Pieces pieces) =>
        isUndisturbed(pieces) && pieces.isBaseColorTypePieces() && pieces.isEffectNone() && pieces.PiecesType != EggColor
        && !itemsAt(pieces).isHaveTopOrderItem() && level.isMatchValidAtColumnRow(pieces.Column, pieces.Row);
}
