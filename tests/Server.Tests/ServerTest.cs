using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Base class for tests with a server of their own, whose data is deleted afterwards.</summary>
public abstract class ServerTest : IAsyncLifetime
{
    private protected readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    private protected GameServer server = null!;

    public virtual async Task InitializeAsync() => server = await GameServer.Start(folder);

    public virtual async Task DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }
}
