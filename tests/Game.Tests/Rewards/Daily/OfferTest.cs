namespace Hedgerow.Tests;

/// <summary>Base class for tests with a player who takes every offer on the home page, and with the game's own server.</summary>
public abstract class OfferTest : EventTest
{
    /// <summary>The pages that opened by themselves and the offers that were taken, as "day offer".</summary>
    protected readonly List<string> story = [];

    protected int day;

    protected static WindowHandler Window => GameManager.instance.Window;

    protected static UserData Player => UserDataManager.instance.UserData;

    /// <summary>Starts the game. The first start opens the first level, all others the home page.</summary>
    protected void Begin()
    {
        if (!GameManager.instance.Exists()) GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene or ESceneType.BattleScene });
        game.RunUntil(() =>
        {
            // The message may be about a newer garden from another machine.
            if (Permanent_Tips.instance.IsShow()) game.CloseTips();
            return HttpWrapper.instance.IsLogin && !GameManager.instance.Scene.IsLoadingScene;
        });
    }

    /// <summary>Closes a page that has opened by itself.</summary>
    protected void GoOn()
    {
        if (!Window.IsInteractEnable()) return;
        // While a hand points at something new, only that can be pressed.
        if (Permanent_CustomGuide.instance.Target is { } shown)
        {
            game.Press(shown, 1);
            return;
        }
        switch (Page)
        {
            case "Page_SystemUnlock" when game.Part("Btn_Continue").IsActiveInTree:
                story.Add($"{day} opens {MemoryHelper.GetSystemUnlockTag()}");
                game.Press("Btn_Continue");
                break;
            case "Page_City" or "Page_LevelDetail" or "Page_SystemUnlock":
                break;
            case "Page_AwardGeneral" or "Page_AwardBoxOpenNew":
                if (game.Part("Btn_Continue") is { IsActiveInTree: true } next) game.Press(next, 0.2);
                break;
            case "Page_MedalActivityRankAward":
                game.Press("Btn_Claim");
                break;
            case "Page_NewChapterUnlock":
                // After one press, it closes by itself once the open card has been visible for a while.
                if (game.Part("Btn_Continue").Get<MyButton>()!.IsInteractable) game.Press("Btn_Continue");
                break;
            default:
                Window.CurrentWindow!.TargetUIBase?.OnCloseBtnClick();
                break;
        }
    }

    /// <summary>Takes every offer on the home page, as often as it is available.</summary>
    protected void TakeOffers()
    {
        // Wait for the pages that open by themselves and for the server's reply.
        for (int i = 0; i < 20; i++)
        {
            GoHome();
            game.Run(0.2);
        }
        game.RunUntil(() => GoHome() && !GameManager.instance.Http.ExistRequest(new Proto_GetSignInInfoReq().ProtoId));
        if (IsOffered("Btn_SignIn")) TakeCard();
        while (IsOffered("Btn_Wheel") && HttpWrapper.instance.IsCanShowWheel()) Spin();
        if (IsOffered("Btn_FreeGift")) WatchFilms();
        if (IsOffered("Btn_VIP") && HttpWrapper.instance.CanClaimedVipAward) TakeFriendsGift();
    }

    bool IsOffered(string button)
    {
        game.RunUntil(GoHome);
        return game.Part(button).IsActiveInTree;
    }

    /// <summary>Closes a page that is in the way. Returns true once the home page accepts input.</summary>
    protected bool GoHome()
    {
        GuidedPlayer.Follow(game);
        if (Page == "Page_LevelDetail" && Window.IsInteractEnable()) game.Press("Btn_Close");
        else GoOn();
        return Page == "Page_City" && Window.IsInteractEnable();
    }

    /// <summary>Opens a page from the home page, even if others open by themselves in between.</summary>
    void Open(string button, string page) => game.RunUntil(() =>
    {
        if (Page != page && GoHome()) game.Press(game.Part(button), 0.5);
        return Page == page;
    });

    void TakeCard()
    {
        Open("Btn_SignIn", "Page_SignIn");
        game.RunUntil(() => Window.IsInteractEnable() && game.Part("Txt_Des").IsActiveInTree);
        game.Part("Tran_SignItemList").GetAll<Sol_SignCard>().First().Node.FindBelow("Btn_SignItem")!.Get<MyButton>()!.Click();
        game.Run(2);
        game.Press("Btn_ClaimSingle");
        story.Add($"{day} card");
    }

    void Spin()
    {
        // The page closes when new awards arrive, and another page may open in its place.
        game.RunUntil(() =>
        {
            Open("Btn_Wheel", "Page_Wheel");
            if (game.Part("Btn_Wheel") is { IsActiveInTree: true } button) game.Press(button, 0.5);
            return Page == nameof(Page_Film);
        });
        game.RunUntil(() => Page != nameof(Page_Film));
        TakeAward();
        story.Add($"{day} wheel");
    }

    void WatchFilms()
    {
        Open("Btn_FreeGift", "Page_FreeGift");
        game.Run(1);
        int gift = (int)CommonHelper.ConvertAwards(TimedEvents.instance.Running<ActivityInfo_OldInfo>(EActivityType.FreeGift)!.award_video_get_gold)[0].Count;
        while (game.Part("gold").Find("Txt_Note") is { IsActive: false })
        {
            game.RunUntil(() => game.Part("gold").Find("Btn_PlayAds")!.IsActive);
            int coins = Player.Gold;
            game.Press(game.Part("gold").Find("Btn_PlayAds")!, 0);
            game.RunUntil(() => Page == nameof(Page_Film));
            // An impatient player clicks again while the film is still moving in.
            for (int i = 0; i < 8; i++) game.Click();
            Assert.False(Permanent_CircleLoading.instance.IsShow());
            game.RunUntil(() => Page != nameof(Page_Film));
            TakeAward();
            Assert.Equal(coins + gift, Player.Gold.Value);
            story.Add($"{day} film");
            if (Page == nameof(Page_AwardBoxOpenNew)) OpenBox();
        }
        game.Press("Btn_Close");
    }

    void TakeFriendsGift()
    {
        Open("Btn_VIP", "Page_VIP");
        PressUntil("Btn_Claim", static () => Page == "Page_AwardGeneral");
        TakeAward();
        game.Press("Btn_Close");
    }

    /// <summary>Opens the box given for the last film with one tap, and takes its contents with the next.</summary>
    void OpenBox()
    {
        PressUntil("Btn_Continue", static () => Page == nameof(Page_FreeGift));
        story.Add($"{day} box");
    }

    void TakeAward()
    {
        game.RunUntil(() => Page == "Page_AwardGeneral");
        PressUntil("Btn_Continue", static () => Page != "Page_AwardGeneral" && Window.IsInteractEnable());
    }

    /// <summary>Presses a button until it has had its effect, like a real player.</summary>
    void PressUntil(string button, Func<bool> hasHappened) => game.RunUntil(() =>
    {
        if (hasHappened()) return true;
        if (Window.CurrentWindow?.WindowObj?.FindBelow(button) is { IsActiveInTree: true } shown) game.Press(shown, 0.5);
        return false;
    });
}
