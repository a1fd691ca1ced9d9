using Hedgerow.Server;

// Where it can be reached, and where it keeps what it knows.
string address = args.ElementAtOrDefault(0) ?? "http://127.0.0.1:8700", folder = args.ElementAtOrDefault(1) ?? "server-data";
await using GameServer server = await GameServer.Start(folder, address);
Console.WriteLine($"Games find this server at {server.RouterUrl}");
var end = new TaskCompletionSource();
Console.CancelKeyPress += (_, key) =>
{
    key.Cancel = true;
    end.TrySetResult();
};
AppDomain.CurrentDomain.ProcessExit += (_, _) => end.TrySetResult();
await end.Task;
