using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Hedgerow;
using Hedgerow.Server;

ServerLog.Receiver = static line =>
{
    try
    {
        Console.WriteLine(line);
    }
    catch (IOException)
    {
        // The terminal was closed. The server must still reply to games and save their data.
    }
};
ProtocolLog.Receiver = ServerLog.Write;
try
{
    if (Moderation.IsCommand(args))
    {
        foreach (string line in Moderation.Run(args)) Console.WriteLine(line);
        return 0;
    }
    if (args.Contains("--help"))
    {
        Console.WriteLine(Settings.Usage);
        return 0;
    }
    Settings settings = Settings.Read(args);
    var end = new TaskCompletionSource();
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        end.TrySetResult();
    }
    using var asked = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
    await using (GameServer server = await GameServer.Start(settings))
    {
        // From now on, texts come from clients. Their content must not appear in the log.
        ProtocolLog.Receiver = static _ => ServerLog.Fail("A client sent invalid data", "it gets no response");
        ServerLog.Write($"Address for games: {string.Join(" or ", AddressesOf(new Uri(server.RouterUrl)))}");
        ServerLog.Write($"Data folder: {settings.Folder}");
        await end.Task;
        ServerLog.Write("The server is shutting down");
    }
    ServerLog.Write("All data is saved");
    return 0;
}
catch (Exception error) when (error is IOException or FormatException or InvalidOperationException
    or UnauthorizedAccessException or CryptographicException or InvalidDataException or AggregateException or SocketException or ArgumentException
    or TypeInitializationException)
{
    // Steps that wait for others wrap their errors, as do classes that read a file when they are first used.
    string reason = error is AggregateException or TypeInitializationException ? error.GetBaseException().Message : error.Message;
    Console.Error.WriteLine(Moderation.IsCommand(args) ? reason : $"The server can't start: {reason}");
    if (error is FormatException) Console.Error.WriteLine(Settings.Usage);
    return 1;
}

// A server that listens on all addresses can be reached at each address that this machine has in its networks.
static IEnumerable<Uri> AddressesOf(Uri router) => router.Host is not ("0.0.0.0" or "[::]") ? [router] : NetworkInterface.GetAllNetworkInterfaces()
    .Where(static network => network.OperationalStatus == OperationalStatus.Up)
    .SelectMany(static network => network.GetIPProperties().UnicastAddresses)
    .Where(static own => own.Address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(own.Address))
    .Select(own => new UriBuilder(router) { Host = $"{own.Address}" }.Uri)
    .DefaultIfEmpty(router);
