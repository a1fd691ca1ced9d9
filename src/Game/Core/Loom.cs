using System.Collections;

namespace Hedgerow;

/// <summary>Runs work on worker threads and returns the results to the main thread, where the game runs.</summary>
public static class Loom
{
    const int MAX_THREADS = 8;

    static readonly SemaphoreSlim Free = new(MAX_THREADS);

    /// <summary>Whether any worker is busy.</summary>
    internal static bool IsBusy => Free.CurrentCount < MAX_THREADS;

    /// <summary>Runs an action on a worker. If all workers are busy, blocks the caller until one is free,
    /// so the action must not wait for the network.</summary>
    public static void RunWorkThread(Action? action)
    {
        if (action is null) return;
        Free.Wait();
        ThreadPool.QueueUserWorkItem(static action => RunAction(action), action, preferLocal: false);
    }

    /// <summary>Runs work on a worker, then an action on the main thread in a later frame. If the work fails, logs the error and skips the action.</summary>
    public static void RunWorkThreadThenMainThread(Action? workThreadAction, Action? mainThreadAction)
    {
        World world = World.Current;
        RunWorkThread(() =>
        {
            workThreadAction?.Invoke();
            if (mainThreadAction is not null) world.Post(mainThreadAction);
        });
    }

    /// <summary>A routine that runs work on a worker and ends when it is done.</summary>
    public static IEnumerator RunWorkThreadThenMainThread(Action workThreadAction)
    {
        bool isDone = false;
        RunWorkThread(() =>
        {
            try
            {
                workThreadAction();
            }
            finally
            {
                Volatile.Write(ref isDone, true);
            }
        });
        while (!Volatile.Read(ref isDone)) yield return null;
    }

    /// <summary>A routine that starts an asynchronous operation and ends when its callback is called.</summary>
    public static IEnumerator WaitFor(Action<Action> begin)
    {
        bool isDone = false;
        begin(() => isDone = true);
        while (!isDone) yield return null;
    }

    /// <summary>Calls an action on the main thread at the start of the next frame. Thread-safe. An action that throws does not affect others.</summary>
    public static void QueueOnMainThread(Action? action)
    {
        if (action is not null) World.Current.Post(action);
    }

    static void RunAction(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            LogUtil.LogError($"A background task failed: {error}");
        }
        finally
        {
            Free.Release();
        }
    }
}
