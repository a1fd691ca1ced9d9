using System.Numerics;

namespace Hedgerow;

/// <summary>What levels have brought for an event since the home page was seen last: medals, keys, gems. It drops into the button of the event.</summary>
public sealed class EntranceGain
{
    /// <summary>Its place in the queue of the home page.</summary>
    public required ECityActionId Action { get; init; }

    public required int Count { get; init; }

    /// <summary>One of them.</summary>
    public required string Sprite { get; init; }

    /// <summary>Whether a double bonus counts it twice.</summary>
    public bool CanDouble { get; init; } = true;

    /// <summary>The part that takes it in, and where it stands before, seen from there. Usually that is the button, and beside it.</summary>
    public (Node Part, Vector2 From)? Into { get; init; }

    /// <summary>Its turn has come: the event forgets what it has kept for this moment, and counts it once more where it is doubled.
    /// False where the event has ended meanwhile; then nothing is shown.</summary>
    public required Func<bool, bool> Take { get; init; }

    /// <summary>What follows at once, an award for example. It calls what it is given when it is over.</summary>
    public Action<Action>? Then { get; init; }

    /// <summary>Whether a page opens with what follows: the player waits for it.</summary>
    public bool OpensPage { get; init; } = true;
}
