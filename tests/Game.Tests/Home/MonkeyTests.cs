using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Players who tap, drag, go back and leave at random: there must be no errors, and the game must keep responding.
/// Every second player has a server with all its events. HEDGEROW_MONKEYS sets the number of players.</summary>
public sealed class MonkeyTests : EventTest
{
    const int Actions = 400;

    /// <summary>The longest series of deeds on the same page. Even in a level, the hints and the random clicks lead on much sooner.</summary>
    const int MaxStay = 150;

    /// <summary>From new players to those who have passed all levels.</summary>
    static readonly int[] PassedLevels = [0, 30, 6, 98, 47, 14, 100, 38, 74];

    static readonly int Players = int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_MONKEYS"), out int wanted) ? wanted : 4;

    /// <summary>Texts for the fields with these names. Players with a server can sign in to a friend's account with them.</summary>
    static readonly Dictionary<string, string> Texts = new() { ["Ipt_Name"] = "Clover", ["Ipt_Password"] = "twelve snails", ["Ipt_Confirm"] = "Confirm" };

    static readonly string[] Gifts = ["Gold=20+Prop_5=1", "InfiniteEnergy=0.25+InfiniteProp_1=0.25", "InfiniteDoubleBuff=0.25+Prop_14=1", "Energy=3"];

    readonly List<string> places = [];
    ChannelPlayer? friend;
    string team = "";

    static WindowHandler Window => GameManager.instance.Window;

    /// <summary>Items that only change when the player gains or uses them. Lives and timed items also change by themselves.</summary>
    static string Belongings => string.Join(", ", User.UserData.PropData.Props.Values.Where(prop => prop.Count > 0 && !User.IsInfiniteProp(prop.Id))
        .Select(prop => $"{prop.Id}={prop.Count.Value}").Order()
        .Prepend($"{User.UserData.Gold.Value} coins, level {User.UserData.MaxPassLevelId.Value} + {User.UserData.LevelsAgain}"));

