/*
 * Works out the points for chains, hits on items and pieces, effect swaps and leftover moves. Each
 * override computes an amount and a cell, then hands both to award, which raises the shared
 * CurrentScore and appends a record to scoreRecordList. Chains are scaled by the matchBonus that
 * the caller passes in, while hits on single items and pieces get their factor from
 * getBonusOfMatchTyep. Swaps and leftover moves use fixed amounts.
 */
namespace MatchThree;

/// <summary>The scoring rules of the game.</summary>
public sealed class CommonScoreControl(MatchDataPool dataPool) : ScoreControl
{
    const int PiecesScore = 10;
    const int LineScore = 200;
    const int BombScore = 250;
    const int ColorScore = 300;
    const int ChameleonScore = 100;
    const int ObstaclePiecesScore = 100;
    const int CollectionScore = 10000;
    const int ClearStepScore = 2500;

    /// <summary>Points for swaps that trigger an effect, indexed by <see cref="EffectSwapEnum"/>.</summary>
    static readonly int[] SwapScores = [0, 500, 1000, 1500, 500, 1000, 500, 300, 2000, 2000, 2500, 2000, 5000];

    readonly MatchDataPool dataPool = dataPool;

    public override void normalMatchGetScore(int matchBonus, MatchChain chain, List<ItemBase> matchItems)
    {
        List<Pieces> piecesList = chain.getPiecesList();
        // Two sums are kept because matchBonus multiplies only this one. A chain of 4 that creates
        // a line piece, with matchBonus 2, gives 20 + 2 * (40 - 10) = 80.
        int score = PiecesScore * piecesList.Count;
        int effectScore = 0;
        for (int i = 0; i < piecesList.Count; i++)
        {
            Pieces pieces = piecesList[i];
            // Tested before the general effect case, so that the piece created by the chain earns
            // the small creation points and not those of a special piece caught in the chain.
            if (pieces == chain.CombineEffectPieces)
            {
                score -= PiecesScore;
                effectScore += pieces.effectType switch
                {
                    PiecesEffect_Fish or PiecesEffect_Vertical or PiecesEffect_Horizontal => 20,
                    PiecesEffect_Bomb => 30,
                    PiecesEffect_Color => 60,
                    _ => 0,
                };
            }
            else if (!pieces.isEffectNone())
            {
                score -= PiecesScore;
                // A special piece trades its 10 base points for a fixed amount that matchBonus
                // doesn't scale. Effects not listed add nothing.
                effectScore += pieces.effectType switch
                {
                    PiecesEffect_Vertical or PiecesEffect_Horizontal => LineScore,
                    PiecesEffect_Bomb => BombScore,
                    PiecesEffect_Chameleon => ChameleonScore,
                    _ => 0,
                };
            }
        }

        for (int i = 0; i < matchItems.Count; i++)
        {
            // Ice cakes are the only items that add to the chain's own score, and matchBonus
            // multiplies their points too.
            if (matchItems[i].ItemType == ItemType_IceCake) score += matchItems[i].MatchBaseScore;
        }

        CoordinateInt pos = chain.getShowScorePos();
        award(pos.column, pos.row, effectScore + matchBonus * score, ScoreOrder_Middle);
    }

    public override void itemMatchGetScore(MatchInfoDef matchInfo, ItemBase item, int column, int row, int matchDecreaseLevel)
    {
        // A lamp pays only for the hit that brings its level to 0.
        if (item.ItemType == ItemType_Lamp && item.ItemLevel > 0) return;

        // Eggs and mail boxes always pay their plain base score, whatever hit them.
        float bonus = item.ItemType is ItemType_Egg or ItemType_MailBox ? 1 : getBonusOfMatchTyep(matchInfo);
        ScoreOrderEnum order = item.OrderType is OrderType_None or OrderType_Bottom ? ScoreOrder_Bottom : ScoreOrder_Top;
        // The cast drops the fraction once, after the whole product: 1.5 * 25 * 1 gives 37.
        award(column, row, (int)(bonus * item.MatchBaseScore * matchDecreaseLevel), order);
    }

