namespace Hedgerow.Tests;

public sealed class LoomTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void What_follows_runs_in_a_later_frame_and_one_failure_holds_up_no_other()
    {
        var order = new List<int>();
        Loom.QueueOnMainThread(() => throw new InvalidOperationException("broken page"));
        Loom.QueueOnMainThread(null);
        Loom.QueueOnMainThread(() =>
        {
            order.Add(1);
            Loom.QueueOnMainThread(() => order.Add(2));
        });
        game.Run();
        Assert.Equal([1], order);
        game.Run();
        Assert.Equal([1, 2], order);
    }

    [Fact]
    public void Work_that_fails_is_logged_frees_its_place_and_nothing_follows()
    {
        bool followed = false;
        for (int i = 0; i < 20; i++) Loom.RunWorkThreadThenMainThread(() => throw new InvalidOperationException("no data"), () => followed = true);
        game.RunUntil(() => game.Errors.Count == 20);
        game.Run();
        Assert.StartsWith("Work on another thread failed: ", game.Errors[0]);
        Assert.False(followed);
    }

    [Fact]
    public async Task A_ninth_piece_of_work_waits_for_a_free_worker()
    {
        using var gate = new ManualResetEventSlim();
        for (int i = 0; i < 8; i++) Loom.RunWorkThread(gate.Wait);
        Task ninth = Task.Run(() => Loom.RunWorkThread(() => { }));
        await Task.Delay(50);
        Assert.False(ninth.IsCompleted);
        gate.Set();
        await ninth.WaitAsync(TimeSpan.FromSeconds(10));
    }
}
