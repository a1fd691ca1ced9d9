using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Hedgerow;
using Hedgerow.Server;

ServerLog.Receiver = Console.WriteLine;
ProtocolLog.Receiver = ServerLog.Tell;
try
{
    Settings settings = Settings.Read(args);
    var end = new TaskCompletionSource();
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        end.TrySetResult();
    }
    using var asked = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    await using (GameServer server = await GameServer.Start(settings))
    {
        // From now on texts come from anybody, and what stands in them is not for the log.
        ProtocolLog.Receiver = static _ => ServerLog.Fail("Somebody sends what can't be read", "it gets no answer");
        ServerLog.Tell($"Games find this server at {string.Join(" or ", AddressesOf(new Uri(server.RouterUrl)))}");
        ServerLog.Tell($"It keeps what it knows in {settings.Folder}");
        await end.Task;
        ServerLog.Tell("The server ends");
    }
    ServerLog.Tell("All is kept");
    return 0;
}
catch (Exception error) when (error is IOException or FormatException or InvalidOperationException
    or UnauthorizedAccessException or CryptographicException or InvalidDataException or AggregateException)
{
    Console.Error.WriteLine($"The server can't start: {error.Message}");
    if (error is FormatException) Console.Error.WriteLine(Settings.Usage);
    return 1;
}

// A server that listens everywhere is found under each name that this machine has in its networks.
static IEnumerable<Uri> AddressesOf(Uri router) => router.Host is not ("0.0.0.0" or "[::]") ? [router] : NetworkInterface.GetAllNetworkInterfaces()
    .Where(static network => network.OperationalStatus == OperationalStatus.Up)
    .SelectMany(static network => network.GetIPProperties().UnicastAddresses)
    .Where(static own => own.Address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own.Address))
    .Select(own => new UriBuilder(router) { Host = $"{own.Address}" }.Uri)
    .DefaultIfEmpty(router);
