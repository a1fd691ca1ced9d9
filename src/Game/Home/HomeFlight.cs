namespace Hedgerow;

/// <summary>A group of objects that fly to the counters of the home page. However the flight ends, input is unblocked, no object is left behind
/// and the callbacks run exactly once. They don't run if the home page is gone.</summary>
sealed class HomeFlight : IDisposable
{
    /// <summary>Seconds in which objects fade that are still flying when the next level opens. They must not be seen in front of its page.</summary>
    const float FadeTime = 0.15f;

    readonly Page_City home;
    readonly IReadOnlyList<Node> flying;
    readonly IDisposable? blocked;
    Action? landed, ended;

    /// <param name="flying">All objects in the group.</param>
    /// <param name="isBlocking">Whether input is blocked during the flight.</param>
    public HomeFlight(Page_City home, IReadOnlyList<Node> flying, bool isBlocking, Action? landed = null, Action? ended = null)
    {
        (this.home, this.flying, this.landed, this.ended) = (home, flying, landed, ended);
        if (isBlocking) blocked = GameManager.instance.Window.Block(home);
        home.Flights.Add(this);
    }

    /// <summary>Number of coins that haven't landed yet. The counter doesn't include them.</summary>
    public int Coins { get; set; }

    /// <summary>Whether lives are on their way. The heart doesn't show them until they land.</summary>
    public bool HasLives { get; set; }

    /// <summary>Whether only coins, or only lives, are flying. Their counter ignores presses meanwhile.</summary>
    public bool IsOnlyGold { get; init; }
    public bool IsOnlyLives { get; init; }

    /// <summary>Number of objects that have reached their counters.</summary>
    public int Landed { get; set; }

    /// <summary>Waits until all objects have landed, or until the player has asked for the next level.</summary>
    public Wait AllLanded => Wait.Until(() => Landed >= flying.Count || home.IsLevelAwaited);

    /// <summary>Reports that everything has landed. The counters may still be moving.</summary>
    public void ReportLanded() => Call(ref landed);

    public void Dispose()
    {
        home.Flights.Remove(this);
        blocked?.Dispose();
        foreach (Node node in flying.Where(static node => node.Exists()))
        {
            if (home.IsGone || !home.IsLevelAwaited) node.Destroy();
            else node.FadeTo(0, FadeTime).OnDone(node.Destroy);
        }
        if (home.IsGone) return;
        home.IsHeartOutdated = true;
        ReportLanded();
        Call(ref ended);
    }

    static void Call(ref Action? callback)
    {
        Action? once = callback;
        callback = null;
        World.Notify(once, "The callback after a flight on the home page");
    }
}
