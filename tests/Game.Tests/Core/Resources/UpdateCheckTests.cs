/*
 * Checks how long the game waits for the server's answer about updates, and what it remembers of
 * it. Each test replaces Send with a function that plays the server: it returns false while no
 * request can be sent, which makes the game try again, and true once the answer will go to hear.
 */
namespace Hedgerow.Tests;

public sealed class UpdateCheckTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    /// <param name="address">Seconds until the server's address is known.</param>
    /// <param name="answer">Seconds from then until the server replies.</param>
    /// <param name="wait">Seconds that the game should wait.</param>
    [Theory]
    [InlineData(true, 0, 0.5, 0.5)]
    [InlineData(true, 1, 1.5, 2.5)]
    [InlineData(true, 1, 3, 3)]
    [InlineData(false, 1, 1, 0)]
    public void The_game_waits_some_seconds_for_the_server_and_remembers_a_required_update(bool isEnabled, double address, double answer, double wait)
    {
        // The expected wait is address plus answer, but at most 3 seconds: 1 + 1.5 gives 2.5,
        // while 1 + 3 would be 4 and is cut to 3. With updates disabled the game doesn't wait at
        // all.
        game.BootResources();
        GameManager.instance.IsEnableAssetBundleUpdate = isEnabled;
        ResourceUpdateManager check = new Node("ResourceUpdateManager").Add<ResourceUpdateManager>();
        double start = game.World.RealTime, done = -1;
        int times = 0;
        check.Send = hear =>
        {
            if (game.World.RealTime - start < address) return false;
            check.Delay((float)answer, () => hear(new Proto_UpdateABResp { is_force_update = true }));
            return true;
        };
        check.RequestABUpdateCheck(() => (done, times) = (game.World.RealTime - start, times + 1));
        // Long enough for the latest answer, at 4 seconds, to arrive after the wait was given up.
        // It must not call back a second time, but the required update is still stored.
        game.Run(6);
        Assert.Equal(wait, done, 0.1);
        Assert.Equal((1, isEnabled), (times, MemoryHelper.GetForceUpdate()));
        Assert.Equal(isEnabled ? CommonHelper.GetAppVersion() : "", MemoryHelper.GetForceUpdateAppVersion() ?? "");
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_required_update_stays_required_until_the_server_withdraws_it(int status, bool stays)
    {
        game.BootResources();
        GameManager.instance.IsEnableAssetBundleUpdate = true;
        MemoryHelper.SetForceUpdate(true);
        ResourceUpdateManager check = new Node("ResourceUpdateManager").Add<ResourceUpdateManager>();
        check.Send = hear =>
        {
            // Answers within the call, so the game needn't run. The reply doesn't require an
            // update: with status 0 this withdraws the stored mark, with status 1 the reply
            // doesn't count and the mark stays.
            hear(new Proto_UpdateABResp { status = status });
            return true;
        };
        check.RequestABUpdateCheck(() => { });
        Assert.Equal(stays, MemoryHelper.GetForceUpdate());
    }
}
