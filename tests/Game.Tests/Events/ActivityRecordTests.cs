/*
 * Checks the records that the player's save keeps for events: which type is read from JSON, when a
 * record is created, and what is left after saving and loading. All tests work on a started player
 * without going through pages. Many getters and setters depend on an earlier call that creates the
 * record, such as GetBattlePassActivityData.
 */
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

public sealed class ActivityRecordTests : IDisposable
{
    readonly TestGame game = new();
    readonly UserDataManager player;

    public ActivityRecordTests() => player = game.StartPlayer();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The id may be a number or a text. Without an id, or with an unknown one, the general record
    /// is used. A missing cycling becomes -1 for 34 and 0 in the other cases here.
    /// </summary>
    [Theory]
    [InlineData("""{"event_id":34}""", typeof(UserActivityInfo_TeamCollection), -1)]
    [InlineData("""{"event_id":"37","cycling":4}""", typeof(UserActivityInfo_EndlessTreasure), 4)]
    [InlineData("""{"event_id":38}""", typeof(UserActivityInfo_CollectionA), 0)]
    [InlineData("""{"cycling":2}""", typeof(UserActivityInfo), 2)]
    [InlineData("""{"event_id":99}""", typeof(UserActivityInfo), 0)]
    public void Each_event_has_its_own_record(string json, Type type, int cycling)
    {
        UserActivityInfo info = UserDataActivityInfoConverter.Create(JsonNode.Parse(json)!.AsObject())!;
        Assert.Equal((type, cycling), (info.GetType(), info.cycling));
    }

    [Fact]
    public void A_record_is_created_once_and_saved()
    {
        player.GetMedalActivityData(4).RoomId = "room";
        player.GetCollectionActivityData(1, EActivityType.CollectionB);
        player.AddCollectionCollectionAdd(3, EActivityType.CollectionB);
        // The text is used right after the call, so the callback must have run before
        // GetArchiveRealTime returns.
        string save = "";
        player.GetArchiveRealTime(text => save = text);
        player.LoadUserData(JsonHelper.DeserializeObject<UserData>(save), save: true);

        // The record made for 4 is given for 5 as well, with its room, and no new one replaces it.
        // The getter in the next line returns null for 5.
        Assert.Equal("room", player.GetMedalActivityData(5).RoomId);
        Assert.Null(player.GetMedalActivityDataIgnoreNull(5));
        Assert.Equal(3, player.GetCollectionCollectionAdd(EActivityType.CollectionB));
    }

    [Fact]
    public void Without_a_record_there_are_defaults_and_nothing_is_stored()
    {
        // No record exists yet, so both values are dropped without an error, and reading them
        // gives the defaults.
        player.SetMedalCount(5);
        player.SetTeamCollectTeamID("us");
        Assert.Equal((0, "", true, false),
            (player.GetMedalCount(), player.GetTeamCollectTeamID(), player.GetIsShowTeamCollectionOpenPage(), player.GetTeamCollectRedDot()));
        Assert.Empty(player.UserData.ActivityInfos.ActivityInfoDic);
    }

    [Fact]
    public void A_season_pass_award_is_given_once_even_if_the_game_ends_then()
    {
        // Without a record of the pass nothing can be claimed.
        Assert.False(player.ClaimBattlePassProgressAward(3, isFree: true));
        player.GetBattlePassActivityData(1);
        game.Run();
        Assert.True(player.ClaimBattlePassProgressAward(3, isFree: true));
        game.Run();
        // The claim must be on the disk before loading, which throws away what is in memory.
        FileHelper.FlushWrites();
        player.LoadUserData();
        Assert.False(player.ClaimBattlePassProgressAward(3, isFree: true));
        // The paid award of the same step is claimed separately from the free one.
        Assert.True(player.ClaimBattlePassProgressAward(3, isFree: false));
    }

    [Fact]
    public void After_the_last_award_the_pass_gives_no_more()
    {
        player.GetBattlePassActivityData(1).IsClaimedFinalAward = true;
        // The pass is switched on after its final award, and yet it must read as off and leave
        // MaxEnergy at 5.
        player.SetBattlePassActivityPassState(true);
        Assert.Equal((false, 5), (player.GetBattlePassActivityPassState(), player.MaxEnergy));
    }
}
