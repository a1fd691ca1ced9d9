/*
 * Checks how Loom passes work between threads: callbacks queued for the main thread run when the
 * game runs a frame, and background jobs share eight threads. The tests run frames by hand, so
 * they can tell in which one a callback arrived.
 */
namespace Hedgerow.Tests;

public sealed class LoomTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Callbacks_run_in_a_later_frame_and_a_failing_one_delays_no_other()
    {
        var order = new List<int>();
        Loom.QueueOnMainThread(() => throw new InvalidOperationException("broken page"));
        // A missing callback is accepted and, like the failing one before it, must not stop those
        // queued later.
        Loom.QueueOnMainThread(null);
        Loom.QueueOnMainThread(() =>
        {
            order.Add(1);
            // Queued while a frame's callbacks run, so it has to wait for the next frame. This
            // keeps a callback that queues itself again from blocking a frame forever.
            Loom.QueueOnMainThread(() => order.Add(2));
        });
        game.Run();
        Assert.Equal([1], order);
        game.Run();
        Assert.Equal([1, 2], order);
    }

    [Fact]
    public void Failing_work_is_logged_and_frees_its_thread_without_a_callback()
    {
        bool followed = false;
        // Twenty jobs are more than the eight threads. If a failed job kept its thread, the loop
        // would get stuck at the ninth.
        for (int i = 0; i < 20; i++) Loom.RunWorkThreadThenMainThread(() => throw new InvalidOperationException("no data"), () => followed = true);
        game.RunUntil(() => game.Errors.Count == 20);
        game.Run();
        Assert.StartsWith("A background task failed: ", game.Errors[0]);
        Assert.False(followed);
    }

    [Fact]
    public async Task A_ninth_job_waits_for_a_free_thread()
    {
        using var gate = new ManualResetEventSlim();
        for (int i = 0; i < 8; i++) Loom.RunWorkThread(gate.Wait);
        // RunWorkThread blocks its caller while no thread is free, so the ninth call runs in a
        // task of its own and the test can go on to open the gate.
        Task ninth = Task.Run(() => Loom.RunWorkThread(() => { }));
        await Task.Delay(50);
        Assert.False(ninth.IsCompleted);
        gate.Set();
        // The time limit turns a thread that is never freed into a failure instead of a test that
        // hangs.
        await ninth.WaitAsync(TestClient.MaxWaiting);
    }
}
