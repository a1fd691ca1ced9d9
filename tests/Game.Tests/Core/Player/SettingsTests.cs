/*
 * Checks the settings behind MemoryHelper: their defaults, their limits and what remains after a
 * restart, a logout or damage to the file. MemoryHelper is static and works on the game that is
 * running, so the constructor starts a player before a test reads or writes a setting. To see what
 * was really stored, tests quit the game and replace it by a new TestGame on the same files.
 */
using System.Reflection;

namespace Hedgerow.Tests;

public sealed class SettingsTests : IDisposable
{
    TestGame game = new();

    public SettingsTests() => game.StartPlayer();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Everything_is_enabled_on_a_new_machine_and_settings_are_kept()
    {
        Assert.Equal((true, true, true, true),
            (MemoryHelper.GetBgMusicState(), MemoryHelper.IsHintOpen(), MemoryHelper.GetAdsState(), MemoryHelper.GetActivityOpenState("Medal")));
        Assert.Equal(("0", -1, 1f, ESocialType.none),
            (MemoryHelper.GetResVersion(), MemoryHelper.GetContinuousVictoryCycle(), MemoryHelper.GetTimeScale(), MemoryHelper.GetSocialType()));

        MemoryHelper.SetBgMusicState(false);
        // Some of these values are not kept as they are: a time scale of -2 is read as 1, an
        // energy of 3 - 5 as 0, and a null address leaves no key. The time for the next sign-in is
        // too large for an int.
        MemoryHelper.SetTimeScale(-2);
        MemoryHelper.SetNextSignInTime(9_000_000_000);
        MemoryHelper.SetLanguageType(ELanguageType.Ja);
        MemoryHelper.BindFB("me");
        MemoryHelper.ChangeOverstepEnergy(3);
        MemoryHelper.ChangeOverstepEnergy(-5);
        MemoryHelper.SetServerURL(null!);
        game.Run();
        game.Quit();
        game = new TestGame(game);
        game.StartPlayer();

        Assert.Equal((false, 1f, 9_000_000_000, ELanguageType.Ja),
            (MemoryHelper.GetBgMusicState(), MemoryHelper.GetTimeScale(), MemoryHelper.GetNextSignInTime(), MemoryHelper.GetLanguageType()));
        Assert.Equal((true, "me", 0, false),
            (MemoryHelper.IsBindFB(), MemoryHelper.GetSocialId(), MemoryHelper.GetOverstepEnergy(), MemoryHelper.HasKey("ServerURL")));
        MemoryHelper.DeleteAll();
        Assert.True(MemoryHelper.GetBgMusicState());
    }

    /// <summary>Each setter must use the same key as its getter, and no other setting.</summary>
    [Fact]
    public void Every_setting_is_read_as_it_was_written()
    {
        List<(string Name, Func<object?> Read, object? Value)> written = [];
        foreach (MethodInfo set in typeof(MemoryHelper).GetMethods().Where(method => method.Name.StartsWith("Set", StringComparison.Ordinal)))
        {
            string name = set.Name["Set".Length..];
            // Only setters with one parameter and a getter of the same name without parameters can
            // be compared.
            if (set.GetParameters() is not [_] || typeof(MemoryHelper).GetMethod($"Get{name}", []) is not { } get) continue;
            // The new value differs from the current one, so a setter that does nothing is
            // noticed. Other types give null and are skipped.
            object? value = get.Invoke(null, []) switch
            {
                bool isTrue => !isTrue,
                int number => number + 1,
                long time => time + 9_000_000_000,
                string text => text + "+",
                _ => null,
            };
            if (value is null) continue;
            set.Invoke(null, [value]);
            written.Add((name, () => get.Invoke(null, []), value));
        }
        // The getters are called only after the last setter. A setter that writes to the key of
        // another setting would otherwise go unnoticed.
        Assert.Equal(written.Select(static each => (each.Name, each.Value)), written.Select(static each => (each.Name, (object?)each.Read())));

        // An entry with an empty text must survive too.
        MemoryHelper.SetAudioConfig(new() { ["music"] = "0.5", ["rain"] = "" });
        Assert.Equal(new() { ["music"] = "0.5", ["rain"] = "" }, MemoryHelper.GetAudioConfig());
    }