    public override void singlePiecesMatchGetScore(MatchInfoDef matchInfo, Pieces pieces)
    {
        // Chains are paid in normalMatchGetScore and swaps in swapEffectGetScore, so such hits
        // earn nothing here.
        if (matchInfo.matchWay == MatchWay_SwapEffect || matchInfo.matchType == MatchType_Normal) return;

        float bonus = getBonusOfMatchTyep(matchInfo);
        // The order of the arms matters. Line, bomb and colour effects come first and pay fixed
        // points even if the piece type would match a later arm. A walnut without such an effect,
        // hit by a plain bomb match, pays 2 * 100 = 200, and an ordinary piece 2 * 10 = 20.
        int score = pieces.effectType switch
        {
            PiecesEffect_Vertical or PiecesEffect_Horizontal => LineScore,
            PiecesEffect_Bomb => BombScore,
            PiecesEffect_Color => ColorScore,
            _ when pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell => (int)(bonus * ObstaclePiecesScore),
            _ when pieces.isCollectionTypePieces() => CollectionScore,
            PiecesEffect_None => (int)(bonus * PiecesScore),
            PiecesEffect_Chameleon => (int)(bonus * ChameleonScore),
            _ => 0,
        };
        award(pieces.Column, pieces.Row, score, ScoreOrder_Middle);
    }

    public override void swapEffectGetScore(EffectSwapEnum effectSwapType, Pieces? piecesA, Pieces? piecesB)
    {
        // The unsigned cast turns a negative value into a huge one, so a single comparison rejects
        // both ends of the range.
        if ((uint)effectSwapType >= (uint)SwapScores.Length) return;

        // Show the score at the left piece, or at the upper one if they are in the same column.
        CoordinateInt pos = piecesA == null ? CoordinateInt.None : new CoordinateInt(piecesA.Column, piecesA.Row);
        if (piecesB != null)
        {
            // The larger row is the upper one: pieces at column 4, rows 2 and 5, show the score at
            // row 5.
            if (piecesB.Column < pos.column) pos = new CoordinateInt(piecesB.Column, piecesB.Row);
            else if (piecesB.Column == pos.column) pos.row = Math.Max(pos.row, piecesB.Row);
        }

        award(pos.column, pos.row, SwapScores[(int)effectSwapType], ScoreOrder_Middle);
    }

    public override void clearStepGetScore(int column, int row) => award(column, row, ClearStepScore, ScoreOrder_Middle);

    void award(int column, int row, int score, ScoreOrderEnum order)
    {
        // Without points there is no record either, so every record added here carries a positive
        // amount that is also in the total.
        if (score <= 0) return;
        dataPool.CurrentScore.SetValue(dataPool.CurrentScore.Value + score);
        dataPool.scoreRecordList.Add(new RecordScore(column, row, score, order));
    }

    /// <summary>Returns the factor for the points of everything that an effect hits. Rare effects give more.</summary>
    static float getBonusOfMatchTyep(MatchInfoDef matchInfo)
    {
        // This table applies when the match type itself is a swap effect. The same swap can have
        // another factor in the next table: a bomb with a line gives 2 here but 3.5 there.
        if (matchInfo.matchType == MatchType_SwapEffect)
        {
            return matchInfo.effectSwapType switch
            {
                EffectSwap_BombWithLine => 2,
                EffectSwap_BombWithBomb or EffectSwap_ColorWithNormal => 2.5f,
                EffectSwap_ColorWithHor or EffectSwap_ColorWithVer or EffectSwap_ColorWithBomb or EffectSwap_ColorWithColor => 3,
                _ => 1,
            };
        }

        // Handles hits of another match type that still carry a swap. The match type is not
        // consulted in that case.
        if (matchInfo.effectSwapType != EffectSwap_None)
        {
            return matchInfo.effectSwapType switch
            {
                EffectSwap_LineWithLine => 3,
                EffectSwap_BombWithLine => 3.5f,
                _ => 1,
            };
        }

        // Checked after both swap tables, so this way of matching loses only the bonus of the
        // match type.
        if (matchInfo.matchWay == MatchWay_CrossMatchItem) return 1;
        return matchInfo.matchType switch
        {
            MatchType_Horizontal or MatchType_Vertical or MatchType_Fish or MatchType_FishRound => 1.5f,
            MatchType_Bomb => 2,
            MatchType_Color => 2.5f,
            MatchType_BombWithBomb => 4,
            MatchType_ColorWithColor => 5,
            _ => 1,
        };
    }
}
