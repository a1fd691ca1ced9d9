/*
 * Checks the calendar of events and the rules that each entry must meet before it runs. Two tests
 * sample what Calendar.On returns at many moments, one for valid entries and one for the number of
 * events open to a level. Another sends single JSON entries through TimedEvents.LoadActivityList
 * and compares the named mistake, the error log and the running event. Awards() supplies the award
 * strings found in the files of the server folder next to the tests.
 */
using System.Text.RegularExpressions;
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed partial class CalendarTests
{
    [Fact]
    public void The_calendar_is_valid_for_the_next_ten_years_and_its_awards_are_items()
    {
        using var game = new TestGame();
        var calendar = new Calendar();
        // Steps of 17 days aren't a multiple of a week, so the samples move through all weekdays:
        // 1 January 2026 is a Thursday, the next sample a Sunday. An entry that ends exactly at
        // the sampled moment fails, as end_ts must be later.
        for (DateTimeOffset day = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero); day.Year < 2036; day = day.AddDays(17))
            Assert.All(calendar.On(day), entry => Assert.True(entry is not OtherActivity && entry.cycling > 0 && entry.end_ts > day.ToUnixTimeSeconds()));

        string[] texts = [.. Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "server")).Select(File.ReadAllText)];
        // One string can hold several awards: "Gold=1&Gold=2" is split at the & and each half must
        // convert to at least one item. Group 1 is the string without its quotes.
        Assert.All(texts.SelectMany(text => Awards().Matches(text)),
            award => Assert.All(award.Groups[1].Value.Split('&'), each => Assert.NotEmpty(CommonHelper.ConvertAwards(each))));
        Assert.True(game.Errors.Count == 0, string.Join('\n', game.Errors));
    }

    [Theory]
    [InlineData(15, 1)]
    [InlineData(18, 2)]
    [InlineData(38, 2)]
    public void There_is_always_an_event(int level, int events)
    {
        EActivityType[] kinds =
        [
            EActivityType.ContinueVictory, EActivityType.CollectionA, EActivityType.CollectionB,
            EActivityType.BattlePass, EActivityType.Medal, EActivityType.EndlessTreasure, EActivityType.TeamCollection,
        ];
        var calendar = new Calendar();
        // As 7 and 24 share no factor, the samples reach each hour of the day: 0:30, 7:30, 14:30,
        // 21:30, then 4:30. Only the listed kinds that this level may enter count, and both ends
        // of the range are allowed.
        for (DateTimeOffset hour = new(2027, 1, 1, 0, 30, 0, TimeSpan.Zero); hour.Year < 2028; hour = hour.AddHours(7))
            Assert.InRange(calendar.On(hour).Count(entry => kinds.Contains((EActivityType)entry.event_id) && entry.limit_level <= level), events, 5);
    }

    /// <summary>Players only notice that an event is missing, so the log must tell the operator why.</summary>
    [Theory]
    [InlineData("""{ "event_id": 28 }""", "battlepass_award_free is empty")]
    [InlineData("""{ "event_id": 28, "battlepass_config": { "battlepass_award_free": [{}, { "level": 1 }], "battlepass_award_battlepass": [{}] } }""",
        "battlepass_award_battlepass has only 1 of the 2 levels in battlepass_award_free")]
    [InlineData("""{ "event_id": 28, "battlepass_config": { "battlepass_award_free": [{}], "battlepass_award_battlepass": [{}, { "level": 1 }] } }""", null)]
    [InlineData("""{ "event_id": 28, "battlepass_config": { "battlepass_award_free": [{}, {}], "battlepass_award_battlepass": [{}, {}] } }""",
        "the levels in battlepass_award_free don't rise", true)]
    [InlineData("""{ "event_id": 34, "config": { "level": { "1": [{ "score": 5 }, { "score": 9 }, { "score": 9 }] } } }""", "the scores of level 1 don't rise")]
    [InlineData("""{ "event_id": 34, "config": { "level": { "1": [{ "score": 5 }, { "score": 9 }, { "score": 12 }] } } }""",
        "config.level has no level 2", true)]
    [InlineData("""{ "event_id": 36, "spin_config": [{ "award": "Gold=1&Gold=2", "weight": "1" }] }""", "spin_config needs a weight for each award", true)]
    [InlineData("""{ "event_id": 37, "config": [{ "award1": "Gold=1", "iap_name": "coins" }] }""", "every step must be free: remove iap_name")]
    [InlineData("""{ "event_id": 39, "collection_config": { "collection_targets": [{ "level": 1 }] } }""",
        "collection_targets has no stage with a collection_count")]
    [InlineData("""{ "event_id": 39, "collection_config": { "collection_targets": [{ "level": 1 }, { "level": 2, "collection_count": 5 }] } }""",
        "stage 1 in collection_targets has no collection_count", true)]
    public void A_mistake_in_the_calendar_is_named_and_only_stops_an_event_that_cannot_work(string entry, string? mistake, bool isHarmless = false)
    {
        using var game = new TestGame();
        game.GoHome(passed: 20);
        ActivityInfo info = JsonHelper.DeserializeObject<ActivityInfo>(entry)!;
        TimedEvents.instance.LoadActivityList([info], fromServer: true);
        // A harmless mistake is expected from FindWarning, others from FindError. The row without
        // a mistake expects null from FindError, because a paid row with more levels than the free
        // one is accepted.
        Assert.Equal(mistake, isHarmless ? info.FindWarning() : info.FindError());
        // Only a mistake that stops the event may reach Errors, so a warning has to leave that
        // list empty.
        Assert.Equal(mistake is null || isHarmless, game.Errors.Count == 0);
        Assert.Equal(mistake is null || isHarmless, TimedEvents.instance.Running<ActivityInfo>((EActivityType)info.event_id) is not null);
    }

    /// <summary>Matches awards. Ingredients and pieces of the dessert kitchen aren't items, and are left out.</summary>
    [GeneratedRegex("(?<!\"(?:change|raw)\": )\"([A-Za-z_0-9]+=[^\"]+)\"")]
    private static partial Regex Awards();
}
