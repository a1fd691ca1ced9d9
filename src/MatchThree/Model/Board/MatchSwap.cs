namespace MatchThree;

/// <summary>One swap of two cells, and what the rules ask about the pair.</summary>
public sealed class MatchSwap
{
    /// <summary>The phase of the running swap; -1 when it is finished.</summary>
    public int swapStep;
    public float swapWaitTime;

    public Pieces? PiecesA;

    /// <summary>None for a swap into an empty cell.</summary>
    public Pieces? PiecesB;
    public CoordinateInt posA;
    public CoordinateInt posB;

    /// <summary>A prop forces the swap: it stays without a match.</summary>
    public bool forceSwap;
    public bool effectPiecesSwapMatch;
    public bool swapWithEmptyTile;

    /// <summary>The possible move is a double click on a special piece, not a swap.</summary>
    public bool clickMatch;

    /// <summary>A colourless special piece fires because it was swapped with another piece.</summary>
    public bool noneColorEffectSwapWithNormal;
    public Pieces? noneColorEffectPieces;

    public PiecesType colorPiecesAimPiecesType;

    /// <summary>The pieces that were locked for the colour piece, so that the same ones are unlocked later.</summary>
    public readonly List<ulong> colorPiecesAimLockSwapID = [];

    public MatchSwap()
    {
    }

    public MatchSwap(Pieces? PiecesA, Pieces? PiecesB, int fromColumn, int fromRow, int toColumn, int toRow)
    {
        this.PiecesA = PiecesA;
        this.PiecesB = PiecesB;
        posA = new CoordinateInt(fromColumn, fromRow);
        posB = new CoordinateInt(toColumn, toRow);
    }

    public bool isSamePiecesType() =>
        PiecesA != null && PiecesB != null
        && PiecesA.PiecesType == PiecesB.PiecesType && PiecesA.effectType == PiecesB.effectType;

    public bool isBothEffectPiecesSwapMatch() =>
        PiecesA != null && PiecesB != null && PiecesA.couldSwapMatchDirectly() && PiecesB.couldSwapMatchDirectly();

    public bool isContainColorPieces() => isColor(PiecesA) || isColor(PiecesB);

    public bool isColorEffectWithNormalEffect() =>
        PiecesA != null && PiecesB != null
        && ((isColor(PiecesA) && PiecesB.isNormalEffectPieces()) || (isColor(PiecesB) && PiecesA.isNormalEffectPieces()));

    public bool isColorEffectWithNormalPieces() =>
        PiecesA != null && PiecesB != null
        && ((isColor(PiecesA) && PiecesB.isCouldNormalMatchType()) || (isColor(PiecesB) && PiecesA.isCouldNormalMatchType()));

    public bool isColorEffectWithColorEffect() => isColor(PiecesA) && isColor(PiecesB);

    static bool isColor(Pieces? pieces) => pieces?.effectType == PiecesEffect_Color;
}
