using System.Net;

namespace Hedgerow;

/// <summary>The system's proxy, used for all external addresses.
/// Servers on this machine are accessed directly: a proxy could not reach them and has no need to see the traffic.</summary>
sealed class ExternalProxy : IWebProxy
{
    public static ExternalProxy Instance { get; } = new();

    public ICredentials? Credentials { get => Own.Credentials; set => Own.Credentials = value; }

    static IWebProxy Own => System.Net.Http.HttpClient.DefaultProxy;

    public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : Own.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || Own.IsBypassed(host);
}
