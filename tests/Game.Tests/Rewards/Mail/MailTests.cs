/*
 * Checks how letters, spare lives and waiting awards are listed, counted, opened and paid out. The
 * first tests use a TeamGame, whose server sends a news entry and a letter; others create awards
 * inside the game or sign in through Connect to a TestServer with fixed answers. Connect has to
 * finish before Open, because it loads the letters and clears the request queue. Most results are
 * read from the home page's counter, the rows of the mailbox and the player's stock.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>The mailbox with the real server.</summary>
public sealed class MailTests
{
    /// <summary>The time from which letters have the current format of awards.</summary>
    const long FormatChange = 100;

    /// <summary>
    /// A player who has none of the item may have no entry for it, which counts as 0.
    /// </summary>
    static int Hammers => UserDataManager.instance.GetProp("Prop_5")?.Count ?? 0;

    /// <summary>The number of new letters shown on the home page.</summary>
    static string Waiting => GameManager.instance.Window.GetUIBase<Page_City>()!.Node.FindBelow("Btn_Email")!.FindBelow("Txt_Count")!.Get<Label>()!.Text;

    /// <summary>
    /// Cuts identifiers to six characters, because their ends may vary: "wheel_1" becomes "wheel_".
    /// A shorter identifier would throw an exception here.
    /// </summary>
    static string[] Rows => [.. GameManager.instance.Window.GetUIBase<Page_Email>()!.Node.GetAll<Sol_Email>().Select(row => row.Id[..6])];

    [Fact]
    public async Task A_letter_can_be_read_and_its_gift_taken_once()
    {
        await using TeamGame home = await TeamGame.Start();
        TestGame game = home.Game;
        game.RunUntil(() => HttpWrapper.instance.EmailData is not null);
        Assert.Equal("2", Waiting);
        int hammers = Hammers;

        Press<Page_City>(game, "Btn_Email");
        // The news entry is a row of its own, but isn't part of EmailData.emails. That is why the
        // letter below has index 0, and why one row is left when no letters are.
        Assert.Equal(["news_g", "letter"], Rows);
        Press<Page_Email>(game, "Btn_Card");
        Press<Page_Announcement>(game, "Btn_Ok");
        // Reading the news lowers the counter from 2 to 1, although its row stays in the list.
        Assert.Equal("1", Waiting);

        EmailInfo letter = HttpWrapper.instance.EmailData!.emails[0];
        GameManager.instance.Window.ShowWindow("Page_EmailContent", [letter]);
        game.Run(1);
        Press<Page_EmailContent>(game, "Btn_ClaimAward");
        game.RunUntil(() => Hammers == hammers + 1);
        bool isAnswered = false;
        // Opens the same letter again, past the page. The wait below ends only if the reply has no
        // awards, so a second gift would make the test fail.
        HttpWrapper.instance.RequestOpenEmail([new() { id = letter.id }], awards => isAnswered = awards.Count == 0);
        game.RunUntil(() => isAnswered);
        Assert.Equal((hammers + 1, 0), (Hammers, HttpWrapper.instance.EmailData.emails.Count));
        Assert.Equal(["news_g"], Rows);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public async Task An_unreachable_mailbox_is_not_shown_as_empty_and_loads_by_itself_later()
    {
        await using TeamGame home = await TeamGame.Start();
        TestGame game = home.Game;
        game.RunUntil(() => HttpWrapper.instance.EmailData is not null);
        // Signing out makes the letters unreachable while the home page stays usable. The mailbox
        // has to explain this instead of looking empty.
        HttpWrapper.instance.Logout();
        Press<Page_City>(game, "Btn_Email");
        Assert.StartsWith("The letters can't be reached", game.Part("Txt_Empty").Get<Label>()!.Text);
        HttpWrapper.instance.RequestLogin();
        // The page stays open and isn't told to reload, so the rows must come from the new sign-in
        // alone.
        game.RunUntil(() => Rows.Length > 0);
        Assert.Equal(["news_g", "letter"], Rows);
    }

    [Fact]
    public async Task Letters_and_awards_that_arrive_while_the_mailbox_is_open_are_listed_once()
    {
        await using TeamGame home = await TeamGame.Start();
        TestGame game = home.Game;
        using ChannelPlayer friend = await home.Invite("Robin");
        await home.JoinTeamOf(friend);
        game.RunUntil(() => HttpWrapper.instance.EmailData?.emails.Count == 2);
        Press<Page_City>(game, "Btn_Email");
        int known = Rows.Length;

        WebSocketWrapper.instance.RequestEnergy();
        // The friend can help only after the request for a life has come back as an entry in the
        // team's chat.
        game.RunUntil(() => TeamManager.instance.MyTeamData!.ChatDatas.Exists(entry => entry is EnergyRequestData));
        await friend.Ask(new Proto_EnergyHelpReq { to_help_member_id = TeamManager.instance.MyTeamData!.MyMemberId });
        game.RunUntil(() => Rows.Length == known + 1);
        EmailInfo life = HttpWrapper.instance.EmailData!.emails.Find(letter => letter.type == EmailInfo.LifeGift)!;
        bool isTaken = false;
        // Takes a life away so that there is room for the gifted one.
        UserDataManager.instance.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: false);
        HttpWrapper.instance.RequestOpenEmail([new() { id = life.id }], _ => isTaken = true);
        game.RunUntil(() => isTaken);
        // Puts an award straight into the waiting list. The two messages after it both concern the
        // mailbox, and together they must not list the award twice.
        HttpWrapper.instance.NotGetSyncAwards.Add(new AwardSyncRespData { id = "wheel_1", from = "spin", award = "Gold=5" });
        MessageDispatcher.SendMessage(DispatcherName.GET_EMAIL_CALLBACK);
        MessageDispatcher.SendMessage(DispatcherName.RECIEVE_SYNC_AWARD_EMAIL);
        game.Run();
        // The life's row has gone and the wheel's row has come, so the count is again one more
        // than at the start.
        Assert.Equal((known + 1, "wheel_"), (Rows.Length, Rows[^1]));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Spare_lives_stay_at_the_top_of_the_mailbox_until_there_is_room_for_all()
    {
        using var game = new TestGame();
        game.GoHome(passed: 12);
        UserDataManager player = UserDataManager.instance;
        // The lives are full, so these three are stored as spare lives instead of being added.
        player.ChangePropCount("Energy=3", ERecordSundryType.None, isBroadcastMessage: true);
        HttpWrapper.instance.NotGetSyncAwards.Add(new AwardSyncRespData { id = "wheel_1", from = "spin", award = "Gold=5" });
        GameManager.instance.Window.ShowWindow("Page_Email");
        game.Run(1);
        // Makes room for two of the three spare lives. Taking them fills the lives up, and 3 - 2 =
        // 1 stays in the mailbox.
        for (int i = 0; i < 2; i++) player.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: true);
        game.Press("Btn_Take");
        Assert.Equal((player.MaxEnergy, 1), (player.GetEnergyCount(), MemoryHelper.GetOverstepEnergy()));
        Assert.Equal(["Spare lives: 1", "From the lucky wheel"],
            game.Part("Frame").GetAll<Sol_Email>().Select(row => row.Node.Find("Txt_Title")!.Get<Label>()!.Text));
        // Without room, another press must neither use up the spare life nor remove its row.
        game.Press("Btn_Take");
        Assert.Equal(1, MemoryHelper.GetOverstepEnergy());
        player.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: true);
        game.Press("Btn_Take");
        Assert.Equal((player.MaxEnergy, 0), (player.GetEnergyCount(), MemoryHelper.GetOverstepEnergy()));
        // The row of the lucky wheel is left, because the button pressed so far belonged to the
        // spare lives at the top.
        Assert.Single(game.Part("Frame").GetAll<Sol_Email>());
        // New spare lives have to bring their row back while the mailbox is open.
        player.ChangePropCount("Energy=2", ERecordSundryType.None, isBroadcastMessage: true);
        Assert.Equal(2, game.Part("Frame").GetAll<Sol_Email>().Count());
    }

    [Fact]
    public void Awards_from_the_game_itself_are_granted_once_even_if_the_game_is_killed()
    {
        // Not a using variable, because the loop replaces it with the game that follows each kill.
        // The last one is disposed at the end.
        TestGame game = new();
        game.GoHome(passed: 12);
        for (int i = 0; i < 2; i++) HttpWrapper.instance.AddClientAwardEmail(new ClientAwardEmail { From = "newbox_mail", Award = "Prop_5=1" });
        game.Run();
        for (int left = 2; left > 0; left--)
        {
            // Read before the kill. In the second round this includes the hammer just taken, so
            // the comparison after the restart shows that it was saved.
            int hammers = Hammers;
            game.Kill();
            // The new game is built from the killed one to go on with what that had stored.
            game = new TestGame(game);
            game.GoHome();
            Assert.Equal((hammers, $"{left}"), (Hammers, Waiting));
            GameManager.instance.Window.ShowWindow("Page_Email");
            game.Run(1);
            // Clicks without letting time pass, so the next line shows that the hammer and the
            // removal of the row come together.
            game.Part("Btn_Take").Get<MyButton>()!.Click();
            Assert.Equal((hammers + 1, left - 1), (Hammers, game.World.Root.GetAll<Sol_Email>().Count()));
            game.Run();
        }
        // With no award left, the stored text must be empty too, or the awards could return at the
        // next start.
        Assert.Equal("", MemoryHelper.GetClientAwardEmail());
        game.Dispose();
    }

    [Fact]
    public void The_mailbox_has_no_gap_when_it_reappears_after_a_letter()
    {
        using var game = new TestGame();
        game.GoHome(passed: 12);
        for (int i = 0; i < 2; i++) HttpWrapper.instance.AddClientAwardEmail(new ClientAwardEmail { From = "letter_welcome", Award = "Gold=5" });
        GameManager.instance.Window.ShowWindow("Page_Email");
        game.Run(1);
        Node mailbox = GameManager.instance.Window.GetUIBase<Page_Email>()!.Node, list = mailbox.FindBelow("Tran_EmailList")!;
        // The place of the first row, which the second row has to take over once the first is
        // deleted.
        Vector2 place = list.Children[0].Position;
        // Opens a letter over the mailbox, so that the row is deleted while the list is hidden.
        GameManager.instance.Window.ShowWindow("Page_EmailContent", [new EmailInfo { title = "letter_welcome" }]);
        game.Run(1);
        // The award added first has the identifier "client_0", so the upper of the two rows
        // disappears.
        MessageDispatcher.SendMessage(null, DispatcherName.DELETE_EMAIL, "client_0");
        GameManager.instance.Window.CurrentWindow!.TargetUIBase!.OnCloseBtnClick();
        // Stops while the mailbox is fading in but isn't active yet. A gap that closed only on
        // activation would still be visible at this moment.
        game.RunUntil(() => mailbox.InactiveAlpha > 0);
        Assert.Equal((false, place), (mailbox.IsActive, Assert.Single(list.Children).Position));
    }

    /// <summary>The server's list of letters was under way while the player opened them, and contains them again.</summary>
    [Fact]
    public void Several_letters_are_opened_at_once_and_do_not_return_with_a_late_reply()
    {
        using var game = new TestGame();
        // The reply to opening contains two awards whatever letters are asked for, so 5 + 7 = 12
        // coins are expected from one request.
        TestServer server = Connect(game, new() { status = 0, award_list = [new() { award = "Gold=5" }, new() { ap_id = "gift", award = "Gold=7" }] },
            [.. new[] { "one", "two", "three" }.Select(id => new EmailInfo { id = id, type = EmailInfo.Letter, awards = "Gold=5" })]);
        int coins = UserDataManager.instance.UserData.Gold;
        Assert.Equal("Gold=5+Gold=7", AwardText.Write(Open(game, "two", "one")));
        Assert.Equal(coins + 12, UserDataManager.instance.UserData.Gold.Value);
        // Repeats the call until the server has counted another "get_email" request, so a call
        // that sends nothing doesn't spoil the test.
        for (int asked = Requests(); Requests() == asked; game.Run()) HttpWrapper.instance.RequestGetEmail();
        game.Run(1);
        // The server still sends all three letters, so the game itself has to leave out the two
        // that were opened.
        Assert.Equal(["three"], HttpWrapper.instance.EmailData!.emails.Select(letter => letter.id));
        Assert.Empty(game.Errors);

        int Requests() => server.Requests.Count(request => request.Id == "get_email");
    }

    [Fact]
    public void An_award_with_an_unknown_item_waits_in_the_mailbox_until_the_game_is_updated()
    {
        const string item = "Prop_new", awards = $"Gold=5+{item}=3";
        using var game = new TestGame();
        // The date equals FormatChange, so the awards already have the current format and aren't
        // converted.
        TestServer server = Connect(game, new() { status = 0, award_list = [new() { ap_id = "gift", award = awards, created_at = FormatChange }] },
            new EmailInfo { id = "letter", type = EmailInfo.Letter, awards = awards, created_at = FormatChange });
        bool isConfirmed = false;
        // Replaces the answer from Connect. The server lists the gift until the game names it in
        // "clist", which is how the game confirms an award.
        server.Answers["sync_award_payback"] = request =>
        {
            isConfirmed |= request["clist"]!.AsArray().Any(given => (string?)given!["id"] == "gift");
            return new Proto_AwardSyncResp { status = 0, slist = isConfirmed ? [] : [new() { id = "gift", from = "letter", award = awards }] };
        };
        int coins = UserDataManager.instance.UserData.Gold;
        // The coins beside the unknown item are held back as well: the award is taken as a whole
        // or not at all.
        Assert.Empty(Open(game, "letter"));
        game.RunUntil(() => HttpWrapper.instance.NotGetSyncAwards.Count == 1);
        // The waiting award isn't counted on the home page while the player can't take it.
        Assert.Equal((coins, false, ""), (UserDataManager.instance.UserData.Gold.Value, isConfirmed, Waiting));

        // Adding the item to the table has the effect of an update that knows it.
        ConfigUtil.ConfigItemData.Source.Add(item, new ConfigItem { Id = item });
        try
        {
            HttpWrapper.instance.TakeWaitingAward(HttpWrapper.instance.NotGetSyncAwards[0]);
            game.RunUntil(() => isConfirmed);
            Assert.Equal((coins + 5, 3), (UserDataManager.instance.UserData.Gold.Value, UserDataManager.instance.GetItemCount(item)));
        }
        finally
        {
            // The table is static and would carry the item into other tests, so it is removed even
            // if a check fails.
            ConfigUtil.ConfigItemData.Source.Remove(item);
        }
    }

    [Fact]
    public void The_number_of_letters_includes_lives_only_while_there_is_room_for_them()
    {
        using var game = new TestGame();
        Connect(game, new(), new EmailInfo { id = "life", type = EmailInfo.LifeGift, awards = "Energy=1" });
        UserDataManager player = UserDataManager.instance;
        // The lives are full, so this one becomes a spare life beside the one in the letter.
        // Neither is counted.
        player.ChangePropCount("Energy=1", ERecordSundryType.None, isBroadcastMessage: true);
        Assert.Equal("", Waiting);
        player.ChangeEnergy(-1, ERecordSundryType.None, isBroadcastMessage: true);
        // One free place is enough to count both the letter and the spare life, even though only
        // one of them fits.
        Assert.Equal("2", Waiting);
    }

    [Fact]
    public void Awards_of_old_letters_are_converted_to_the_current_format()
    {
        using var game = new TestGame();
        // One letter lies just before the change and one exactly on it. The earlier one's 60
        // becomes 1, and the other keeps its 60.
        Connect(game, new() { status = 0, award_list = [new() { ap_id = "gift", award = "InfiniteEnergy=60", created_at = FormatChange - 1 }] },
            new() { id = "old", type = EmailInfo.Letter, awards = "InfiniteEnergy=60", created_at = FormatChange - 1 },
            new() { id = "new", type = EmailInfo.Letter, awards = "InfiniteEnergy=60", created_at = FormatChange });
        Assert.Equal(["InfiniteEnergy=1", "InfiniteEnergy=60"], HttpWrapper.instance.EmailData!.emails.Select(letter => letter.awards));
        Assert.Equal("InfiniteEnergy=1", AwardText.Write(Open(game, "old")));

        // If the reply was lost, the award arrives in another way.
        AwardSyncRespData waiting = new() { id = "lost", award = "InfiniteEnergy=60", created_at = FormatChange - 1 };
        Assert.Equal("InfiniteEnergy=1", AwardText.Write(HttpWrapper.instance.TakeWaitingAward(waiting)));
        // The same identifier pays out once. Taking it again gives an empty list, not null.
        Assert.Empty(HttpWrapper.instance.TakeWaitingAward(waiting));
    }

    [Fact]
    public void All_awards_of_a_letter_are_visible()
    {
        using var game = new TestGame();
        game.GoHome(passed: 12);
        // Nine awards and sixty sentences are more than the page can show at once, so the frame
        // has to limit its height and the text has to scroll.
        string awards = string.Join('+', Enumerable.Repeat("Gold=5", 9)), words = string.Join(' ', Enumerable.Repeat("The roses are in bloom.", 60));
        GameManager.instance.Window.ShowWindow("Page_EmailContent", [new EmailInfo { title = "Roses", content = words, awards = awards }]);
        game.Run(1);
        Node frame = game.Part("Frame"), text = game.Part("Txt_Content");
        Assert.InRange(frame.Box!.Height, 1000, 1700);
        Assert.True(text.Box!.Height >= text.Get<Label>()!.PreferredHeight);
        Assert.All(game.Part("Tran_AwardList").GetAll<Sol_Award_Email>(), award =>
        {
            // The award's position is converted to the frame's own coordinates, where it can be
            // compared with the edges of the frame's box.
            Vector2 place = frame.ToLocal(award.Node.WorldPosition);
            Assert.True(frame.Box.Min.X < place.X && place.X < frame.Box.Max.X && frame.Box.Min.Y < place.Y);
        });
        ScrollView view = game.Part("Scrr_EmailContent").Get<ScrollView>()!;
        // The part of the text that doesn't fit into the view is the farthest it can scroll. It
        // must be positive, or the check below would prove nothing.
        float end = text.Box.Height - view.Node.Box!.Height;
        Assert.True(end > 0);
        view.Position = new(0, end);
        game.Run(1);
        // The view must stay at the end rather than spring back, so the last lines can be read.
        Assert.Equal(end, view.Position.Y, 1);
    }

    /// <summary>Signs in to a server that always has the same letters.</summary>
    static TestServer Connect(TestGame game, Proto_OpenemailResp opened, params EmailInfo[] letters)
    {
        game.GoHome(passed: 12);
        var server = new TestServer(game);
        GameManager.instance.Http.Transport = server;
        // The list of addresses is built when it is requested, so it also contains the answers
        // that are registered further down.
        server.Answers["get_router"] = _ => new Proto_GetRouterResp
        {
            status = 0, router_list = [.. server.Answers.Keys.Select(id => new RouterData(id, $"test/{id}"))],
        };
        // Tells the game from which time letters have the current format. The tests on conversion
        // depend on this value.
        server.Answers["login"] = _ => new Proto_LoginResp { status = 0, user_id = "A", first_ge_av_2 = FormatChange };
        server.Answers["get_email"] = _ => new Proto_GetEmailResp { status = 0, emails = [.. letters] };
        // The same reply for any letters, so a test chooses the awards and not the letters decide
        // them.
        server.Answers["open_email"] = _ => opened;
        server.Answers["sync_award_payback"] = _ => new Proto_AwardSyncResp { status = 0 };
        HttpWrapper.instance.UseServer("test/get_router");
        game.RunUntil(() => HttpWrapper.instance.EmailData is not null);
        // Other requests without a reply would block the queue.
        HttpWrapper.instance.ClearQueue();
        return server;
    }

    static List<Award> Open(TestGame game, params string[] letters)
    {
        // Null means that no reply has come. An empty list is a valid result and ends the wait
        // too.
        List<Award>? taken = null;
        HttpWrapper.instance.RequestOpenEmail([.. letters.Select(id => new OpenEmailInfo { id = id })], awards => taken = awards);
        game.RunUntil(() => taken is not null);
        return taken!;
    }

    static void Press<TPage>(TestGame game, string button) where TPage : UIBase
    {
        // Searches one page only, because pages may have buttons of the same name. First throws an
        // exception if no such button is visible.
        GameManager.instance.Window.GetUIBase<TPage>()!.Node.GetAll<MyButton>().First(found => found.Node.Name == button && found.Node.IsActiveInTree).Click();
        game.Run(1);
    }
}
