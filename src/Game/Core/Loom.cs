using System.Collections;

namespace Hedgerow;

/// <summary>Hands work to workers and brings it back to the main thread, where all of the game lives.</summary>
public static class Loom
{
    const int MAX_THREADS = 8;

    static readonly SemaphoreSlim Free = new(MAX_THREADS);

    /// <summary>Whether a worker has something to do.</summary>
    internal static bool IsBusy => Free.CurrentCount < MAX_THREADS;

    /// <summary>Runs an action on a worker. While all workers are busy the caller waits for the first to be free.</summary>
    public static void RunWorkThread(Action? action)
    {
        if (action is null) return;
        Free.Wait();
        ThreadPool.QueueUserWorkItem(static action => RunAction(action), action, preferLocal: false);
    }

    /// <summary>Runs work on a worker and then something on the main thread, in a later frame. Work that fails is logged, and nothing follows it.</summary>
    public static void RunWorkThreadThenMainThread(Action? workThreadAction, Action? mainThreadAction)
    {
        World world = World.Current;
        RunWorkThread(() =>
        {
            workThreadAction?.Invoke();
            if (mainThreadAction is not null) world.Post(mainThreadAction);
        });
    }

    /// <summary>A routine that runs work on a worker and ends when that has ended.</summary>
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

    /// <summary>A routine that begins something and ends when that has called back.</summary>
    public static IEnumerator WaitFor(Action<Action> begin)
    {
        bool isDone = false;
        begin(() => isDone = true);
        while (!isDone) yield return null;
    }

    /// <summary>Calls an action on the main thread at the start of the next frame. Any thread may ask. One that fails holds up no other.</summary>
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
            LogUtil.LogError($"Work on another thread failed: {error}");
        }
        finally
        {
            Free.Release();
        }
    }
}
