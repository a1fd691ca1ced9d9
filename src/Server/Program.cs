using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Hedgerow;
using Hedgerow.Server;

// Where it can be reached, and where it keeps what it knows.
string address = args.ElementAtOrDefault(0) ?? "http://127.0.0.1:8700", folder = Path.GetFullPath(args.ElementAtOrDefault(1) ?? "server-data");
ServerLog.Receiver = Console.WriteLine;
// Texts that can't be read come from games, and from whoever says to be one.
ProtocolLog.Receiver = static line => ServerLog.Fail("A text can't be read", line);
try
{
    var end = new TaskCompletionSource();
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        end.TrySetResult();
    }
    using var asked = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    await using (GameServer server = await GameServer.Start(folder, address))
    {
        ServerLog.Tell($"Games find this server at {string.Join(" or ", AddressesOf(new Uri(server.RouterUrl)))}");
        ServerLog.Tell($"It keeps what it knows in {folder}");
        await end.Task;
        ServerLog.Tell("The server ends");
    }
    ServerLog.Tell("All is kept");
    return 0;
}
catch (Exception error) when (error is IOException or FormatException or InvalidOperationException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"The server can't start: {error.Message}\nIt takes an address and a folder, like: http://0.0.0.0:8700 server-data");
    return 1;
}

// A server that listens everywhere is found under each name that this machine has in its networks.
static IEnumerable<Uri> AddressesOf(Uri router) => router.Host is not ("0.0.0.0" or "[::]") ? [router] : NetworkInterface.GetAllNetworkInterfaces()
    .Where(static network => network.OperationalStatus == OperationalStatus.Up)
    .SelectMany(static network => network.GetIPProperties().UnicastAddresses)
    .Where(static own => own.Address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own.Address))
    .Select(own => new UriBuilder(router) { Host = $"{own.Address}" }.Uri)
    .DefaultIfEmpty(router);
