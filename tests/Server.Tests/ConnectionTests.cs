using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class ConnectionTests : ServerTest
{
    [Fact]
    public async Task Idle_connections_can_not_use_up_the_file_descriptors()
    {
        // Windows has no such limit.
        if (OperatingSystem.IsWindows()) return;
        const int files = 512;
        using Process small = Process.Start(new ProcessStartInfo("sh",
            ["-c", $"ulimit -n {files}; exec dotnet '{typeof(GameServer).Assembly.Location}' http://127.0.0.1:0 '{Path.Combine(folder, "small")}'"])
        {
            RedirectStandardOutput = true,
        })!;
        var idle = new List<Socket>();
        try
        {
            string routerUrl = (await small.StandardOutput.ReadLineAsync())!.Split(' ')[^1];
            using var player = new ChannelPlayer(routerUrl, "player");
            await player.SignIn();
            for (int i = 0; i < files * 2; i++)
            {
                var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
                idle.Add(socket);
                await socket.ConnectAsync(IPAddress.Loopback, new Uri(routerUrl).Port);
            }
            Assert.Equal(0, (await new TestClient(routerUrl, "newcomer").Login()).status);
            // The player who was there before is still connected.
            Assert.True((await player.Ask(new Proto_PingReq())).isok);
        }
        finally
        {
            idle.ForEach(static socket => socket.Dispose());
            small.Kill();
            await small.WaitForExitAsync();
        }
    }
}
