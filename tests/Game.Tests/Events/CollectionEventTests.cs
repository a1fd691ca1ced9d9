using System.Numerics;

namespace Hedgerow.Tests;

public sealed class CollectionEventTests : EventTest
{
    static Collection? Collection => TimedEvents.instance.Collection;

    [Fact]
    public void A_collection_opens_and_gives_each_award_once_before_the_next_one_starts()
    {
        // In a week of goldfish, which have a break before the next collection.
        game.Clock.Now = new DateTimeOffset(2026, 5, 12, 12, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 30);
        WaitFor(nameof(Page_CollectionActivityOpen));
        EActivityType first = Collection!.Type;
        List<ActivityCollectionAwardConfigData> stages = [.. Collection.Ladder.Stages];
        game.Press("Btn_Close");
        WaitForRest();

        // The first award is given before it is shown. The game ends while showing it.
        int coins = User.UserData.Gold;
        Bring(stages[0].collection_count + 2);
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => Collection.NewCount == 0);
        Assert.Equal(coins + CoinsOf(stages[0]), User.UserData.Gold.Value);
        Restart();
        WaitForRest();
        Assert.Equal((coins + CoinsOf(stages[0]), stages[0].collection_count + 2), (User.UserData.Gold.Value, Collection.Count));

        // Four stages at once: the awards in boxes are shown on one page, the lives between them fly to their counter.
        Bring(TwoBoxes - Collection.Count);
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => Page == nameof(Page_AwardGeneral));
        game.Run(1);
        Assert.Equal(["InfiniteEnergy", "InfiniteProp_1", "InfiniteProp_fly"],
            game.Part("Tran_Award").GetAll<Sol_Award_Collection>().Select(static award => award.Config?.Id));
        game.Press("Btn_Continue");
        game.RunUntil(() => Page == nameof(Page_City) && GameManager.instance.Window.IsInteractEnable());
        game.Run(1);
        Assert.DoesNotContain(game.Lines, static line => line == "Page_AwardBoxOpenNew opens");
        Assert.Equal(6, Collection.Ladder.StageAt(Collection.Count).Stage.level);

        // The collection ends before the home page has shown what the last level brought.
        Bring(Collection.Ladder.Length - Collection.Count);
        int helpers = User.GetItemCount("Prop_14");
        GameManager.instance.Window.ShowWindow(nameof(Page_CollectionActivity));
        DateTimeOffset end = DateTimeOffset.FromUnixTimeSeconds(Collection.Info!.end_ts);
        game.Clock.Now = end.AddDays(1);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_CollectionActivity)));
        Restart();
        game.RunUntil(() => User.GetItemCount("Prop_14") > helpers && Collection is null);
        Restart();
        WaitForRest();
        Assert.Equal(helpers + 1, User.GetItemCount("Prop_14"));

        game.Clock.Now = end.AddDays(2.5);
        WaitFor(nameof(Page_CollectionActivityOpen));
        Assert.NotEqual(first, Collection!.Type);
        Assert.Equal(0, Collection.Count);
        Assert.Empty(game.Errors);
    }

    /// <summary>While the stages fill, input is blocked, but this press is remembered. The awards are only shown for a moment then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_player_who_has_pressed_for_the_next_level_gets_awards_without_a_page(bool isByKey)
    {
        Join(passed: 30);
        Bring(TwoBoxes);
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => Collection!.NewCount == 0);
        game.Run(0.1);
        Assert.False(GameManager.instance.Window.IsInteractEnable());
        if (isByKey) game.Machine.Hit(Key.Enter);
        else game.Press(game.Part("Btn_Level"), 0);
        game.RunUntil(() => Awards().Any(static award => award.Config.Id == "InfiniteProp_fly"), 2);
        Node canvas = GameManager.instance.RootCanvas!.Node;
        game.RunUntil(() => Awards().All(award => award.Node.Parent == canvas), 1);
        // They fade in front of the home page, not behind it.
        int home = GameManager.instance.Window.GetUIBase<Page_City>()!.SortingOrder;
        Assert.All(Awards(), award => Assert.True(award.Node.Get<Canvas>()?.Order > home));
        game.RunUntil(() => Page != nameof(Page_City), 1);
        Assert.Equal(nameof(Page_LevelDetail), Page);
        game.Run(0.2);
        Assert.Empty(Awards());
        Assert.DoesNotContain(game.World.Root.GetAll<Sol_ClaimAward_Float>(), static award => award.Node.IsActiveInTree);
        Assert.True(GameManager.instance.Window.IsInteractEnable());

        // The bar itself shows the award of the next stage.
        IEnumerable<AwardObjBase> Awards() =>
            game.World.Root.GetAll<AwardObjBase>().Where(static award => award.Node.IsActiveInTree && award.Node.GetAbove<CollectionBar>() is null);
    }

    /// <summary>The continue buttons are all in the same place, above a button of the home page that leads elsewhere.</summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.5)]
    public void Clicking_repeatedly_after_an_award_opens_the_next_level(double gap)
    {
        Join(passed: 29);
        Bring(TwoBoxes);
        User.UpdateLevelData(30, 1000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => Page == nameof(Page_AwardGeneral));
        int before = game.Lines.Count;
        Viewport screen = game.World.Renderer.Viewport;
        game.Machine.MovePointer(new Vector2(screen.Width / 2, screen.Height * 0.92f));
        for (double left = 20; left > 0 && !GameManager.instance.Window.ExistWindow(nameof(Page_LevelDetail)); left -= gap) game.Click(gap - World.StepTime);
        Assert.Equal("Page_NewChapterUnlock, Page_LevelDetail",
            string.Join(", ", game.Lines.Skip(before).Where(line => line.EndsWith(" opens")).Select(line => line[..^6])));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void The_next_level_does_not_cover_the_award_of_a_stage()
    {
        Join(passed: 30);
        Page_City home = GameManager.instance.Window.GetUIBase<Page_City>()!;
        Bring(Collection!.Ladder.Stages[0].collection_count_total);
        HttpWrapper.instance.RequestActivityList();
        game.RunUntil(() => Collection.NewCount == 0);
        home.OpenInTurn(ECityActionId.OpenLevelDetailWindow, nameof(Page_LevelDetail));
        game.RunUntil(() => home.IsPlayingFlyAnimation);
        Assert.Equal(nameof(Page_City), Page);
        game.RunUntil(() => Page == nameof(Page_LevelDetail));
    }

    /// <summary>After a week of strawberries, goldfish follow at midnight without a break.</summary>
    /// <param name="strawberries">The number that the bar still has to count then.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_bar_of_a_collection_leaves_before_the_next_one_appears(int strawberries)
    {
        game.Clock.Now = new DateTimeOffset(2026, 5, 10, 23, 55, 0, TimeSpan.Zero);
        game.GoHome(passed: 30);
        WaitForRest();
        Node banner = game.Part("Btn_Collection");
        Image bar = banner.Find("Bar")!.Get<Image>()!;
        Sprite? berries = bar.Sprite;
        Bring(strawberries);
        game.Clock.Now = new DateTimeOffset(2026, 5, 10, 23, 59, 59, TimeSpan.Zero);
        game.RunUntil(() => bar.Sprite != berries);
        Assert.Equal(Vector2.Zero, banner.Scale);
    }

    /// <summary>Flying coins would bring back all buttons below the padlock.</summary>
    [Fact]
    public void Coins_of_a_stage_do_not_fly_below_a_new_chapter()
    {
        Join(passed: 29);
        Bring(Collection!.Ladder.Stages[0].collection_count_total);
        int coins = User.UserData.Gold;
        User.UpdateLevelData(30, 1000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        game.RunUntil(() => Page == nameof(Page_NewChapterUnlock));
        for (int i = 0; i < 30; i++)
        {
            game.Run(0.1);
            Assert.False(GameManager.instance.Window.GetUIBase<Page_City>()!.IsPlayingFlyAnimation);
        }
        Assert.Equal(coins + CoinsOf(Collection.Ladder.Stages[0]), User.UserData.Gold.Value);
    }

    /// <summary>An operator may have added the item after this version of the game was released.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("commonBoxtype1_01")]
    public void An_award_with_an_unknown_item_waits_in_the_mailbox_and_the_collection_continues(string box)
    {
        Join(passed: 30);
        FillStage(0, "Prop_new=3", box);
        Assert.Equal("Prop_new=3", Assert.Single(HttpWrapper.instance.ClientAwardEmails).Award);
        int coins = User.UserData.Gold;
        FillStage(1, "Gold=9+Prop_new=1", box);
        Assert.Equal((coins + 9, 2), (User.UserData.Gold.Value, HttpWrapper.instance.ClientAwardEmails.Count));

        void FillStage(int index, string award, string box)
        {
            ActivityCollectionAwardConfigData stage = Collection!.Ladder.Stages[index];
            (stage.award, stage.award_type) = (award, box);
            Bring(stage.collection_count);
            MessageDispatcher.SendMessage(Collection.Message);
            game.RunUntil(() => Collection.NewCount == 0);
            WaitForRest();
        }
    }

    /// <summary>The number of items that fills the first two stages whose awards are in boxes.</summary>
    static int TwoBoxes => Collection!.Ladder.Stages.Where(static stage => stage.award_type.Length > 0).ElementAt(1).collection_count_total;

    void Join(int passed)
    {
        game.GoHome(passed);
        WaitFor(nameof(Page_CollectionActivityOpen));
        game.Press("Btn_Close");
        WaitForRest();
    }

    static int CoinsOf(ActivityCollectionAwardConfigData stage) =>
        CommonHelper.ConvertAwards(stage.award).Where(award => award.Id == "Gold").Sum(award => (int)award.Count);

    /// <summary>Adds items as if a level had brought them.</summary>
    static void Bring(int things) => User.AddCollectionCollectionAdd(things, Collection!.Type);
}
