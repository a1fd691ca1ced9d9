namespace MatchThree;

/// <summary>An item that asks for a number of pieces of one colour: a curtain, a drill.</summary>
public interface IPiecesCollector
{
    PiecesType CollectType { get; }

    /// <summary>Pieces still to collect.</summary>
    int CollectCount { get; set; }
}

/// <summary>A cover that travels with the piece under it: a fly, an ice box.</summary>
public interface IPiecesRider
{
    Pieces? AttachPieces { get; set; }
}
