using System.Net;

namespace Hedgerow;

/// <summary>The machine's proxy for all that is outside.
/// A server on the machine itself is asked without it: no proxy could reach it, and none needs to hear what is said.</summary>
sealed class OutwardProxy : IWebProxy
{
    public static OutwardProxy Instance { get; } = new();

    public ICredentials? Credentials { get => Own.Credentials; set => Own.Credentials = value; }

    static IWebProxy Own => System.Net.Http.HttpClient.DefaultProxy;

    public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : Own.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || Own.IsBypassed(host);
}
