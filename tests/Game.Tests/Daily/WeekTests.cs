/*
 * Plays seven days as a player who accepts whatever the game shows, and writes each offer into
 * story. A day consists of four wins, one round of offers, a restart an hour later with a second
 * round that must add nothing, and a restart into the next morning. GoOn is the hand that clears
 * away pages which open by themselves, and Win and TakeOffers rely on it to get home. At the end
 * story is compared with the expected list, in which the order counts too.
 */
namespace Hedgerow.Tests;

/// <summary>A week of a new player who takes every offer, with the game's own server.</summary>
public sealed class WeekTests : EventTest
{
    const int LevelsEachDay = 4;

    /// <summary>What came by itself or was taken, as "day offer".</summary>
    readonly List<string> story = [];

    int day;

    static WindowHandler Window => GameManager.instance.Window;

    static UserData Player => UserDataManager.instance.UserData;

    [Fact]
    public void Every_offer_comes_on_its_day_and_once()
    {
        for (day = 1; day <= 7; day++)
        {
            Begin();
            for (int i = 0; i < LevelsEachDay; i++) Win();
            TakeOffers();
            // Whoever looks in again later finds nothing new.
            Restart(TimeSpan.FromHours(1));
            TakeOffers();
            // Always lands at nine in the morning of the next day, however long this one took:
            // after day 1 that is 5 May.
            Restart(new DateTimeOffset(2026, 5, 4 + day, 9, 0, 0, TimeSpan.Zero) - game.Clock.Now);
        }
        string[] expected =
        [
            "2 opens Page_SignIn", "2 card",
            "3 opens Page_Wheel", "3 card", "3 wheel", "3 wheel", "3 wheel",
            "4 card", "4 wheel", "4 wheel", "4 wheel",
            "5 opens Page_FreeGift", "5 card", "5 wheel", "5 wheel", "5 wheel", "5 film", "5 film", "5 film", "5 box",
            .. Enumerable.Range(6, 2).SelectMany(day => (string[])[$"{day} card", $"{day} wheel",
                $"{day} wheel", $"{day} wheel", $"{day} film", $"{day} film", $"{day} film", $"{day} box"]),
        ];
        // Openings that aren't in the list are left out, such as those of other parts of the game.
        // An expected one that comes twice stays in and fails the comparison, and so does any gift
        // too many.
        Assert.Equal(expected, story.Where(line => !line.Contains("opens") || expected.Contains(line)));
        Assert.Empty(game.Errors);
    }

