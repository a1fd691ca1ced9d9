/*
 * Checks that the server keeps answering while connections are numerous, idle or slow. The first
 * test calls the ConnectionLimiter directly with connections that exist only in memory. The second
 * fills a server in a process of its own, and the third sends a request in two parts while the
 * server from ServerTest is shutting down.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Hedgerow.Server;
using Microsoft.AspNetCore.Connections;

namespace Hedgerow.Tests;

public sealed class ConnectionTests : ServerTest
{
    [Fact]
    public void One_address_can_not_use_up_the_connections()
    {
        int served = 0;
        ConnectionDelegate limited = new ConnectionLimiter(Settings.Read(["--proxy", "192.0.2.9"])).Limit(_ =>
        {
            // Counts the connection and then never ends, so each one stays open and keeps its
            // place.
            served++;
            return Task.Delay(Timeout.Infinite);
        });
        // A school with a thousand players needs seven thousand at once.
        Assert.InRange(Open("192.0.2.1"), 7000, 9999);
        // All of them pass, because this is the address named as the proxy.
        Assert.Equal(10_000, Open("192.0.2.9"));
        // The first address still holds its connections, yet another one gets its own full share.
        Assert.InRange(Open("192.0.2.2"), 7000, 9999);

        int Open(string address)
        {
            served = 0;
            for (int i = 0; i < 10_000; i++) _ = limited(new DefaultConnectionContext { RemoteEndPoint = new IPEndPoint(IPAddress.Parse(address), 1) });
            return served;
        }
    }

    [Fact]
    public async Task Idle_connections_can_not_use_up_the_file_descriptors()
    {
        // Windows has no such limit.
        if (OperatingSystem.IsWindows()) return;
        // The limit applies to the shell and what it starts, not to the test's own process.
        // Through exec, the server takes the place of the shell, so Kill below ends the server
        // itself.
        const int files = 2048;
        using Process small = Process.Start(new ProcessStartInfo("sh",
            ["-c", $"ulimit -n {files}; exec dotnet '{typeof(GameServer).Assembly.Location}' http://127.0.0.1:0 '{Path.Combine(folder, "small")}'"])
        {
            RedirectStandardOutput = true,
        })!;
        var idle = new List<TcpClient>();
        try
        {
            // The first line of output ends with the address, which nobody knows earlier because
            // port 0 was asked for.
            string routerUrl = (await small.StandardOutput.ReadLineAsync())!.Split(' ')[^1];
            using var player = new ChannelPlayer(routerUrl, "player");
            await player.SignIn();
            // 100 more than the process may have open files, so the server can't keep them all.
            for (int i = 0; i < files + 100; i++)
            {
                try
                {
                    idle.Add(new TcpClient("127.0.0.1", new Uri(routerUrl).Port));
                }
                catch (SocketException)
                {
                    // The server has already closed it.
                }
            }
            Assert.True((await player.Ask(new Proto_PingReq())).isok);
        }
        finally
        {
            idle.ForEach(static client => client.Dispose());
            small.Kill();
            await small.WaitForExitAsync();
        }
    }

    [Fact]
    public async Task A_request_that_arrives_slowly_is_answered_before_the_server_ends()
    {
        string body = JsonHelper.SerializeObject(new PayloadEnvelope(PayloadText.GZipCompressString(
            JsonHelper.SerializeObject(new Proto_LoginReq { device_id = "slow" }))));
        using var client = new TcpClient("127.0.0.1", new Uri(server.Address).Port);
        using var reader = new StreamReader(client.GetStream());
        // Content-Length announces the whole body, but only 20 characters follow, so the server
        // has to wait for the rest. The body is ASCII, so its length in characters is also its
        // length in bytes.
        await client.GetStream().WriteAsync(Encoding.UTF8.GetBytes(
            $"POST {new Uri(server.Address).AbsolutePath.TrimEnd('/')}/login HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Type: application/json\r\n"
            + $"Expect: 100-continue\r\nContent-Length: {body.Length}\r\n\r\n{body[..20]}"));
        // The server sends this once it reads the request.
        Assert.Equal("HTTP/1.1 100 Continue", await reader.ReadLineAsync());
        Assert.Empty((await reader.ReadLineAsync())!);
        // Not awaited yet, because the server waits for a request whose rest is only sent below.
        // The pause gives the shutdown time to begin.
        Task end = server.DisposeAsync().AsTask();
        await Task.Delay(300);
        await client.GetStream().WriteAsync(Encoding.UTF8.GetBytes(body[20..]));
        Assert.Equal("HTTP/1.1 200 OK", await reader.ReadLineAsync());
        await end;
        // Leaves a running server in the field again, as before the test.
        server = await GameServer.Start(folder);
    }
}
