/*
 * Plays against a server of its own and then checks the report file it leaves behind: accepted
 * reports are stored with their values, while refused ones and anything that identifies the
 * machine or account are not.
 */
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class ReportTests
{
    [Fact]
    public async Task Reports_of_games_are_readable_and_contain_no_credentials()
    {
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName, token;
        // The block stops the server before the file is read, so the checks see its final content.
        await using (GameServer server = await GameServer.Start(folder))
        {
            var home = new TestClient(server.RouterUrl, "secret machine");
            // Reports need a login. The single line expected below proves that neither this one
            // nor the oversized one was written.
            Assert.Equal(RefusedException.NotAllowed, (await home.Ask(new Proto_RecordReq { id = "level_start" })).status);
            await home.Login();
            home.Token = (await home.Ask(new Proto_GardenAccountReq { name = "Clover", password = "twelve snails", is_new = true })).social_token;
            token = home.Token!;
            Assert.Equal(0, (await home.Ask(new Proto_RecordReq { id = "level_start", More = new() { ["level_id"] = 12 } })).status);
            Assert.Equal(RefusedException.Nonsense, (await home.Ask(new Proto_RecordReq { id = new string('a', 5000) })).status);
        }
        string line = Assert.Single(File.ReadAllLines(Path.Combine(folder, "reports.txt")));
        Assert.Contains("\"id\":\"level_start\"", line);
        Assert.Contains("\"level_id\":12", line);
        // The device is called "secret machine", so this word would reveal its id.
        Assert.DoesNotContain("secret", line);
        Assert.DoesNotContain(token, line);
        Directory.Delete(folder, recursive: true);
    }
}
