using System.Collections;

namespace Hedgerow;

/// <summary>A service or overlay that the start-up waits for.</summary>
public interface IAsyncInitHandler
{
    IEnumerator AsyncInit();
}

/// <summary>A service or overlay that has something to do right after it was made.</summary>
public interface ISyncInitHandler
{
    void SyncInit();
}
