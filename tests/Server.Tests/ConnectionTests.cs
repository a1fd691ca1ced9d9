using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class ConnectionTests : ServerTest
{
    /// <param name="isUnread">Whether the clients ask the server to close the connections, but never read its replies.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Idle_connections_can_not_use_up_the_file_descriptors(bool isUnread)
    {
        // Windows has no such limit.
        if (OperatingSystem.IsWindows()) return;
        const int files = 512, players = 30;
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
            // Three replies with such a garden don't fit into the system's buffers.
            string garden = Convert.ToBase64String(RandomNumberGenerator.GetBytes(16_000));
            for (int i = 0; i < players && isUnread; i++)
            {
                var client = new TestClient(routerUrl, $"garden {i}");
                await client.Login();
                Assert.Equal(0, await client.Upload($$"""{"garden":"{{garden}}"}"""));
            }
            // macOS only has one loopback address.
            string[] addresses = [OperatingSystem.IsLinux() ? "127.0.0.2" : "127.0.0.1", .. Enumerable.Repeat("127.0.0.1", files)];
            foreach (string address in addresses)
            {
                var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { ReceiveBufferSize = 4096 };
                idle.Add(socket);
                socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
                await socket.ConnectAsync(IPAddress.Loopback, new Uri(routerUrl).Port);
                if (!isUnread || idle.Count == 1) continue;
                await socket.SendAsync(ThreeRequests($"garden {idle.Count % players}"));
                // Wait for the first reply. The server would close the connection earlier otherwise, and there would be nothing to read.
                socket.Poll(TestClient.MaxWaiting, SelectMode.SelectRead);
            }
            // The oldest connections are closed, including that of the player's requests, so that the newcomer doesn't use it.
            await TestClient.Until(() => Task.FromResult(idle[1].Poll(TimeSpan.Zero, SelectMode.SelectRead)), static isClosed => isClosed);
            Assert.Equal(0, (await new TestClient(routerUrl, "newcomer").Login()).status);
            // The player who was there before is still connected, and so is the client at another address.
            Assert.True((await player.Ask(new Proto_PingReq())).isok);
            if (OperatingSystem.IsLinux()) Assert.False(idle[0].Poll(TimeSpan.Zero, SelectMode.SelectRead));
        }
        finally
        {
            idle.ForEach(static socket => socket.Dispose());
            small.Kill();
            await small.WaitForExitAsync();
        }

        static byte[] ThreeRequests(string device)
        {
            string body = JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(
                JsonHelper.SerializeObject(new Proto_LoginReq { device_id = device }))));
            return Encoding.UTF8.GetBytes(Request("keep-alive") + Request("keep-alive") + Request("close"));

            string Request(string connection) => $"POST /login HTTP/1.1\r\nHost: 127.0.0.1\r\nConnection: {connection}\r\n"
                + $"Content-Type: application/json\r\nContent-Length: {body.Length}\r\n\r\n{body}";
        }
    }

    [Fact]
    public async Task A_request_that_arrives_slowly_is_answered_before_the_server_ends()
    {
        string body = JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(
            JsonHelper.SerializeObject(new Proto_LoginReq { device_id = "slow" }))));
        using var client = new TcpClient("127.0.0.1", new Uri(server.Address).Port);
        using var reader = new StreamReader(client.GetStream());
        await client.GetStream().WriteAsync(Encoding.UTF8.GetBytes(
            $"POST {new Uri(server.Address).AbsolutePath.TrimEnd('/')}/login HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Type: application/json\r\n"
            + $"Expect: 100-continue\r\nContent-Length: {body.Length}\r\n\r\n{body[..20]}"));
        // The server sends this once it reads the request.
        Assert.Equal("HTTP/1.1 100 Continue", await reader.ReadLineAsync());
        Assert.Empty((await reader.ReadLineAsync())!);
        Task end = server.DisposeAsync().AsTask();
        await Task.Delay(300);
        await client.GetStream().WriteAsync(Encoding.UTF8.GetBytes(body[20..]));
        Assert.Equal("HTTP/1.1 200 OK", await reader.ReadLineAsync());
        await end;
        server = await GameServer.Start(folder);
    }
}