    /// <summary>The first start leads into the first level, all others home.</summary>
    void Begin()
    {
        // After Restart a game is already running, and only the waiting is left to do.
        if (!GameManager.instance.Exists()) GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene or ESceneType.BattleScene });
        game.RunUntil(() => HttpWrapper.instance.IsLogin);
    }

    void Restart(TimeSpan pause)
    {
        game.Quit();
        game.Clock.Now += pause;
        game = new TestGame(game);
        GameManager.Boot(game.World);
        Begin();
        game.Run(1);
    }

    /// <summary>Wins the next level, and sees all that the home page has to show before the one after it.</summary>
    void Win()
    {
        // The win is entered directly with the level that is next, without playing it.
        UserDataManager.instance.UpdateLevelData(Player.MaxUnlockLevelId, 5000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        game.Run(0.5);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
        // After the very first level the visit ends here, without waiting for the page of the next
        // level.
        if (Player.MaxPassLevelId == 1) return;
        GoOnTo("Page_LevelDetail");
        game.Run(2);
        GuidedPlayer.Follow(game);
        game.Press("Btn_Close");
        GoOnTo("Page_City");
    }

    /// <summary>Leaves what opens by itself until a page is there.</summary>
    void GoOnTo(string page) => game.RunUntil(() =>
    {
        // Takes one step and then looks, again and again, since several pages may open one after
        // the other.
        GoOn();
        return Page == page;
    }, 120);

    void GoOn()
    {
        // Presses made while the windows are moving would be lost.
        if (!Window.IsInteractEnable()) return;
        // A hand that shows something new takes no other press.
        if (Permanent_CustomGuide.instance.Target is { } shown)
        {
            game.Press(shown, 1);
            return;
        }
        switch (Page)
        {
            // Until its button is shown, this page falls to the next case and is left alone. The
            // default would close it before it is written down.
            case "Page_SystemUnlock" when game.Part("Btn_Continue").IsActiveInTree:
                // The tag is read before the press that leaves the page.
                story.Add($"{day} opens {MemoryHelper.GetSystemUnlockTag()}");
                game.Press("Btn_Continue");
                break;
            // These pages are where the player wants to be, or aren't ready yet, so nothing is
            // closed.
            case "Page_City" or "Page_LevelDetail" or "Page_SystemUnlock":
                break;
            case "Page_NewChapterUnlock":
                game.Press("Btn_Continue");
                break;
            default:
                Window.CurrentWindow!.TargetUIBase?.OnCloseBtnClick();
                break;
        }
    }

    /// <summary>Takes all that the home page offers, as often as it does.</summary>
    void TakeOffers()
    {
        // What comes by itself comes first, and so does the server's word.
        for (int i = 0; i < 20; i++)
        {
            GoOn();
            game.Run(0.2);
        }
        // Card, wheel and films are taken in the order of the expected list. The wheel is asked
        // again after each turn, as it may be turned several times a day.
        if (IsOffered("Btn_SignIn")) TakeCard();
        while (IsOffered("Btn_Wheel") && HttpWrapper.instance.IsCanShowWheel()) Spin();
        if (IsOffered("Btn_FreeGift")) WatchFilms();
    }

    bool IsOffered(string button)
    {
        // The buttons mean something only on the home page, so it must be in front first.
        game.RunUntil(() => Page == "Page_City" && Window.IsInteractEnable());
        return game.Part(button).IsActiveInTree;
    }

    void TakeCard()
    {
        game.Press("Btn_SignIn");
        game.RunUntil(() => Page == "Page_SignIn" && Window.IsInteractEnable() && game.Part("Txt_Des").IsActiveInTree);
        game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First().Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        game.Run(2);
        game.Press("Btn_ClaimSingle");
        story.Add($"{day} card");
    }

    void Spin()
    {
        game.Press("Btn_Wheel");
        game.RunUntil(() => Page == "Page_Wheel" && game.Part("Btn_Wheel").IsActiveInTree);
        game.Press("Btn_Wheel");
        SeeFilm();
        TakeAward();
        story.Add($"{day} wheel");
    }

    void WatchFilms()
    {
        game.Press("Btn_FreeGift");
        game.RunUntil(() => Page == "Page_FreeGift");
        game.Run(1);
        // The coins that one film should bring, read from the running event so that the check
        // follows its settings.
        int gift = (int)CommonHelper.ConvertAwards(TimedEvents.instance.Running<ActivityInfo_OldInfo>(EActivityType.FreeGift)!.award_video_get_gold)[0].Count;
        // The note is hidden as long as films are left.
        while (game.Part("gold").Find("Txt_Note") is { IsActive: false })
        {
            game.RunUntil(() => game.Part("gold").Find("Btn_PlayAds")!.IsActive);
            int coins = Player.Gold;
            game.Part("gold").Find("Btn_PlayAds")!.Get<MyButton>()!.Click();
            SeeFilm();
            TakeAward();
            Assert.Equal(coins + gift, Player.Gold.Value);
            story.Add($"{day} film");
            // After the film that fills the box, its page comes in between and must be gone before
            // the next film is looked for.
            if (Page == nameof(Page_AwardBoxOpenNew)) OpenBox();
        }
        game.Press("Btn_Close");
    }

    /// <summary>One tap opens the box that the last film brings, the next takes what is in it.</summary>
    void OpenBox()
    {
        game.RunUntil(() =>
        {
            // Presses whenever the button is there, which covers both opening and taking, until
            // the films' page is back.
            if (game.Part("Btn_Continue") is { IsActiveInTree: true } next) game.Press(next, 0.2);
            return Page == nameof(Page_FreeGift);
        });
        story.Add($"{day} box");
    }

    void SeeFilm()
    {
        // The film must have begun before its end is awaited. The second wait alone would be over
        // at once.
        game.RunUntil(() => Page == nameof(Page_Film));
        game.RunUntil(() => Page != nameof(Page_Film));
    }

    void TakeAward()
    {
        game.RunUntil(() => Page == "Page_AwardGeneral" && game.Part("Btn_Continue").IsActiveInTree);
        game.Run(0.5);
        game.Press("Btn_Continue");
        game.RunUntil(() => Page != "Page_AwardGeneral" && Window.IsInteractEnable());
    }
}