    string LastPlaces => $"after {string.Join(", ", places.TakeLast(12))}";

    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, Players)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public async Task Random_taps_break_nothing(int seed)
    {
        if (seed % 2 == 0) HttpWrapper.StartOwnServer = null;
        else await InviteFriend();
        using ChannelPlayer? ends = friend;
        var chance = new Random(seed);
        Util.Random = new Random(seed);
        MatchDataPool.ResetRandom((ulong)seed + 1);
        // Each day has other events.
        game.Clock.Now += TimeSpan.FromDays(seed);
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData
        {
            MaxPassLevelId = PassedLevels[seed % PassedLevels.Length],
            Gold = seed % 3 == 2 ? 0 : 3000,
            StarBox = { OwnStar = 60 },
        }));
        GameManager.Boot(game.World);
        for (int action = 0; action < Actions; action++)
        {
            game.RunUntil(() => Window?.CurrentWindow is not null);
            if (GameManager.instance.IsQuitting || chance.Next(200) == 0)
            {
                Restart(chance);
                continue;
            }
            // The other machine signs out again.
            if (Page == nameof(Page_AccountClash) && chance.Next(8) == 0) MessageDispatcher.SendMessage(DispatcherName.SOCKET_LOGIN_SUCCESS);
            Do(chance);
            places.Add($"{GameManager.instance.Scene.CurrentSceneType} {Window.CurrentWindow?.WindowName}");
            Assert.True(game.Errors.Count == 0, $"{string.Join('\n', game.Errors)}\n{LastPlaces}");
            // Background threads need real time.
            game.RunUntil(AcceptsInput);
            if (chance.Next(50) == 0) Rest();
            Assert.False(places.Count >= MaxStay && places.TakeLast(MaxStay).Distinct().Count() == 1, $"there is no way out of {places[^1]}");
        }
    }

    /// <summary>Signs in another player, who has a team and an account.</summary>
    async Task InviteFriend()
    {
        friend = new ChannelPlayer(server.RouterUrl, "Robin");
        var account = new Proto_GardenAccountReq { name = Texts["Ipt_Name"], password = Texts["Ipt_Password"], is_new = true };
        friend.Machine.Token = (await friend.Machine.Ask(account)).social_token;
        await friend.SignIn();
        team = (await friend.Ask(new Proto_CreateTeamReq { name = "Gardeners", badge = 4, isopen = true })).team_id!;
    }

    /// <summary>Closes or kills the game at any moment and starts it again, sometimes days later. No belongings may be missing.</summary>
    void Restart(Random chance)
    {
        if (chance.Next(2) == 0) GameManager.instance.OnApplicationQuit();
        Assert.Empty(game.Errors);
        string before = Belongings;
        game.Kill();
        game = new TestGame(game);
        if (chance.Next(3) == 0) game.Clock.Now += TimeSpan.FromDays(chance.Next(40));
        GameManager.Boot(game.World);
        game.RunUntil(() => User.Exists());
        Assert.Equal(before, Belongings);
        places.Add("restart");
    }

    /// <summary>Waits until all animations have ended, and checks that the page is complete and up to date.</summary>
    void Rest()
    {
        UIBase? page;
        do
        {
            page = Window.GetCurrentUIManager();
            game.Run(LevelGame.AfterGlow);
        }
        // Some pages close by themselves, such as at the end of a film.
        while (page != Window.GetCurrentUIManager());
        if (page is null || Window.IsBlockedByOverlay || GameManager.instance.Scene.IsLoadingScene) return;
        Assert.True(page.IsFocusWindow && page.Node is { IsActiveInTree: true, WorldScale: > 0.009f, Alpha: > 0.99f },
            $"{page.Node.Name} is hidden {LastPlaces}");
        Permanent_Shade shade = Permanent_Shade.instance;
        Assert.True(page.IsShowShade ? shade.IsShow() : !shade.IsShow() || shade.SortingOrder < page.SortingOrder,
            $"the shade ({shade.SortingOrder}) is wrong for {page.Node.Name} ({page.SortingOrder}) {LastPlaces}");
        if (page is Page_City { IsPlayingFlyAnimation: false, IsHaveAniAdd: false })
            Assert.Equal($"{User.UserData.Gold.Value}", game.Part("Txt_Gold").Get<Label>()!.Text);
        if (page is not Page_Battle || !IsPlaying || !LevelGame.Rules.isWaitingForSwap() || Permanent_Guide.instance.IsGuiding
            || BattlePropUseControl.instance.IsUsingProp || !TouchManager.instance!.EnableTouch) return;
        // Hints move pieces, too.
        MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
        game.Run(LevelGame.AfterGlow);
        BoardCheck.ViewsMatch(LastPlaces);
    }

    static bool IsPlaying => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running, IsMissionComplete: false };

    /// <summary>Whether the player can press buttons and, if nothing covers a board at rest, move its pieces.</summary>
    static bool AcceptsInput() => Window.IsInteractEnable()
        && (!IsPlaying || !LevelGame.Rules.isWaitingForSwap() || Window is not { IsBlockedByOverlay: false, CurrentWindow.WindowName: nameof(Page_Battle) }
            || Permanent_Guide.instance.IsGuiding || TouchManager.instance!.EnableTouch);

    void Do(Random chance)
    {
        Renderer screen = game.World.Renderer;
        var place = new Vector2(chance.NextSingle() * screen.Viewport.Width, chance.NextSingle() * screen.Viewport.Height);
        // Every second press only considers buttons that would react.
        bool isSensible = chance.Next(2) == 0;
        MyButton[] buttons = [.. GameManager.instance.RootCanvas!.Node.GetAll<MyButton>()
            .Where(button => button.IsLive && (!isSensible || game.World.Ui.Reaches(button.Node)))];
        // Mostly press a button.
        if (chance.Next(3) > 0 && buttons.Length > 0) place = screen.ToPixel(buttons[chance.Next(buttons.Length)].Node.WorldPosition);
        game.Machine.MovePointer(place);
        switch (chance.Next(16))
        {
            case 0: game.Machine.Hit(Key.Escape); break;
            case 14 or 15: game.Machine.Hit(Key.Enter); break;
            case 11: game.Machine.Scroll(chance.Next(-9, 10)); break;
            case 12: game.Machine.WindowSize = new Vector2(chance.Next(200, 1600), chance.Next(300, 1200)); break;
            case 13:
                game.Machine.SetFocus(false);
                game.Machine.Minimize(true);
                game.Run(0.1);
                game.Clock.Now += TimeSpan.FromMinutes(chance.Next(90));
                game.Machine.Minimize(false);
                game.Machine.SetFocus(true);
                break;
            case 1:
                game.Machine.Press();
                game.Run(0.05);
                game.Machine.MovePointer(place + new Vector2(chance.Next(-80, 80), chance.Next(-80, 80)));
                game.Run(0.05);
                game.Machine.Release();
                break;
            case 2:
                game.Click();
                game.Click();
                break;
            case 9:
                foreach (TextInput field in GameManager.instance.RootCanvas.Node.GetAll<TextInput>())
                    if (field.Node.IsActiveInTree) field.Text = Texts.GetValueOrDefault(field.Node.Name, "Hello!");
                game.Click();
                break;
            case 3: Permanent_Tips.instance.Show("save_disk_full"); break;
            case 4: Surprise(chance); break;
            case 5 or 6 or 7 when IsPlaying: PictureTool.HintedMove.Play(); break;
            case 10 when IsPlaying:
                LevelGame.Rules.increaseStep(1 - LevelGame.Rules.getRemainStep());
                PictureTool.HintedMove.Play();
                break;
            case 8 when IsPlaying:
                LevelGame.AlmostMeetGoals();
                PictureTool.HintedMove.Play();
                break;
            default: game.Click(); break;
        }
        game.Run(chance.Next(6) switch { 0 => 0, 1 => 0.05, 2 => 0.2, 3 => 0.5, 4 => 1, _ => 2.5 });
    }

    /// <summary>What the server and the clock can cause at any time, whatever the player is doing.</summary>
    void Surprise(Random chance)
    {
        string gift = Gifts[chance.Next(Gifts.Length)];
        switch (chance.Next(friend is null ? 8 : 11))
        {
            case 0: Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]); break;
            case 1:
                User.ChangePropCount(gift, ERecordSundryType.None, isBroadcastMessage: false);
                new GeneralAwardData(CommonHelper.ConvertAwards(gift)).Show();
                break;
            case 2: Window.ShowWindow(nameof(Page_AccountClash)); break;
            case 3: WebSocketWrapper.instance.DispatchBroadcast(new Proto_KickRespPush()); break;
            case 4:
                GameManager.instance.Http.Transport = chance.Next(2) == 0 ? HttpTransport.Web : new LostReplies("") { IsOffline = true };
                WebSocketWrapper.instance.CloseWebSocket();
                break;
            // Events end at midnight.
            case 5: game.Clock.Now = game.Clock.Now.Date.AddDays(1).AddSeconds(-1); break;
            case 6: game.Clock.Error = TimeSpan.FromHours(chance.Next(-30, 30)); break;
            // Another machine has spent all coins.
            case 7: User.ChangeGold(-User.UserData.Gold, ERecordSundryType.None, isBroadcastMessage: true); break;
            case 8 or 9 or 10 when !TeamManager.instance.IsInTeam:
                if (WebSocketWrapper.instance.IsLogined) WebSocketWrapper.instance.RequestJoinTeam(team);
                break;
            case 8: _ = friend!.Ask(new Proto_EnergyReq()); break;
            case 9: _ = friend!.Ask(new Proto_EnergyHelpReq { to_help_member_id = TeamManager.instance.MyTeamData!.MyMemberId }); break;
            case 10: _ = friend!.Ask(new Proto_ChatReq { content = "Hello!" }); break;
        }
    }
}
