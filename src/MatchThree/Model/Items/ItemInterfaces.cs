namespace MatchThree;

/// <summary>An item that collects a number of pieces of one colour, such as a curtain or a drill.</summary>
public interface IPiecesCollector
{
    PiecesType CollectType { get; }

    /// <summary>Pieces still to collect.</summary>
    int CollectCount { get; set; }
}

/// <summary>A cover that moves with the piece under it, such as a fly or an ice box.</summary>
public interface IAttachedToPiece
{
    Pieces? AttachPieces { get; set; }
}
