/*
 * Plays reward films through AdsSDKManager and follows them on Page_Film. Play passes four
 * callbacks that write into one list, so a test can check both which of them were called and in
 * what order. The constructor empties the error list once the home page is reached, so that errors
 * found later stem from the film.
 */
namespace Hedgerow.Tests;

public sealed class FilmTests : IDisposable
{
    const EAdsSundrys Life = EAdsSundrys.激励广告_体力商店_广告获得体力;

    readonly TestGame game = new();
    readonly List<string> heard = [];

    public FilmTests()
    {
        game.GoHome(passed: 5);
        game.Errors.Clear();
    }

    static bool IsShown => GameManager.instance.Window.ExistWindow("Page_Film");

    public void Dispose() => game.Dispose();

    [Fact]
    public void Watching_a_story_to_its_end_gives_the_reward_and_the_next_story_differs()
    {
        for (int film = 1; film <= 3; film++)
        {
            Play();
            game.RunUntil(() => IsShown);
            game.Run(11);
            // The film is still on screen after 11 seconds, and the reward must follow within the
            // next two.
            Assert.True(IsShown);
            // Players who quit during the applause already have the reward.
            game.RunUntil(() => heard[^1] == "earned", 2);
            // The reward is already counted while the page is still open, so it does not depend on
            // the film being closed.
            Assert.Equal((film, true), (UserDataManager.instance.UserData.Record.PlayedRewardAdsTimes, IsShown));
            game.RunUntil(() => !IsShown, 2);
            game.Run(0.1);
        }
        Assert.Equal(Enumerable.Repeat("shown earned closed True", 3), heard.Chunk(3).Select(three => string.Join(' ', three)));
        Assert.True(GameManager.instance.Window.IsInteractEnable() && !Permanent_CircleLoading.instance.IsShow());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Leaving_a_story_requires_a_confirmation_and_gives_no_reward()
    {
        Play();
        game.RunUntil(() => IsShown);
        game.Press("Btn_Close");
        Assert.True(Permanent_Tips.instance.IsShow() && IsShown);
        // Fifteen seconds are longer than a whole film takes, so the story must stand still while
        // the question is open.
        game.Run(15);
        Assert.True(IsShown);
        Permanent_Tips.instance.Node.FindBelow("Btn_Right")!.Get<MyButton>()!.Click();
        game.RunUntil(() => !IsShown, 2);
        game.Run(1);
        Assert.Equal(["shown", "closed False"], heard);
        Assert.Equal(0, UserDataManager.instance.UserData.Record.PlayedRewardAdsTimes);
    }

    [Fact]
    public void A_message_that_appears_while_a_film_loads_cancels_the_film()
    {
        Play();
        Permanent_Tips.instance.Show("common_notice", "common_ok");
        game.RunUntil(() => heard.Count > 0);
        // The loading film reports only this error, with neither "shown" nor "closed", and the
        // loading circle must go even while the message stays.
        Assert.Equal("The theatre is closed", Assert.Single(heard));
        Assert.False(Permanent_CircleLoading.instance.IsShow());
        Permanent_Tips.instance.Close();
        game.Run(1);
        Assert.True(!IsShown && GameManager.instance.Window.IsInteractEnable());
    }

    [Fact]
    public void Films_do_not_start_by_themselves_or_where_a_developer_has_disabled_them()
    {
        Assert.False(HttpWrapper.instance.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡胜利));
        MemoryHelper.SetAdsState(false);
        Play();
        game.Run(1);
        // With films disabled none of the callbacks is called, not even the one for errors.
        Assert.True(!IsShown && heard.Count == 0);
    }

    void Play() => AdsSDKManager.instance.PlayRewardAds(Life,
        () => heard.Add("shown"), heard.Add, isEarned => heard.Add($"closed {isEarned}"), () => heard.Add("earned"));
}
