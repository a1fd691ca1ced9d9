using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using Hedgerow;
using Hedgerow.Server;

namespace Benchmarks;

/// <summary>How the game's server answers many players: each saves every few seconds, as games do.</summary>
static class ServerBench
{
    const int Players = 1000, SecondsBetween = 5, Seconds = 20, Levels = 100;

    public static void Run()
    {
        // A save asks the running game what belongs to it.
        _ = new Engine.World(new Engine.HeadlessBackend());
        Play().GetAwaiter().GetResult();
    }

    static async Task Play()
    {
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        var answers = new ConcurrentBag<double>();
        await using (GameServer server = await GameServer.Start(folder))
        {
            string root = server.RouterUrl[..server.RouterUrl.LastIndexOf('/')];
            using var http = new System.Net.Http.HttpClient();
            string archive = JsonHelper.SerializeObject(new UserData
            {
                LevelDatas = Enumerable.Range(1, Levels).ToDictionary(id => id, id => new LevelData { Id = id, StarCount = 3, Score = 50_000 }),
            });
            await Task.WhenAll(Enumerable.Range(0, Players).Select(player => Task.Run(async () =>
            {
                // They don't come all at once, nor do they go on in step.
                await Task.Delay(player * SecondsBetween * 1000 / Players);
                string? id = (await Ask(new Proto_LoginReq { archive = archive }, player, null)).user_id;
                for (int save = 0; save < Seconds / SecondsBetween; save++)
                {
                    await Task.Delay(SecondsBetween * 1000);
                    await Ask(new Proto_UploadArchiveReq { archive = archive }, player, id);
                }
            })));

            async Task<T> Ask<T>(ProtoReqBase<T> request, int player, string? id) where T : ProtoResponseBase
            {
                (request.device_id, request.user_id) = ($"machine {player}", id);
                string zipped = PayloadText.GZipCompressString(JsonHelper.SerializeObject(request));
                var body = new StringContent(JsonHelper.SerializeObject(new PayloadEnvelope(zipped)), Encoding.UTF8, "application/json");
                long sent = Stopwatch.GetTimestamp();
                using HttpResponseMessage response = await http.PostAsync($"{root}/{request.ProtoId}", body);
                string reply = await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync();
                answers.Add(Stopwatch.GetElapsedTime(sent).TotalMilliseconds);
                return JsonHelper.DeserializeObject<T>(PayloadText.GZipDecompressString(reply)) is { status: 0 } answer
                    ? answer
                    : throw new InvalidDataException($"{request.ProtoId} was refused");
            }
        }
        Directory.Delete(folder, recursive: true);
        var row = new Row($"server, {Players} players: an answer", "5");
        foreach (double time in answers) row.Add(time, 0);
        row.Print();
    }
}
