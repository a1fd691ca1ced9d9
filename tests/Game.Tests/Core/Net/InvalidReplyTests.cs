/*
 * Plays the game against a simulated server whose replies are altered on the way to the client,
 * and checks that the player can still go on. Each test first puts an EditedReplies in
 * HttpTransport.Web and only then calls GoHome, so the edit is in place from the first request.
 * The edit receives the unpacked JSON of one request type, while other replies pass through as
 * they are.
 */
using System.Text;
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

/// <summary>Servers that send impossible values, or values that don't fit the game's own tables. The player can go on playing.</summary>
public sealed class InvalidReplyTests : EventTest
{
    [Fact]
    public void A_season_that_the_server_opens_too_early_does_not_lock_the_player_in()
    {
        // The player has passed 11 levels, so a limit of 5 opens each listed activity. The season
        // must then be on without a guide holding a target, and the level button must still work.
        HttpTransport.Web = new EditedReplies(new Proto_ActivityListReq().ProtoId, static reply =>
        {
            foreach (JsonNode? entry in reply["valid_list"]!.AsArray()) entry!["limit_level"] = 5;
        });
        game.GoHome(passed: 11);
        WaitForRest();
        Assert.True(TimedEvents.instance.SeasonPass.IsOn);
        Assert.Null(Permanent_CustomGuide.instance.Target);
        game.Press("Btn_Level");
        game.RunUntil(() => Page == nameof(Page_LevelDetail));
    }

    [Theory]
    [InlineData(long.MaxValue)]
    [InlineData(long.MinValue)]
    public void Cards_with_an_impossible_time_can_be_turned_once_a_day(long time)
    {
        HttpTransport.Web = new EditedReplies(new Proto_GetSignInReq().ProtoId, reply => (reply["next_time"], reply["left_time"]) = (time, 0));
        game.GoHome(passed: 11);
        for (int day = 0; day < 2; day++)
        {
            WaitForRest();
            game.RunUntil(() => HttpWrapper.instance.IsSignInDue);
            GameManager.instance.Window.ShowWindow(nameof(Page_SignIn));
            game.RunUntil(() => Page == nameof(Page_SignIn) && GameManager.instance.Window.IsInteractEnable() && game.Part("Txt_Des").IsActiveInTree);
            // Emptied each day, so that the count below covers only this day's check-in.
            game.Lines.Clear();
            game.Press(game.Part("Tran_SignItemList").GetAll<MyButton>().First().Node, 5);
            game.Press("Btn_ClaimSingle");
            game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_SignIn)));
            game.Run(60);
            Assert.False(HttpWrapper.instance.IsSignInDue);
            Assert.InRange(game.Lines.Count(static line => line.StartsWith("checkin (")), 1, 4);
            // Nine o'clock on the following day, whatever the time was, so the second round needs
            // a new check-in.
            game.Clock.Now = game.Clock.Now.Date.AddDays(1).AddHours(9);
        }
        Assert.Empty(game.Errors);
    }

    /// <summary>Changes the replies to one type of request.</summary>
    sealed class EditedReplies(string id, Action<JsonObject> edit) : SimulatedNetwork
    {
        protected override HttpReply? Reply(string url, byte[] data)
        {
            HttpReply reply = Ask(url, data);
            // The slash makes the whole last segment match, not just its ending. Failed replies
            // have no content to edit and are returned unchanged.
            if (reply.Result != EHttpRequestResult.Success || !url.EndsWith($"/{id}", StringComparison.Ordinal)) return reply;
            JsonObject content = JsonNode.Parse(PayloadText.GZipDecompressString(Encoding.UTF8.GetString(reply.Data)))!.AsObject();
            edit(content);
            return reply with { Data = Encoding.UTF8.GetBytes(PayloadText.GZipCompressString(content.ToJsonString())) };
        }
    }
}
