using Engine;
using Hedgerow;

namespace PictureTool;

/// <summary>Plays the game up to a given point.</summary>
static class Player
{
    const int MaxSteps = 1200;

    /// <summary>The temporary folder for the files of all games in this run.</summary>
    static readonly string home = Directory.CreateTempSubdirectory("hedgerow-pictures-").FullName;

    static Player() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(home, recursive: true);

    /// <summary>Events that are started if the player owns items of them.</summary>
    static readonly (string Word, EActivityType Type)[] Events = [("Streak", EActivityType.ContinueVictory), ("Keys", EActivityType.BattlePass),
        ("Medals", EActivityType.Medal), ("Gems", EActivityType.TeamCollection), ("Fish", EActivityType.CollectionA),
        ("Berries", EActivityType.CollectionB), ("Kitchen", EActivityType.Dessert)];

    /// <summary>The current run of each event on the server, by event id. Without a server, all events are in their first run.</summary>
    static Dictionary<int, int> runs = [];

    public static ELanguageType Language { get; set; } = ELanguageType.English;

    /// <summary>What the player owns, such as "Gold=50 Prop_5=0".</summary>
    public static string Owns { get; set; } = "";

    /// <summary>Starts the game as a new player, ignoring the saved game on this machine.</summary>
    public static void Boot(World world)
    {
        Device.HomeFolder = home;
        MemoryHelper.SetLanguageType(Language);
        GameManager.Boot(world);
    }

