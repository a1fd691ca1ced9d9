using System.Numerics;

namespace Hedgerow;

/// <summary>Items collected for an event since the home page was last shown, such as medals, keys or gems. They drop into the event's button.</summary>
public sealed class CollectedEventItems
{
    /// <summary>The action that shows the items. It determines their place in the queue of the home page.</summary>
    public required ECityActionId Action { get; init; }

    public required int Count { get; init; }

    /// <summary>The sprite of a single item.</summary>
    public required string Sprite { get; init; }

    /// <summary>Whether the items are doubled while a double bonus is active.</summary>
    public bool CanDouble { get; init; } = true;

    /// <summary>The node that the items drop into, and their start position relative to it. By default, they drop into the button from the side.</summary>
    public (Node Part, Vector2 From)? Into { get; init; }

    /// <summary>Called when the items are about to be shown. The event clears its record of them and, if the argument is true, adds them a second time.
    /// Returns false if the event has ended in the meantime; then nothing is shown.</summary>
    public required Func<bool, bool> Take { get; init; }

    /// <summary>Runs after the items have dropped, for example to show an award. It must call its argument when it has finished.</summary>
    public Action<Action>? Then { get; init; }

    /// <summary>Whether <see cref="Then"/> opens a page. If so, input is blocked until then.</summary>
    public bool OpensPage { get; init; } = true;
}
