namespace Hedgerow;

/// <summary>A network client whose replies can be held back.</summary>
public interface INetworkRequestHandler
{
    /// <summary>Whether replies are handled when they come.</summary>
    bool EnableHandleMsg { get; set; }

    /// <summary>Makes itself known to the game manager.</summary>
    void Add2RequestList();
}
