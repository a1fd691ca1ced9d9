using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A matched piece that leaves the board.</summary>
public sealed class SinglePiecesMatchData(Pieces pieces, PiecesType type, Vector2 position)
{
    public Pieces Pieces => pieces;

    /// <summary>The type that its flying copy shows.</summary>
    public PiecesType PiecesType => type;

    /// <summary>Start position of the copy.</summary>
    public Vector2 PiecesPos => position;

    /// <summary>Seconds before the copy starts.</summary>
    public float Delay { get; init; }

    /// <summary>Whether a copy flies to the goal. Otherwise the piece counts at once.</summary>
    public bool IsFly { get; init; } = pieces.PiecesType is not (PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Balloon);

    /// <summary>Kind of the board element that collects the piece, such as a curtain.</summary>
    public MyElement CompleteElementCollectType { get; } = pieces.CompleteElementCollectType;

    /// <summary>ID of the board element that collects the piece, or 0. Copied here, because the rules clear it together with the chain.</summary>
    public ulong CompleteElementCollectID { get; } = pieces.CompleteElementCollectID;

    /// <summary>Whether the piece was removed by a plain match, not by an explosion.</summary>
    public bool IsFromMatchChain { get; init; }
}
