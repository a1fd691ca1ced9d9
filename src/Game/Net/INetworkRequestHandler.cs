namespace Hedgerow;

/// <summary>A network client whose replies can be held back.</summary>
public interface INetworkRequestHandler
{
    /// <summary>Whether replies are handled on arrival instead of being held back.</summary>
    bool EnableHandleMsg { get; set; }

    /// <summary>Registers this client with the game manager.</summary>
    void Add2RequestList();
}
