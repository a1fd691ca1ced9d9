/*
 * Checks how HttpWrapper finds its server, signs in, retries, queues requests and uploads the
 * save, and how it chooses between a local and a server record. A TestServer stands in for the
 * transport: it answers by request id from Answers and logs what arrives in Requests. Most network
 * tests set the answers first, then call UseServer, which leads through the router reply to the
 * login, and step the game until a condition holds. The tests of Decide and HasAllOf compare
 * records directly, without a request.
 */
namespace Hedgerow.Tests;

public sealed class RequestTests : IDisposable
{
    readonly TestGame game = new();
    readonly TestServer server;
    readonly HttpWrapper http;
    readonly List<string> heard = [];

    /// <summary>
    /// The order matters: HttpWrapper is added to a player that has started, and the transport is
    /// replaced before a test sends its first request. TestServer needs the game, so it can't be a
    /// field initializer.
    /// </summary>
    public RequestTests()
    {
        game.BootResources();
        game.StartPlayer();
        http = new Node("Http").Add<HttpWrapper>();
        GameManager.instance.Http.Transport = server = new TestServer(game);
        // Gives five ids a path of their own, such as test/login. A test that needs other routes
        // overwrites this answer before UseServer.
        server.Answers["get_router"] = _ => new Proto_GetRouterResp
        {
            status = 0,
            router_list = [.. new[]
            {
                "login", "upload_archive", "update_user_info", "get_server_timestamp", "sync_award_payback",
            }.Select(id => new RouterData(id, $"test/{id}"))],
        };
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Queued_requests_are_sent_one_after_the_other_until_each_succeeds()
    {
        // Without a status the login fails, which the test waits for, so that no login attempt is
        // under way when the queue is measured.
        server.Answers["login"] = _ => new Proto_LoginResp();
        http.UseServer("test/get_router");
        game.RunUntil(() => http.LoginState == ELoginState.LoginFailed);

        // The counter goes 2, 1, 0, so the first two uploads get no reply and the third succeeds.
        // That makes three entries in times below.
        int failures = 2;
        double start = server.Time;
        server.Answers["upload_archive"] = _ => failures-- > 0 ? null : new ProtoResponseBase { status = 0 };
        server.Answers["get_server_timestamp"] = _ => new Proto_ServerTimeResp { status = 0 };
        http.HttpRequest(new Proto_UploadArchiveReq(), reply => heard.Add($"first {reply.status}"), enqueue: true);
        http.HttpRequest(new Proto_ServerTimeReq(), reply => heard.Add($"second {reply.status}"), enqueue: true);
        // This one has to fail too, because a success would reset the retry delay.
        http.HttpRequest(new Proto_UpdateUserInfoReq(), _ => heard.Add("at once"), alsoFailed: true);
        // Three callbacks are expected: the failure of the request outside the queue, which
        // doesn't wait for the others, and then the two queued ones in the order in which they
        // were added.
        game.RunUntil(() => heard.Count == 3);

        Assert.Equal(["at once", "first 0", "second 0"], heard);
        double[] times = [.. server.Requests.Where(request => request.Id == "upload_archive").Select(request => request.Time)];
        // On a busy machine a request may come late, but never early.
        Assert.True(times[1] - start >= 5 && times[2] - start >= 15, "The pauses grow");
        // The queued time request comes last, so it was held back until the upload had succeeded,
        // and the upload wasn't repeated afterwards.
        Assert.Equal("get_server_timestamp", server.Requests[^1].Id);
    }

    [Fact]
    public void Save_data_that_the_server_refuses_is_only_uploaded_again_after_a_change()
    {
        server.Answers["login"] = _ => new Proto_LoginResp { status = 0, user_id = "A" };
        new Node("Channel").Add<WebSocketWrapper>();
        server.Answers["upload_archive"] = _ => new ProtoResponseBase { status = ProtoResponseBase.Invalid };
        http.UseServer("test/get_router");
        // Counts anew at each call, because the list of requests grows while the game runs.
        int Uploads() => server.Requests.Count(static request => request.Id == "upload_archive");
        game.RunUntil(() => Uploads() > 0);
        // The first 20 seconds let requests that were already on their way finish. Only the second
        // 20 seconds are compared, and they must add no upload.
        game.Run(20);
        int before = Uploads();
        game.Run(20);
        Assert.Equal(before, Uploads());
        // Marking the data as changed is enough to lift the refusal, even though the server would
        // still answer Invalid.
        UserDataManager.instance.SetUserDataDirty();
        game.RunUntil(() => Uploads() > before);
    }

    [Fact]
    public void Save_data_that_is_too_large_for_the_server_is_not_sent()
    {
        server.Answers["login"] = _ => new Proto_LoginResp { status = 0, user_id = "A" };
        new Node("Channel").Add<WebSocketWrapper>();
        http.UseServer("test/get_router");
        UserData player = UserDataManager.instance.UserData;
        // The name alone has MaxSize characters, so the whole record is larger still. It is set
        // before the game is stepped, so that no smaller record can be uploaded first.
        player.UserName = new string('a', Proto_UploadArchiveReq.MaxSize);
        game.RunUntil(() => http.IsLogin);
        game.Run(20);
        Assert.DoesNotContain(server.Requests, static request => request.Id == "upload_archive");
        // Once the record is small again and marked as changed, the upload must follow without
        // another login.
        player.UserName = "A";
        UserDataManager.instance.SetUserDataDirty();
        game.RunUntil(() => server.Requests.Exists(static request => request.Id == "upload_archive"));
    }

    [Fact]
    public void A_reply_from_an_intermediary_causes_a_retry()
    {
        server.Answers["login"] = _ => new Proto_LoginResp { status = 0, user_id = "A" };
        // For example, the welcome page of a café's Wi-Fi.
        server.Stranger = "<html>Welcome!</html>";
        http.UseServer("test/get_router");
        // The page has to reach the client before it is taken away, so the game runs for one more
        // second after the first request has been logged. The login that follows proves that the
        // client asked again by itself.
        game.RunUntil(() => server.Requests.Count == 1);
        game.Run(1);
        server.Stranger = null;
        game.RunUntil(() => http.IsLogin);
    }

    [Fact]
    public void Signing_out_before_the_reply_arrives_stays_effective()
    {
        // Signing out inside the answer puts it exactly between the request and its reply. The
        // reply still reports success, and the client has to ignore it.
        server.Answers["login"] = _ =>
        {
            http.Logout();
            return new Proto_LoginResp { status = 0, user_id = "A" };
        };
        http.UseServer("test/get_router");
        game.RunUntil(() => server.Requests.Exists(request => request.Id == "login"));
        // Leaves time for the late reply to arrive, since the state would also be None before it
        // does.
        game.Run(2);
        Assert.Equal(ELoginState.None, http.LoginState);
    }

    [Fact]
    public void An_account_on_the_game_s_own_server_remains_valid_at_another_address()
    {
        server.Answers["login"] = _ => new Proto_LoginResp { status = 0, user_id = "A" };
        http.UseServer("here/get_router", isOwn: true);
        game.RunUntil(() => http.IsLogin);
        // The account is bound while the first server is in use. Both calls of UseServer pass
        // isOwn, so neither the sign-out nor the new address may remove the binding.
        MemoryHelper.BindFB("Clover");
        MemoryHelper.SetSocialToken("proof");
        http.Logout();
        http.UseServer("there/get_router", isOwn: true);
        game.RunUntil(() => http.IsLogin);
        Assert.True(MemoryHelper.IsBindFB());
    }

    [Fact]
    public void Addresses_that_only_work_in_the_server_s_own_network_are_replaced()
    {
        // InternalServer holds host and port together, and the public name has no port. Only that
        // part is exchanged, so the scheme and the path must survive, for http as well as for ws.
        server.Answers["get_router"] = _ => new Proto_GetRouterResp
        {
            status = 0, router_list = [new("login", "http://10.0.0.5:8700/login"), new("channel", "ws://10.0.0.5:8700/channel")],
        };
        (GameConfig.Current.InternalServer, GameConfig.Current.InternalServerName) = ("10.0.0.5:8700", "dev.example");
        http.UseServer("http://dev.example/get_router");
        game.RunUntil(() => http.GetProtoUrl("login") is not null);
        Assert.Equal(("http://dev.example/login", "ws://dev.example/channel"), (http.GetProtoUrl("login"), http.GetProtoUrl("channel")));
    }

    [Fact]
    public void A_temporarily_wrong_clock_starts_no_new_day_even_if_the_server_shares_it()
    {
        server.Answers["login"] = _ => new Proto_LoginResp { status = 0, user_id = "A" };
        // Reads the same clock as the game, so an error of one day shows up in both, and comparing
        // the two can't reveal it.
        server.Answers["get_server_timestamp"] = _ => new Proto_ServerTimeResp
        {
            status = 0, server_timestamp = game.Clock.GetUtcNow().ToUnixTimeMilliseconds(),
        };
        http.UseServer("http://127.0.0.1/get_router");
        game.RunUntil(() => http.IsLogin);
        long before = TimeManager.instance.NowTimestamp;
        game.Clock.Error = TimeSpan.FromDays(1);
        game.Run(20);
        // The time is in seconds. Twenty seconds have passed, so a difference near 20 is right,
        // while a clock that was believed would add 86,400.
        Assert.InRange(TimeManager.instance.NowTimestamp - before, 19, 21);
    }

    [Fact]
    public void The_country_comes_from_the_lookup_service_if_there_is_one()
    {
        Device.Locale = ("pt", "BR");
        // The reply is ready from the start, but without a CountryServer the code still comes from
        // the device's locale.
        server.Stranger = """{"status": 1, "data": {"country": "PT", "ll": [38.7, -9.1]}}""";
        Assert.Equal("BR", CountryCodeHandler.instance.GetCountryCode());

        GameConfig.Current.CountryServer = "https://places.example";
        // A second handler is needed, added after the address is set, since the first one has
        // already answered with the locale.
        CountryCodeHandler lookup = new Node("Lookup").Add<CountryCodeHandler>();
        game.RunUntil(() => lookup.GetCountryCode() == "PT");
    }

    [Fact]
    public void Failures_are_only_reported_to_callbacks_that_ask_for_them()
    {
        // UseServer was not called, so no address is known and both requests fail with NoURL. Only
        // the second asked for failures. The extra second of running below would let a late call
        // of the first one show up.
        http.HttpRequest(new Proto_ServerTimeReq(), _ => heard.Add("never"));
        http.HttpRequest(new Proto_ServerTimeReq(), reply => heard.Add($"{reply.status} {reply.RequestResult}"), alsoFailed: true);
        game.RunUntil(() => heard.Count > 0);
        game.Run(1);
        Assert.Equal(["-5 NoURL"], heard);
    }

    /// <summary>The local record, and the server's reply: the player's id, the revision and level of its copy, and whether this machine was the last.</summary>
    [Theory]
    [InlineData("a new player", "", 0, 0, "A", null, null, true, ELoginState.LoginSuccess)]
    [InlineData("a server that has lost its copy", "A", 1, 30, "B", null, null, false, ELoginState.LoginSuccess)]
    [InlineData("the same player, played on here", "A", 0, 30, "A", 0, 25, true, ELoginState.LoginSuccess)]
    [InlineData("the same player, played on elsewhere", "A", 0, 25, "A", 0, 30, true, ELoginState.ArchieveReplace)]
    [InlineData("a copy that the server has changed", "A", 1, 30, "A", 2, 25, true, ELoginState.ArchieveReplace)]
    [InlineData("another player", "A", 0, 30, "B", 0, 25, true, ELoginState.ArchieveConflict)]
    [InlineData("played on here, last on another machine", "A", 0, 30, "A", 0, 25, false, ELoginState.ArchieveConflict)]
    [InlineData("a new player whose copy is further", "", 0, 0, "A", 0, 12, true, ELoginState.ArchieveReplace)]
    public void The_newer_record_is_used_and_in_case_of_doubt_the_player_chooses(string rule, string id, int revision,
        int level, string serverId, int? serverRevision, int? serverLevel, bool isSameMachine, ELoginState expected)
    {
        var local = new UserData { UserId = id, ORRD = revision, MaxPassLevelId = level };
        // The rows give revision and level together or not at all, and null stands for a server
        // without a copy. A higher revision there outweighs the level: 2 against 1 replaces the
        // local record, although level 30 is here and 25 there.
        UserData? copy = serverLevel is null ? null : new UserData { ORRD = serverRevision!.Value, MaxPassLevelId = serverLevel.Value };
        var reply = new Proto_LoginResp { user_id = serverId, openudid = isSameMachine ? "this" : "other" };
        // The rule is part of both tuples so that a failed comparison names its row.
        Assert.Equal((rule, expected), (rule, HttpWrapper.Decide(local, copy, reply, "this")));
    }

    /// <summary>Two records with the same levels and coins, and how many of two kinds of items each contains.</summary>
    [Theory]
    [InlineData("a build for another server was played", 2, 0, 1, 0, true, ELoginState.LoginSuccess)]
    [InlineData("nothing new, the same machine", 1, 0, 1, 0, true, ELoginState.LoginSuccess)]
    [InlineData("nothing new here, another machine was last", 1, 0, 1, 0, false, ELoginState.ArchieveReplace)]
    [InlineData("another machine was last, but more is here", 2, 0, 1, 0, false, ELoginState.LoginSuccess)]
    [InlineData("more is there", 1, 0, 1, 1, true, ELoginState.ArchieveReplace)]
    [InlineData("each has something of its own", 2, 0, 1, 1, true, ELoginState.ArchieveConflict)]
    public void No_item_is_lost_between_two_similar_records(string rule, int hammers,
        int bombs, int hammersThere, int bombsThere, bool isSameMachine, ELoginState expected)
    {
        // The ids differ in each row, so here the contents and the last machine decide. With 2
        // hammers and no bomb here, and 1 hammer and 1 bomb there, neither record has all of the
        // other, which is a conflict.
        var reply = new Proto_LoginResp { user_id = "B", openudid = isSameMachine ? "this" : "other" };
        Assert.Equal((rule, expected), (rule, HttpWrapper.Decide(With("A", hammers, bombs), With("B", hammersThere, bombsThere), reply, "this")));

        // Both records reach level 12, so the level can't decide. An item with a count of 0 is
        // still listed, and must not count as something that the other record lacks.
        static UserData With(string id, int hammers, int bombs) => new()
        {
            UserId = id,
            MaxPassLevelId = 12,
            PropData = new() { Props = new() { ["hammer"] = new() { Id = "hammer", Count = hammers }, ["bomb"] = new() { Id = "bomb", Count = bombs } } },
        };
    }

    [Fact]
    public void Expired_items_do_not_count_in_the_comparison_of_records()
    {
        long now = ServerTimeManager.instance.CurrrentTimeStamp;
        // An empty record has all of one whose only item ended 60 before now, but not of one whose
        // item ends 60 after now.
        Assert.Equal((true, false), (new UserData().HasAllOf(With(now - 60)), new UserData().HasAllOf(With(now + 60))));

        static UserData With(long end) => new() { PropData = new() { Props = new() { ["fish"] = new() { Id = "fish", InfinitePropEndTime = end } } } };
    }
}
