namespace Engine;

/// <summary>An asynchronous load: a worker reads and decodes it, the game's thread finishes it.</summary>
public sealed class Loading<T> where T : class
{
    readonly Task work;
    readonly Func<T?> finish;
    readonly string what;

    /// <summary>Starts the work now. The end comes with one of the next steps, never within this call.</summary>
    public Loading(string what, Action prepare, Func<T?> finish)
    {
        this.what = what;
        this.finish = finish;
        World world = World.Current;
        world.LoadBegins();
        work = Task.Run(prepare);
        work.ContinueWith(_ => world.LoadEnds(Complete), TaskScheduler.Default);
    }

    public bool IsDone { get; private set; }

    /// <summary>What came of it; none when it failed, which the log tells.</summary>
    public T? Result { get; private set; }

    /// <summary>Called once with the result.</summary>
    public event Action<T?>? Done;

    /// <summary>Finishes it now, waiting for the worker if need be.</summary>
    public void Complete()
    {
        if (IsDone) return;
        IsDone = true;
        try
        {
            work.GetAwaiter().GetResult();
            Result = finish();
        }
        catch (Exception error)
        {
            Log.Error($"{what} could not be loaded", error);
        }
        Done?.Invoke(Result);
    }
}
