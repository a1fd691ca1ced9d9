/*
 * Checks how coins, helpers and timed items are given and taken, and who is told. The constructor
 * starts a player, then adds a reporting service and two message listeners that all write to the
 * list heard. One shared list lets a test compare not just what was announced and reported but
 * also in which order. Timed items are given in hours, kept in seconds and reported in minutes,
 * and they wait in the record until the player is far enough to use them.
 */
namespace Hedgerow.Tests;

public sealed class PropTests : IDisposable
{
    const ERecordSundryType Source = ERecordSundryType.来源_邮件下发;

    readonly TestGame game = new();
    readonly List<string> heard = [];
    readonly UserDataManager player;

    public PropTests()
    {
        player = game.StartPlayer();
        // The listeners are added after the player has started, so the initial items don't show up
        // in the list.
        SDKManager.instance.SDKList.Add(new Node("Reports").Add(new TestReports(heard)));
        MessageDispatcher.AddListener(DispatcherName.GOLD_CHANGE, message => heard.Add($"coins {message.Data}"));
        MessageDispatcher.AddListener(DispatcherName.ITEM_COUNT_CHANGED, message => heard.Add($"item {message.Data}"));
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// A new player has 1000 coins and one each of Prop_5 and Prop_7. Taking too many coins is
    /// refused with an error, but helpers stop at 0 and the report still names the 5 asked for.
    /// Fractions are cut off, so 2.7 adds 2 and half an energy is an error. Half an hour of
    /// InfiniteProp_1 waits as 1800 seconds, whereas InfiniteProp_4 starts at once and leaves a
    /// count of 0. One bad award doesn't stop the next, and "changed" comes once per call, but not
    /// for an empty list.
    /// </summary>
    [Theory]
    [InlineData("Gold=50", "Gold", 1050, "coins 50", "gained Gold 50 of 1050", "changed")]
    [InlineData("Gold=-1000", "Gold", 0, "coins -1000", "spent Gold 1000 of 0", "changed")]
    [InlineData("Gold=-1001", "Gold", 1000, "error", "changed")]
    [InlineData("Prop_5=2.7", "Prop_5", 3, "item Prop_5", "gained Prop_5 2 of 3", "changed")]
    [InlineData("Prop_5=-5", "Prop_5", 0, "item Prop_5", "spent Prop_5 5 of 0", "changed")]
    [InlineData("Prop_10=-1", "Prop_10", 0, "item Prop_10", "spent Prop_10 1 of 0", "changed")]
    [InlineData("InfiniteProp_1=0.5", "InfiniteProp_1", 1800, "item InfiniteProp_1", "gained InfiniteProp_1 30 of 0", "changed")]
    [InlineData("InfiniteProp_4=0.5", "InfiniteProp_4", 0, "item InfiniteProp_4", "gained InfiniteProp_4 30 of 30", "changed")]
    [InlineData("Energy=0.5", "Energy", 0, "error", "changed")]
    [InlineData("Prop_5=0+Prop_7=1", "Prop_7", 2, "error", "item Prop_7", "gained Prop_7 1 of 2", "changed")]
    [InlineData("", "Prop_7", 1, "error")]
    public void Awards_can_be_given_and_taken_and_are_announced_and_reported(string awards, string item, int expected, params string[] told)
    {
        Log.Writer += (level, _) => heard.AddRange(level == LogLevel.Error ? ["error"] : []);
        // Without RemoveEmptyEntries, an empty text would give one award without a number, and
        // part[1] would throw.
        IEnumerable<string[]> parts = awards.Split('+', StringSplitOptions.RemoveEmptyEntries).Select(award => award.Split('='));
        player.ChangePropCount([.. parts.Select(part => new Award(part[0], Util.FloatParse(part[1])))], Source, isBroadcastMessage: true);
        Assert.Equal(expected, item == "Gold" ? player.UserData.Gold : player.GetItemCount(item));
        Assert.Equal(told, heard);
    }

    [Fact]
    public void Without_a_source_and_a_broadcast_only_the_coins_change()
    {
        player.ChangeGold(5, ERecordSundryType.None, isBroadcastMessage: false);
        // A change by 0 stays silent even with a source and a broadcast.
        player.ChangeGold(0, Source, isBroadcastMessage: true);
        Assert.Equal(1005, player.UserData.Gold.Value);
        Assert.Empty(heard);
    }

    [Fact]
    public void Waiting_time_of_an_item_starts_once_when_the_item_can_be_used()
    {
        player.ChangePropCount("InfiniteProp_5=1", Source, isBroadcastMessage: true);
        for (int level = 1; level <= 6; level++)
        {
            // The check comes before the level is passed, so the item first runs at level 6, when
            // level 5 has been passed.
            Assert.Equal(level > 5, player.IsInfinitePorpActive("InfiniteProp_5"));
            player.UpdateLevelData(level, 1000, 1, ELevelType.Normal);
        }
        // Passing level 6 as well must not start the hour a second time. The clock stands still
        // here, so all 3600 seconds are left.
        Assert.Equal((0, 3600), (player.GetItemCount("InfiniteProp_5"), EnergyDataManager.instance.GetInfiniteItemLeftTime("InfiniteProp_5")));
    }

    /// <summary>A record from elsewhere may already be past the level at which the waiting time is due.</summary>
    [Fact]
    public void Waiting_time_in_a_loaded_record_is_given_once()
    {
        var record = new UserData { MaxPassLevelId = 10, PropData = { Props = { ["InfiniteProp_5"] = new Prop { Id = "InfiniteProp_5", Count = 600 } } } };
        // The same object is loaded three times. The first load turns the waiting 600 seconds into
        // an end time in the record, and the others must not add to it.
        for (int load = 0; load < 3; load++) player.LoadUserData(record, save: true);
        player.OnLevelChanged();
        Assert.Equal(600, EnergyDataManager.instance.GetInfiniteItemLeftTime("InfiniteProp_5"));
        Assert.Equal(game.Clock.Now.ToUnixTimeSeconds() + 600, record.PropData.Props["InfiniteProp_5"].InfinitePropEndTime);
    }

    [Fact]
    public void Double_rewards_wait_for_the_first_event_and_last_for_their_time()
    {
        player.ChangePropCount("InfiniteDoubleBuff=0.5", Source, isBroadcastMessage: true);
        Assert.False(player.IsDuringInfiniteDoubleBuff());
        // Setting the level alone doesn't start what is waiting. OnLevelChanged does that.
        player.UserData.MaxPassLevelId = 14;
        player.OnLevelChanged();
        player.ChangePropCount("InfiniteDoubleBuff=0.5", Source, isBroadcastMessage: true);
        // The half hour from before the event was kept, so both halves add up to 3600 seconds.
        Assert.Equal(3600, player.GetInfiniteDoubleBuffCountdown());
        Assert.Contains("gained InfiniteDoubleBuff 30 of 3600", heard);
        game.Clock.Now += TimeSpan.FromHours(1);
        game.Run(1.1);
        Assert.False(player.IsDuringInfiniteDoubleBuff());
    }

    [Fact]
    public void Allowing_notifications_is_rewarded_once()
    {
        // Loading a record pays out 200 coins for this tag. Setting the tag again before the
        // second load must not pay again, so 1000 becomes 1200 and not 1400.
        MemoryHelper.SetGiveNotificationAwardTag(true);
        player.LoadUserData(player.UserData, save: false);
        MemoryHelper.SetGiveNotificationAwardTag(true);
        player.LoadUserData(player.UserData, save: false);
        Assert.Equal(1200, player.UserData.Gold.Value);
    }

    /// <summary>A reporting service that records changes of coins and helpers.</summary>
    sealed class TestReports(List<string> heard) : SDKBase
    {
        public override void RecordGainGold(ERecordSundryType sourceType, int count, int remain) => heard.Add($"gained Gold {count} of {remain}");

        public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) =>
            heard.Add($"spent Gold {count} of {remain}");

        public override void RecordGainProp(ERecordSundryType type, string propId, int count, int remain) => heard.Add($"gained {propId} {count} of {remain}");

        /// <summary>
        /// Here remain comes before count, unlike in the other methods. Both are numbers, so a
        /// mix-up would still compile.
        /// </summary>
        public override void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) =>
            heard.Add($"spent {propId} {count} of {remain}");

        public override void RecordPropChanged(ERecordSundryType type) => heard.Add("changed");
    }
}
