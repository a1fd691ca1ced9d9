using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Hedgerow.Server;

/// <summary>Runs work in short turns, on at most half of the processors if there are several. After each turn, instances that have used
/// less processor time come first. Each address has three: one for its new connections, one for what its clients send,
/// and one for the messages that they cause at other addresses.</summary>
sealed class Turns : IThreadPoolWorkItem
{
    /// <summary>The time after which a turn ends, unless it is in the middle of a piece.</summary>
    static readonly TimeSpan MaxTime = TimeSpan.FromMilliseconds(1);

    /// <summary>The longest time for which busy clients let others go first. With much more, a class that has just been busy
    /// would wait for seconds when an attack begins, until the attackers have used as much.</summary>
    static readonly TimeSpan MaxDelay = TimeSpan.FromMilliseconds(100);

    /// <summary>The busy instances that wait for a turn, and the number of their turns, including those that are running.</summary>
    static readonly PriorityQueue<Turns, long> next = new();
    static int count;

    /// <summary>The instance whose turn is running on this thread, and the start of that turn.</summary>
    [ThreadStatic] static Turns? running;
    [ThreadStatic] static long startedAt;

    /// <summary>The work that waits for the next turn, and its amount, including the work that is running.</summary>
    readonly ConcurrentQueue<Action> work = [];
    int amount;

    /// <summary>The seconds of processor time that were used. There is no limit, but others go first until they have recovered.
    /// Clients that use less than a quarter of the processors hardly wait.</summary>
    readonly Allowance time = new(atOnce: 0, perSecond: 0.25 * Environment.ProcessorCount);

    /// <summary>The maximum number of turns at once.</summary>
    public static int Max => Math.Max(Environment.ProcessorCount / 2, 1) * Clock.RateLimitFactor;

    /// <summary>The maximum number of turns of busy clients at once.</summary>
    public static int MaxInTotal => (Environment.ProcessorCount + Spare) * Clock.RateLimitFactor;

    /// <summary>Additional turns for tests that block some.</summary>
    internal static int Spare { get; set; }

    public bool IsInUse => amount > 0 || time.IsInUse;

    /// <summary>Whether a turn is running on this thread.</summary>
    public static bool IsRunning => running is not null;

    /// <summary>Whether a turn is running on this thread and isn't over yet.</summary>
    public static bool CanContinue => IsRunning && !IsOver;

    /// <summary>Whether the turn on this thread has taken long enough.</summary>
    static bool IsOver => Stopwatch.GetElapsedTime(startedAt) > MaxTime;

    /// <summary>Waits for the next turn. The caller continues immediately if the current one isn't over yet.</summary>
    public Turn Next() => new(this);

    /// <summary>Counts processor time, so that others go first.</summary>
    public void Use(TimeSpan used) => time.Use(used.TotalSeconds);

    /// <summary>Runs the next turn of a busy instance, which may be another one.</summary>
    void IThreadPoolWorkItem.Execute()
    {
        Turns first;
        lock (next) first = next.Dequeue();
        first.Run();
        if (Interlocked.Decrement(ref count) >= MaxInTotal) ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    void Add()
    {
        // Turns of busy instances can take long, because the system interrupts them. Others don't wait for that.
        if (!time.IsInUse)
        {
            ThreadPool.UnsafeQueueUserWorkItem(static idle => idle.Run(), this, preferLocal: false);
            return;
        }
        long now = Stopwatch.GetTimestamp();
        lock (next) next.Enqueue(this, Math.Clamp(time.RecoveredAt, now, now + (long)(MaxDelay.TotalSeconds * Stopwatch.Frequency)));
        if (Interlocked.Increment(ref count) <= MaxInTotal) ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    void Run()
    {
        (running, startedAt) = (this, Stopwatch.GetTimestamp());
        TimeSpan before = ProcessorTime.Used;
        bool isDone;
        do
        {
            work.TryDequeue(out Action? piece);
            piece!();
            // The rest already has turns of its own.
            isDone = Interlocked.Decrement(ref amount) < Max;
        }
        while (!isDone && !IsOver);
        running = null;
        bool isBusy = time.IsInUse;
        Use(ProcessorTime.Used - before);
        // By itself, the system only interrupts a thread every few milliseconds, and each job of the store would wait for that several times.
        if (isBusy) Thread.Yield();
        if (!isDone) Add();
    }

    /// <summary>The awaitable for <see cref="Next"/>.</summary>
    public readonly struct Turn(Turns turns) : ICriticalNotifyCompletion
    {
        public bool IsCompleted => running == turns && !IsOver;

        public Turn GetAwaiter() => this;

        public void GetResult() { }

        public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

        public void UnsafeOnCompleted(Action continuation)
        {
            turns.work.Enqueue(continuation);
            if (Interlocked.Increment(ref turns.amount) <= Max) turns.Add();
        }
    }
}