    /// <summary>The days shown by the clock, and how many films the player has already seen before levels on each of them.</summary>
    [Fact]
    public void Daily_counters_belong_to_their_day()
    {
        game.Run(1.1);
        DateTimeOffset start = game.Clock.Now;
        // The days are visited out of order, and the clock also goes back. Day 0 gives 0, then 1,
        // then 2, although days 2 and 1 come in between, so the days don't share a counter.
        foreach ((int day, int seen) in ((int, int)[])[(0, 0), (2, 0), (0, 1), (2, 1), (1, 0), (0, 2)])
        {
            // The old game quits before the clock moves, so it ends on its own day.
            game.Quit();
            game.Clock.Now = start.AddDays(day);
            game = new TestGame(game);
            game.StartPlayer();
            game.Run(1.1);
            // The day is part of the comparison only to show up in the message of a failure.
            Assert.Equal((day, seen), (day, MemoryHelper.GetPreLevelAdsPlayTimes()));
            MemoryHelper.SetPreLevelAdsPlayTimes(seen + 1);
            game.Run();
        }
    }

    [Fact]
    public void Damaged_settings_are_set_aside_and_replaced_by_the_previous_ones()
    {
        MemoryHelper.SetBgMusicState(false);
        // This first version, with only the music off, becomes the previous file when quitting
        // writes the settings again.
        Preferences.Save();
        MemoryHelper.SetEffectMusicState(false);
        game.Quit();
        File.WriteAllText(Path.Combine(game.Folder, "preferences.json"), "{\"BgMusic");
        game = new TestGame(game);
        // The effects are on again because they were turned off after the first version was
        // written.
        Assert.Equal((false, true), (MemoryHelper.GetBgMusicState(), MemoryHelper.GetEffectMusicState()));
    }

    /// <summary>
    /// The flag needs both a changed number and the check: 3 to 5 is cut to 3 and changes nothing,
    /// while 2 to 0 is a change without a check.
    /// </summary>
    [Theory]
    [InlineData(3, 5, true, 3, 3, false)]
    [InlineData(1, 2, true, 2, 1, true)]
    [InlineData(1, 1, true, 1, 1, false)]
    [InlineData(2, 0, false, 0, 2, false)]
    public void A_series_of_wins_counts_up_to_three_and_is_shown_when_it_changes(int before, int value, bool check, int now, int last, bool shown)
    {
        // Writing the key directly sets the start without touching the last number or the flag.
        MemoryHelper.SetValue("ContinuousVictoryTimes", before);
        MemoryHelper.SetContinuousVictoryTimes(value, check);
        Assert.Equal((now, last, shown),
            (MemoryHelper.GetContinuousVictoryTimes(), MemoryHelper.GetLastContinuousVictoryTimes(), MemoryHelper.GetOpenContinuousVictoryWindowFlag()));
    }

    [Fact]
    public void Quitting_the_game_in_a_level_ends_the_series()
    {
        MemoryHelper.SetContinuousVictoryTimes(2, checkTriggerCityEvent: false);
        // No level was entered, so the series must survive this start.
        MemoryHelper.DoSomeThingOnGameStart();
        Assert.Equal(2, MemoryHelper.GetContinuousVictoryTimes());
        MemoryHelper.SetEnterBattleFlag();
        // The flag still stands, which means that the game ended within a level. That costs the
        // series.
        MemoryHelper.DoSomeThingOnGameStart();
        Assert.Equal(0, MemoryHelper.GetContinuousVictoryTimes());
    }

    [Fact]
    public void Logging_out_keeps_the_server_and_the_accepted_terms()
    {
        MemoryHelper.BindFB("me");
        MemoryHelper.SetServerURL("http://here");
        MemoryHelper.SetShopInfo("told by a server");
        MemoryHelper.Logout();
        // What the server told the shop is gone, but the account's id stays along with the address
        // and the terms.
        Assert.Equal(("me", "http://here", true, ""),
            (MemoryHelper.GetSocialId(), MemoryHelper.GetServerURL(), MemoryHelper.CheckWhetherAcceptPrivacyInfo(), MemoryHelper.GetShopInfo()));
        Assert.NotEmpty(CommonHelper.GetDeviceId());
    }

    [Fact]
    public void The_token_of_an_account_is_not_part_of_the_record()
    {
        MemoryHelper.SetSocialToken("secret");
        game.Run();
        game.Quit();
        // The token must be in neither the save nor what is uploaded from it, yet the new game
        // below still has to know it.
        Assert.DoesNotContain("secret", File.ReadAllText(PathTool.UserDataPath));
        game = new TestGame(game);
        game.StartPlayer();
        Assert.Equal("secret", MemoryHelper.GetSocialToken());
    }

    [Fact]
    public void Unreported_awards_are_stored_once_each_until_they_are_reported()
    {
        foreach (string id in (string[])["a", "b", "a", "c"]) MemoryHelper.AddSyncAwardId(id);
        // The second "a" is dropped, and the order of the first additions is kept.
        Assert.Equal("a|b|c", MemoryHelper.GetString("AwardIdList"));
        MemoryHelper.DeleteSyncAwardIdList(["a", "b"]);
        Assert.Equal(["c"], MemoryHelper.GetSyncAwardIdList());
    }
}