    /// <summary>Starts the game for a player who has reached a level, and waits for the home page.</summary>
    public static void GoHome(World world, int level)
    {
        Boot(world);
        MemoryHelper.SetAcceptPrivacyInfo();
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(Record(level)));
        WaitFor(world, static () => UserDataManager.instance.Exists(), "the player's record");
        StartWinStreak();
        WaitForScene(world);
        if (Owns.Contains("Double=")) UserDataManager.instance.SetInfiniteDoubleBuffLeftTime(3600);
        EActivityType[] events = [.. Events.Where(each => Owns.Contains($"{each.Word}=")).Select(each => each.Type)];
        if (events.Length > 0) StartEvents(events);
    }

    /// <summary>Same as <see cref="GoHome"/>, but with a server. Waits until the player is signed in and has received today's events.</summary>
    public static void GoOnline(World world, int level)
    {
        runs = new Hedgerow.Server.Calendar().On(Hedgerow.Server.Clock.Now, drafts: true).ToDictionary(entry => entry.event_id, entry => entry.cycling);
        HttpWrapper.StartOwnServer = static async () => (await Hedgerow.Server.GameServer.Start(Path.Combine(home, "server"))).RouterUrl;
        GoHome(world, level);
        WaitFor(world, () => HttpWrapper.instance.SignInAwardList.Count > 0 && TimedEvents.instance.Running<Activity_Wheel>() is not null, "the server");
    }

    /// <summary>Starts the game and enters a level, until the player can move. The level's text can be replaced.</summary>
    public static void EnterLevel(World world, int level, int? seed = null, string? text = null)
    {
        GoHome(world, level);
        if (text is not null) BattleHelper.SetLevelText(level, text);
        if (seed is not null || BattleManager.instance?.CurrentLevelId != level)
        {
            BattleManager.instance?.QuitGame();
            if (seed is not null) MatchThree.MatchDataPool.ResetRandom((ulong)seed);
            SceneLoader.instance.ChangeScene2Battle([new EnterBattleData
            {
                LevelId = level, LevelType = (ELevelType)CommonHelper.GetLevelType(level),
            }], loadingTime: 0.1f);
        }
        WaitFor(world, () => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } battle && battle.CurrentLevelId == level,
            $"level {level}");
    }

    /// <summary>Opens a page by name. Awards after the name are given to the player and shown on the page;
    /// a third word is the kind of box they are in, or the length of a letter. Anything else is passed to the page unchanged.</summary>
    public static void Open(string page)
    {
        string[] words = page.Split(' ');
        if (words is [nameof(Page_Team), var count]) TeamSample.Join(World.Current!, int.Parse(count));
        GameManager.instance.Window.ShowWindow(words[0], words switch
        {
            [_] => null,
            [_, var text, ..] when text.Contains('=') => [Shown(words, text)],
            _ => [words[1]],
        });
    }

    static object Shown(string[] words, string text)
    {
        List<Award> awards = CommonHelper.ConvertAwards(text);
        UserDataManager.instance.ChangePropCount(awards, ERecordSundryType.None, isBroadcastMessage: false);
        return words[0] switch
        {
            nameof(Page_AwardGeneral) => new GeneralAwardData(awards),
            nameof(Page_EmailContent) => new EmailInfo
            {
                title = "letter_welcome", awards = text,
                content = string.Join(' ', Enumerable.Repeat(Page_Email.TranslateKey("letter_welcome_text"), int.Parse(words.ElementAtOrDefault(2) ?? "1"))),
            },
            nameof(Page_AwardBoxOpenNew) => Box(words.ElementAtOrDefault(2) ?? nameof(FreeGiftBoxOpenData), awards),
            _ => awards,
        };
    }

    static AwardBoxOpenDataBase Box(string kind, List<Award> awards)
    {
        var box = (AwardBoxOpenDataBase)Activator.CreateInstance(typeof(AwardBoxOpenDataBase).Assembly.GetType($"{nameof(Hedgerow)}.{kind}",
            throwOnError: true)!)!;
        (box.Awards, box.BoxFlyStartPos) = (awards, new(3, 4));
        return box;
    }

    static int RunOf(EActivityType type) => runs.GetValueOrDefault((int)type, 1);

    /// <summary>Creates the save of a player who has reached a level.</summary>
    static UserData Record(int level)
    {
        var player = new UserData { MaxPassLevelId = level - 1, Gold = 2450, Energy = 5 };
        bool isNew = Owns.Contains("New=1");
        if (!isNew) player.Guide.Guides = [.. ConfigUtil.ConfigGuideData.Keys];
        var season = new UserActivityInfo_BattlePass { cycling = RunOf(EActivityType.BattlePass) };
        var collection = new UserActivityInfo_CollectionBase();
        var kitchen = new UserActivityInfo_Dessert { cycling = RunOf(EActivityType.Dessert) };
        foreach (string prop in (string[])["Prop_1", "Prop_3", "Prop_fly", "Prop_5", "Prop_7", "Prop_14", "Prop_15"])
            player.PropData.Props[prop] = new Prop { Id = prop, Count = 2, IsPlayUnlockAnimation = !isNew };
        foreach (string item in Owns.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] words = item.Split('=');
            int count = int.Parse(words[1]);
            switch (words[0])
            {
                case "Gold": player.Gold = count; break;
                case "Energy": (player.Energy, player.EnergyRecoverStartTimestamp) = (count, Device.UnixTime - 300); break;
                case "Keys":
                    season.CurCount = season.HomeCount = season.LastCount = count;
                    player.IsJoinedBattlePassActivity = season.IsShowedBattlePassGuide = count > 0;
                    player.ActivityInfos.ActivityInfoDic[season.event_id] = season;
                    break;
                case "NewKeys": season.CurCount += count; break;
                case "Claimed": season.ClaimedFreeAward = season.ClaimedBattlePassAward = [.. Enumerable.Range(0, count)]; break;
                case "Pass": season.is_pass = count > 0; break;
                case "Medals":
                    player.ActivityInfos.ActivityInfoDic[(int)EActivityType.Medal] = new UserActivityInfo_Medal
                    {
                        cycling = RunOf(EActivityType.Medal), MedalCount = count, IsClaimEnergyAward = true,
                    };
                    break;
                case "Gems":
                    player.ActivityInfos.ActivityInfoDic[(int)EActivityType.TeamCollection] = new UserActivityInfo_TeamCollection
                    {
                        cycling = RunOf(EActivityType.TeamCollection),
                        Score = count, TeamID = "1", IsShowOpenPage = count > 0, TeamAwards = count > 0 ? [30] : [],
                    };
                    break;
                case "Fish" or "Berries":
                    EActivityType kind = words[0] == "Fish" ? EActivityType.CollectionA : EActivityType.CollectionB;
                    collection = new UserActivityInfo_CollectionBase { cycling = RunOf(kind), event_id = (int)kind, CollectionCount = count };
                    player.ActivityInfos.ActivityInfoDic[collection.event_id] = collection;
                    break;
                case "Double" or "Christmas" or "Streak" or "NewWins": break;
                case "Kitchen":
                    kitchen.player_data = new DessertActivityData
                    {
                        cycling = kitchen.cycling,
                        score = count > 0 ? 50 : -100,
                        Orders = [7, 5, 4],
                        items = [new()
                        {
                            id = "Plate", count = count > 0 ? 5 : 0,
                        }, .. "Red Yellow Blue".Split(' ').Select(colour => new DessertActivityDataItem { id = colour, count = count })],
                    };
                    player.ActivityInfos.ActivityInfoDic[kitchen.event_id] = kitchen;
                    break;
                case "Found": collection.CollectionAdd = kitchen.NewPieces = count; break;
                default: player.PropData.Props[words[0]] = new Prop { Id = words[0], Count = count }; break;
            }
        }
        return player;
    }

    /// <summary>Sets up a win streak, whose settings are stored in the player's record.</summary>
    static void StartWinStreak()
    {
        if (Number("Streak") is not { } wins) return;
        MemoryHelper.SetContinuousVictoryCycle(RunOf(EActivityType.ContinueVictory));
        MemoryHelper.SetIsJoinedContinuousVictory(true);
        MemoryHelper.SetContinuousVictoryTimes(wins, checkTriggerCityEvent: false);
        if (Number("NewWins") is { } more) MemoryHelper.SetContinuousVictoryTimes(wins + more, checkTriggerCityEvent: true);
    }

    /// <summary>Returns the number given for a word in the player's state, or null if the state doesn't contain it.</summary>
    static int? Number(string word) => Owns.Split(' ').FirstOrDefault(item => item.StartsWith($"{word}=", StringComparison.Ordinal)) is { } item
        ? int.Parse(item[(word.Length + 1)..])
        : null;

    /// <summary>Starts events with their settings from the server's calendar.</summary>
    static void StartEvents(EActivityType[] events)
    {
        GameConfig.Current.EnableKitchen = events.Contains(EActivityType.Dessert);
        string calendar = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "server", "calendar.json"));
        List<ActivityInfo> entries =
            JsonHelper.DeserializeObject<List<ActivityInfo>>(calendar)!.FindAll(entry => events.Contains((EActivityType)entry.event_id));
        bool isOver = Number("Over") == 1;
        foreach (ActivityInfo entry in entries)
        {
            (entry.cycling, entry.end_ts) = (RunOf((EActivityType)entry.event_id), Device.UnixTime + (isOver ? -60 : 5 * 86400 + 18000));
            if (entry is Activity_TeamCollection treasure)
                (treasure.room, treasure.final_award) = (TeamWith(UserDataManager.instance.GetTeamCollectionActivityScore()), isOver ? 0 : 1);
            if (entry is Activity_Dessert kitchen) kitchen.theme = Owns.Contains("Christmas=") ? "christmas" : "";
            if (entry is Activity_Medal cup && UserDataManager.instance.GetMedalCount() is > 0 and int medals) cup.new_medal_room_data = RoomWith(medals);
        }
        MemoryHelper.SetMedalActivityGetMedalCount(Number("Found") ?? 0);
        MemoryHelper.SetTeamCollectActivityGetScore(Number("Found") ?? 0);
        TimedEvents.instance.LoadActivityList(entries, fromServer: true);
    }

    /// <summary>Creates a room of the medal cup. If the player has more than a hundred medals, the cup is over.</summary>
    static Proto_MedalActivityResp RoomWith(int medals)
    {
        string[] heads = [.. "fox owl mole rabbit frog duck bee badger snail squirrel robin mouse".Split(' ').Select(animal => $"Head_{animal}")];
        List<NewMedalActivityPlayerData> members = [.. heads.Select((head, i) => new NewMedalActivityPlayerData
        {
            name = PlayerText.CreateServerText(head.ToLowerInvariant()), avatar = head,
            user_tag = UserTag.Simulated, team = "Lucky Clovers", team_id = "1", badge = i + 1, score = 148 - i * 12,
        }), new() { is_self = true, score = medals }];
        members = [.. members.OrderByDescending(member => member.score)];
        for (int i = 0; i < members.Count; i++) members[i].rank = i + 1;
        return new()
        {
            id = "1", medal_count = medals, rank = members.Find(member => member.is_self)!.rank,
            final_award = medals > 100 ? 0 : 1, member_list = members,
        };
    }

    /// <summary>Creates a team that collects gems for its treasure.</summary>
    static ActivityTeamCollectionRoomData TeamWith(int gems)
    {
        int[] scores = [22, 18, 15, 11, 9, 0, 0];
        string[] heads = [.. "fox owl mole rabbit frog duck bee".Split(' ').Select(animal => $"Head_{animal}")];
        List<ActivityTeamCollectionRoomMemberData> members = [.. heads.Select((head, i) => new ActivityTeamCollectionRoomMemberData
        {
            name = PlayerText.CreateServerText(head.ToLowerInvariant()), avatar = head, user_tag = UserTag.Simulated, score = scores[i],
        }), new() { is_self = true, score = gems }];
        var team = new ActivityTeamCollectionRoomData
        {
            team_id = "1", team_name = "Lucky Clovers", badge = 1, level = 1, score = members.Sum(member => member.score),
        };
        foreach (ActivityTeamCollectionRoomMemberData member in members.OrderByDescending(member => member.score))
        {
            List<ActivityTeamCollectionRoomMemberData> list = member.score > 0 ? team.member_list : team.unranklist;
            list.Add(member);
            member.rank = member.score > 0 ? list.Count : 0;
        }
        return team;
    }

    /// <summary>Makes moves given as "4,4-4,3 2,1-2,2", each as soon as the board has come to rest, until the level is over.
    /// "4,4" fires a special piece, "Prop_5:4,4" uses a helper there, "hint" makes the move that the game would hint at,
    /// "last" removes all moves but one, "near" leaves one piece to collect for every goal.</summary>
    public static void Move(World world, string moves)
    {
        foreach (string move in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            MatchThree.GameDirector director = MatchThree.GameDirector.getInstance();
            WaitFor(world, () => IsOver() || (director.isWaitingForSwap() && !BattlePropUseControl.instance.IsUsingProp), $"the board before {move}");
            if (IsOver()) return;
            if (!Make(director, move)) Console.Error.WriteLine($"The board rejected the move {move}");
        }
    }

    static bool IsOver() => BattleManager.instance is not { IsMissionComplete: false, BattleStatus: EBattleStatus.BattleStatus_Running };

    static bool Make(MatchThree.GameDirector director, string move)
    {
        if (move == "hint") return HintedMove.Play();
        if (move == "last")
        {
            director.increaseStep(1 - director.getRemainStep());
            return true;
        }
        if (move == "near")
        {
            foreach ((MatchThree.MissionTypeEnum goal, int count) in director.getMissionTarget().ToArray()) director.getMissionProgress()[goal] = count - 1;
            foreach (Sol_Target_BattleMain counter in GameManager.instance.RootCanvas!.Node.GetAll<Sol_Target_BattleMain>()) counter.ChangeCount(1);
            return true;
        }
        string[] words = move.Split(':');
        int[] cells = [.. words[^1].Split(',', '-').Select(int.Parse)];
        if (words.Length > 1)
        {
            BattlePropUseControl props = BattlePropUseControl.instance;
            return props.ClickUseProp(words[0], null, showMask: true)
                && (!props.IsUsingProp || props.TryUsePropAtColumnRow(cells[0], cells[1], cells.ElementAtOrDefault(2), cells.ElementAtOrDefault(3)));
        }
        return cells.Length == 2
            ? director.tryClickEffectPiecesMatch(cells[0], cells[1])
            : BattleManager.instance.TrySwapPieces(cells[0], cells[1], cells[2], cells[3]);
    }

    static void WaitForScene(World world) =>
        WaitFor(world, () => GameManager.instance.Scene is { IsLoadingScene: false, LoadingState: ESceneLoadingState.Complete }, "the first scene");

    /// <summary>Runs the game until a condition is met. Pauses between frames, since much is loaded on other threads.</summary>
    public static void WaitFor(World world, Func<bool> condition, string what)
    {
        for (int step = 0; step < MaxSteps && !condition(); step++)
        {
            world.Step();
            Thread.Sleep(4);
        }
        if (!condition()) throw new TimeoutException($"Timed out waiting for {what}");
    }
}
