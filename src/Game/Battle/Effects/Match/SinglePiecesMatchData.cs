using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>One matched piece on its way out.</summary>
public sealed class SinglePiecesMatchData(Pieces pieces, PiecesType type, Vector2 position)
{
    public Pieces Pieces => pieces;

    /// <summary>What its flying copy looks like.</summary>
    public PiecesType PiecesType => type;

    /// <summary>Where the copy starts.</summary>
    public Vector2 PiecesPos => position;

    /// <summary>Seconds before it flies.</summary>
    public float Delay { get; init; }

    /// <summary>The board element that collects it, if any. Taken now, because the rules forget it with the chain.</summary>
    public ulong CompleteElementCollectID { get; } = pieces.CompleteElementCollectID;

    /// <summary>Whether a plain match took it, not a blast.</summary>
    public bool IsFromMatchChain { get; init; }
}
