namespace Hedgerow;

/// <summary>One group of things on their way to the counters of the home page.
/// However it ends, the player is free again, nothing hangs in the air and whoever waits is told, once; only a home page that is left tells nobody.</summary>
sealed class HomeFlight : IDisposable
{
    readonly Page_City home;
    readonly IReadOnlyList<Node> flying;
    readonly IDisposable? blocked;
    Action? landed, ended;

    /// <param name="flying">All that flies.</param>
    /// <param name="isBlocking">Whether the player has to wait.</param>
    public HomeFlight(Page_City home, IReadOnlyList<Node> flying, bool isBlocking, Action? landed = null, Action? ended = null)
    {
        (this.home, this.flying, this.landed, this.ended) = (home, flying, landed, ended);
        if (isBlocking) blocked = GameManager.instance.Window.Block(home);
        home.Flights.Add(this);
    }

    /// <summary>Coins that have not landed yet: their counter does not show them.</summary>
    public int Coins { get; set; }

    /// <summary>Whether only coins fly, or only lives: their counter answers to no press meanwhile.</summary>
    public bool IsOnlyGold { get; init; }
    public bool IsOnlyLives { get; init; }

    /// <summary>How many have reached their counters.</summary>
    public int Landed { get; set; }

    /// <summary>Nobody who has pressed for the next level waits for this: below its page things fly on.</summary>
    public Wait AllLanded => Wait.Until(() => Landed >= flying.Count || home.IsLevelAwaited);

    /// <summary>Tells that everything has landed; its counters may still be moving.</summary>
    public void TellLanded() => Tell(ref landed);

    public void Dispose()
    {
        home.Flights.Remove(this);
        blocked?.Dispose();
        if (home.IsGone || !home.IsLevelAwaited)
            foreach (Node node in flying) Util.DestroyGameObject(node);
        if (home.IsGone) return;
        TellLanded();
        Tell(ref ended);
    }

    static void Tell(ref Action? callback)
    {
        Action? once = callback;
        callback = null;
        World.Tell(once, "What follows a flight on the home page");
    }
}
