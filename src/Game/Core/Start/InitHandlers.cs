using System.Collections;

namespace Hedgerow;

/// <summary>A service or overlay with asynchronous initialisation that the start-up waits for.</summary>
public interface IAsyncInitHandler
{
    IEnumerator AsyncInit();
}

/// <summary>A service or overlay that is initialised right after its creation.</summary>
public interface ISyncInitHandler
{
    void SyncInit();
}
