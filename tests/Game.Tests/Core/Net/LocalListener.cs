using System.Net;
using System.Net.Sockets;

namespace Hedgerow.Tests;

/// <summary>A web server at a free port of this machine, which tests operate by hand.</summary>
sealed class LocalListener : IDisposable
{
    public LocalListener()
    {
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        Address = $"127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}/";
        free.Stop();
        Http.Prefixes.Add($"http://{Address}");
    }

    /// <summary>The host, the port and a slash.</summary>
    public string Address { get; }

    public HttpListener Http { get; } = new();

    public void Dispose() => Http.Close();
}
