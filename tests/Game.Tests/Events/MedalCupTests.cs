namespace Hedgerow.Tests;

public sealed class MedalCupTests : EventTest
{
    static MedalCup Cup => TimedEvents.instance.MedalCup;

    [Fact]
    public void A_cup_opens_finds_a_room_ends_once_and_comes_again()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        int first = Cup.Info!.cycling;
        Win();
        Win(ELevelType.Difficult);
        game.RunUntil(() => Cup.Room?.medal_count == 4);
        NewMedalActivityPlayerData[] members = [.. Cup.Room!.member_list];
        Assert.Equal(Enumerable.Range(1, 15), members.Select(member => member.rank));
        Assert.Single(members, member => member.is_self);
        Assert.Equal(members.Length - 1, members.Where(member => !member.is_self).Select(member => member.avatar).Distinct().Count());

        // What another machine has won in the same cup is not lost here.
        User.SetMedalCount(2);
        Restart();
        game.RunUntil(() => User.GetMedalCount() == 4);

        // The end falls into a level.
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts + 5);
        game.Run(2);
        Assert.Equal(EMedalActivityTimeState.Account, Cup.State);
        TimedEvents.instance.LevelWon(new EnterBattleData());
        game.RunUntil(() => Cup.Room!.medal_count == 5);
        game.Clock.Now += TimeSpan.FromHours(9);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.CanClaim);
        Cup.Room!.rank = 1;
        int gold = User.UserData.Gold;
        Assert.Equal("commonGifttype1_04", Cup.Claim().award_type);
        Assert.Equal("", Cup.Claim().award);
        Assert.Equal(gold + 500, User.UserData.Gold.Value);
        Restart();
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.None);

        game.Clock.Now += TimeSpan.FromDays(5);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin, mostSeconds: 400);
        Assert.Equal((first + 1, 0), (Cup.Info!.cycling, User.GetMedalCount()));
        Assert.Empty(game.Errors);
    }

    /// <summary>The server hears of the medals when the cup is long over.</summary>
    [Fact]
    public void A_cup_that_was_played_without_a_server_says_good_bye_once()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        DateTimeOffset over = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts).AddDays(1);
        User.SetMedalCount(5);
        game.Quit();
        game.Clock.Now = over;
        Restart();
        string words = GameManager.instance.Localize.GetLocalizeValue("medalcup_nogift");
        Label told = Permanent_Tips.instance.Node.FindBelow("Txt_TipsContent")!.Get<Label>()!;
        game.RunUntil(() =>
        {
            if (told.Text != words) CloseOther();
            return Permanent_Tips.instance.IsShow() && told.Text == words;
        });
        Permanent_Tips.instance.Close();
        int before = game.Lines.Count;
        HttpWrapper.instance.RequestActivityList();
        game.Run(5);
        // A question from before the server was known may only now come to its end.
        Assert.DoesNotContain(game.Lines.Skip(before), line => line.StartsWith("new_medal_game (Success)"));
    }

    [Fact]
    public void Medals_that_nobody_can_have_won_do_not_count()
    {
        game.Clock.Now = new(2026, 5, 8, 0, 10, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        game.RunUntil(() => Cup.State == EMedalActivityTimeState.NoJoin);
        int replies = 0;
        MessageDispatcher.AddListener(DispatcherName.GET_MEDALACTIVITY_ROOM_DATA, _ => replies++);
        User.SetMedalCount(1_000_000);
        Win();
        game.RunUntil(() => Cup.Room is not null);
        game.Run(5);
        Assert.InRange(Cup.Room!.medal_count, 6, 1000);
        // The game does not insist.
        Assert.InRange(replies, 1, 2);
    }

    [Fact]
    public void The_first_medals_bring_a_gift_and_the_place_at_the_end_another()
    {
        game.Clock.Now = new(2026, 5, 8, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 40);
        WaitFor(nameof(Page_MedalActivityOpen));
        User.SetMedalCount(200);
        Win();
        WaitFor(nameof(Page_AwardGeneral));
        Assert.True(User.IsDuringInfiniteEnergy());
        game.Run(2);
        game.Press("Btn_Continue");
        game.RunUntil(() => Page == nameof(Page_MedalActivityRank));
        game.Press("Btn_Close");
        WaitForRest();

        // Nobody has to look for the result, nor to come back before the next cup.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Cup.Info!.end_ts).AddDays(12);
        Restart();
        WaitFor(nameof(Page_MedalActivityRankAward));
        Assert.Equal(1, Cup.Room!.rank);
        int gold = User.UserData.Gold;
        game.Run(1);
        game.Press("Btn_Claim");
        game.RunUntil(() => Page == "Page_AwardBoxOpenNew");
        Assert.Equal(gold + 500, User.UserData.Gold.Value);
        Assert.Empty(game.Errors);
    }
}
