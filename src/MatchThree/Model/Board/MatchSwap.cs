namespace MatchThree;

/// <summary>A swap of two cells, with the properties of the pair that the rules need.</summary>
public sealed class MatchSwap
{
    /// <summary>The phase of the running swap; -1 when it is finished.</summary>
    public int swapStep;
    public float swapWaitTime;

    public Pieces? PiecesA;

    /// <summary>Null if the piece is swapped into an empty cell.</summary>
    public Pieces? PiecesB;
    public CoordinateInt posA;
    public CoordinateInt posB;

    /// <summary>Whether a prop forces the swap, which then stays even without a match.</summary>
    public bool forceSwap;
    public bool effectPiecesSwapMatch;
    public bool swapWithEmptyTile;

    /// <summary>Whether the possible move is a double click on a special piece instead of a swap.</summary>
    public bool clickMatch;

    /// <summary>Whether a colourless special piece fires because it was swapped with another piece.</summary>
    public bool noneColorEffectSwapWithNormal;
    public Pieces? noneColorEffectPieces;

    public PiecesType colorPiecesAimPiecesType;

    /// <summary>The ids of the pieces that were locked for the colour piece, so that the same pieces are unlocked later.</summary>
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
