/*
 * Checks how SDKManager and its services behave towards the game: isolation of failures, rewarded
 * films, channel settings and the help page. The constructor starts a player and then puts a
 * throwing service and a working TestService into the shared SDKList. The film tests start a film
 * on TestService, play the part of the ad network through Reward and Close, and let game.Run pass
 * the time in which a late reward may still arrive. Callbacks write to heard, whose order is then
 * compared.
 */
using System.Runtime.CompilerServices;

namespace Hedgerow.Tests;

public sealed class ServiceTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];
    readonly TestService service;

    public ServiceTests()
    {
        game.StartPlayer();
        // The throwing service stands ahead of the working one, so a pass from front to back meets
        // the exception before it reaches the service whose Day is checked.
        SDKManager.instance.SDKList.Add(new Node("Broken").Add<BrokenService>());
        SDKManager.instance.SDKList.Add(service = new Node("Service").Add<TestService>());
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_failing_service_affects_neither_the_game_nor_the_others()
    {
        RecordManager.instance.RecordSignIn(7);
        Assert.Equal(7, service.Day);
        Assert.Same(service, SDKManager.instance.GetSDK<TestService>());
        // Both services derive from SDKBase, yet asking for the base type gives null: a service is
        // found under its own type.
        Assert.Null(SDKManager.instance.GetSDK<SDKBase>());
    }

    [Theory]
    [InlineData("the reward comes first", true, 0, "shown", "closed True")]
    [InlineData("the reward comes a little late", true, 0.3, "shown", "closed True")]
    [InlineData("no reward", false, 0, "shown", "closed False")]
    public void A_film_gives_its_reward(string rule, bool earned, double late, params string[] expected)
    {
        service.PlayRewardAds(() => heard.Add("shown"), _ => heard.Add("failed"), reward => heard.Add($"closed {reward}"), null);
        // A reward without delay comes before Close. Otherwise it comes 0.3 seconds after Close,
        // and the film must still end with "closed True", so the result can't be final at the
        // moment of closing.
        if (late == 0) service.Reward(earned);
        service.Close();
        game.Run(late);
        if (late > 0) service.Reward(earned);
        game.Run(0.6);
        Assert.True(expected.SequenceEqual(heard), rule);
    }

    [Fact]
    public void A_late_reward_does_not_count_for_another_film()
    {
        service.PlayRewardAds(null, null, reward => heard.Add($"first {reward}"), null);
        service.Close();
        game.Run(0.6);
        // After 0.6 seconds the first film has already been reported as unrewarded. This reward
        // belongs to no film any more, and if the service kept it, the second film would end with
        // True.
        service.Reward(true);
        service.PlayRewardAds(null, null, reward => heard.Add($"second {reward}"), null);
        service.Close();
        game.Run(0.6);
        Assert.Equal(["first False", "second False"], heard);
    }

    [Fact]
    public void A_film_releases_its_page_from_memory_after_the_reward()
    {
        // No step of the game runs between Watch and the collection. The service must therefore
        // let go of the callback, which captures the page, by the time Close returns.
        WeakReference page = Watch();
        GC.Collect();
        Assert.False(page.IsAlive);

        // In a separate method, so that no local variable keeps the page alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Watch()
        {
            Node page = new("page");
            service.PlayRewardAds(null, null, _ => page.Destroy(), null);
            service.Reward(true);
            service.Close();
            return new WeakReference(page);
        }
    }

    [Fact]
    public void Without_a_film_there_is_no_reward()
    {
        service.HasFilm = false;
        service.PlayRewardAds(null, null, reward => heard.Add($"{reward}"), null);
        service.PlayInterstitialAds(null, heard.Add, () => heard.Add("closed"), null);
        // The two kinds of ad fail differently: the rewarded film calls its closing callback with
        // False, while the interstitial calls its failure callback with a text and leaves "closed"
        // out.
        Assert.Equal(["False", "No ad is loaded"], heard);
    }

    [Fact]
    public void Each_channel_has_settings_of_its_own()
    {
        const string File = """
            {"CurrentChannelType": "Amazon", "ChannelDetails": {
              "Standard": {"GameInfo": {"Android": {"ChannelName": "meadow"}}},
              "Amazon": {"GameInfo": {"Android": {"ChannelName": "river"}}, "ActiveSDKList": ["AdMob"], "Adjust": {"AppToken": "token"}}},
             "SDKConfig": {"Adjust": {"DefineSymbol": "ATTRIBUTION"}}}
            """;
        // The settings must also become the static Instance, because CommonHelper.GetChannel takes
        // no argument and reads them from there.
        ChannelSettings settings = ChannelSettings.Instance = JsonHelper.DeserializeObject<ChannelSettings>(File)!;
        Channel channel = settings.GetCurrentChannel()!;
        // "river" rather than "meadow" shows that CurrentChannelType picks the entry. The token
        // stands in the channel itself, but DefineSymbol comes from the SDKConfig section that
        // lies outside all channels.
        Assert.Equal(("river", "token", ESDKType.AdMob, "ATTRIBUTION"),
            (CommonHelper.GetChannel(), channel.Adjust.AppToken, channel.ActiveSDKList[0], channel.Adjust.SDKConfig.DefineSymbol));

        // Settings without the current channel give an empty name and one logged error, whereas no
        // settings at all give "desktop".
        settings.ChannelDetails = new ChannelDetails();
        Assert.Equal(("", 1), (CommonHelper.GetChannel(), game.Errors.Count));
        game.Errors.Clear();
        ChannelSettings.Instance = null!;
        Assert.Equal("desktop", CommonHelper.GetChannel());
    }

    [Fact]
    public void The_help_page_opens_in_the_players_language()
    {
        SDKManager.instance.CallFAQ();
        Assert.Equal((1, 0), (game.Errors.Count, game.OpenedPages.Count));
        game.Errors.Clear();

        // The placeholder takes the lower-case language code. The quotation mark becomes %22, but
        // "?" and "&" must stay as they are, or the address would lose its query.
        GameConfig.Current.HelpUrl = "https://help.example/{0}?q=\"&calc";
        AIHelpSDK help = new Node("Help").Add<AIHelpSDK>();
        help.UpdateLanguage(ELanguageType.Pt);
        help.CallFAQ();
        Assert.Equal(["https://help.example/pt?q=%22&calc"], game.OpenedPages);
    }

    /// <summary>
    /// Opens the protected ad callbacks of SDKBase to the tests, so that each test decides when a
    /// film is rewarded and closed.
    /// </summary>
    sealed class TestService : SDKBase
    {
        public int Day;
        public bool HasFilm = true;

        public void Reward(bool earned) => OnRewardedVideoGetReward(earned);

        public void Close() => OnRewardedVideoClosed();

        public override void RecordSignIn(int day) => Day = day;

        protected override bool CheckIsPreloadRewardAds() => HasFilm;

        protected override bool CheckIsPreloadInterstitialAds() => HasFilm;

        /// <summary>
        /// Reports the film as shown at once, which is why "shown" comes first in each expected
        /// list.
        /// </summary>
        protected override void PlayRewardAds() => HandleShowRewardAdsSccuess();
    }

    sealed class BrokenService : SDKBase
    {
        public override void RecordSignIn(int day) => throw new InvalidOperationException("no connection");
    }
}
