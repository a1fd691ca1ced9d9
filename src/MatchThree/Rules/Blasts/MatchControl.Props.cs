namespace MatchThree;

/// <summary>The props that the player uses during a level: hammer, cross, bomb and random shots.</summary>
public sealed partial class MatchControl
{
    const int RandomShots = 4;
    const int BombPropReach = 2;

    /// <summary>Whether the hammer can be used on the cell. It hits only this cell, so it isn't wasted on items that no longer react to hits.</summary>
    public bool checkHammerEnableAtColumnRow(int column, int row) =>
        isStrikable(column, row) && (level._items[column, row].topOrderItem ?? level._items[column, row].piecesOrderItem)?.IgnoresHits != true;

    public bool checkCrossMatchEnableAtColumnRow(int column, int row) => isStrikable(column, row);
    public bool checkBombPropEnableAtColumnRow(int column, int row) => isStrikable(column, row);

    /// <summary>Whether the topmost item or piece in the cell can be hit by a prop.</summary>
    bool isStrikable(int column, int row)
    {
        if (!isInPlay(column, row)) return false;

        MatchItem items = level._items[column, row];
        if ((items.topOrderItem ?? items.piecesOrderItem) is { } item) return item.itemNeedEffectMatch();
        if (level._chessBoard[column, row] is { } pieces) return pieces.couldMatchByEffect();
        return items.bottomOrderItem?.itemNeedEffectMatch() == true;
    }

    // Props take effect in the next update.
    public void useHammerMatchAtColumnRow(int column, int row) => hammerMatchPos = new CoordinateInt(column, row);
    public void useCrossMatchAtColumnRow(int column, int row) => crossMatchPos = new CoordinateInt(column, row);
    public void useBombPropAtColumnRow(int column, int row) => bombPropMatchPos = new CoordinateInt(column, row);

    /// <summary>Chooses the cells that the random shots will hit in the next update.</summary>
    public List<CoordinateInt> useRandomMatchProp()
    {
        for (int i = 0; i < RandomShots; i++)
        {
            FishFlyInfo shot = new(PiecesType_None, FishMix_None, -1, -1);
            CoordinateInt target = fishControl.findTargetPos(ref shot, []);
            if (target == CoordinateInt.None) continue;

            randomMatchPosList.Add(target);
            fishControl.strikeTargetPos(target.column, target.row, Cof_UsePropRandomMatchWaitTime);
        }

        return [.. randomMatchPosList];
    }

    void handleHammerMatch(ref bool existMatch)
    {
        if (hammerMatchPos == CoordinateInt.None) return;
        CoordinateInt pos = hammerMatchPos;
        hammerMatchPos = CoordinateInt.None;

        fixedPosHappenEffectMatch(new MatchInfoDef(MatchType_None, MatchWay_HammerItem), pos.column, pos.row, false);
        existMatch = true;
    }

    void handleCrossMatch(ref bool existMatch)
    {
        if (crossMatchPos == CoordinateInt.None) return;
        CoordinateInt pos = crossMatchPos;
        crossMatchPos = CoordinateInt.None;

        fixedPosHappenEffectMatch(new MatchInfoDef(MatchType_None, MatchWay_CrossMatchItem), pos.column, pos.row, false);
        effectHorizontalPiecesMatch(pos.column, pos.row, EffectSwap_None, MatchWay_CrossMatchItem);
        effectVerticalPiecesMatch(pos.column, pos.row, EffectSwap_None, MatchWay_CrossMatchItem);
        existMatch = true;
    }

    void handleBombPropMatch(ref bool existMatch)
    {
        if (bombPropMatchPos == CoordinateInt.None) return;
        CoordinateInt pos = bombPropMatchPos;
        bombPropMatchPos = CoordinateInt.None;

        effectBombPropMatch(pos.column, pos.row);
        existMatch = true;
    }

    /// <summary>Starts the blast on the square around the cell: ring by ring, or all in one frame, with the centre first and the inner ring last.</summary>
    void effectBombPropMatch(int beginColumn, int beginRow)
    {
        BombPropMatchDelay prop = new(beginColumn, beginRow, Cof_BombPropMatchWaitTime_1);
        increaseDelayMatch(prop);

        prop.Rings.Add([new CoordinateInt(beginColumn, beginRow)]);
        for (int distance = 1; distance <= BombPropReach; distance++) prop.Rings.Add(squareRing(beginColumn, beginRow, distance));

        prop.bombMatchList.AddRange(prop.Rings[0]);
        for (int distance = BombPropReach; distance >= 1; distance--) prop.bombMatchList.AddRange(prop.Rings[distance]);

        if (isJamAt(beginColumn, beginRow)) prop.matchInfo.attackJam = true;
    }

    List<CoordinateInt> squareRing(int column, int row, int distance)
    {
        List<CoordinateInt> ring = [];
        for (int dc = -distance; dc <= distance; dc++)
        {
            for (int dr = -distance; dr <= distance; dr++)
            {
                if (Math.Max(Math.Abs(dc), Math.Abs(dr)) != distance) continue;
                CoordinateInt cell = new(column + dc, row + dr);
                if (isBlastCell(cell)) ring.Add(cell);
            }
        }

        return ring;
    }

    void handleRandomPropMatch(ref bool existMatch)
    {
        if (randomMatchPosList.Count == 0) return;
        increaseDelayMatch(new RandomPropMatchDelay(randomMatchPosList));
        randomMatchPosList.Clear();
        existMatch = true;
    }

    void handleRandomMatchPropDelayMatch(RandomPropMatchDelay prop, float dt)
    {
        if (!prop.countDown(dt)) return;
        foreach (CoordinateInt pos in prop.randomMatchPosList)
        {
            fixedPosHappenEffectMatch(prop.matchInfo, pos.column, pos.row, false);
            level.decreaseStateAtColumnRow(pos.column, pos.row, ChessBoardState_SingleMatch, 1);
        }

        prop.MatchComplete = true;
    }
}
