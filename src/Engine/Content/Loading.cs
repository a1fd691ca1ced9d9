namespace Engine;

/// <summary>An asynchronous load: a worker thread reads and decodes the data, and the game thread completes it.</summary>
public sealed class Loading<T> where T : class
{
    readonly Task work;
    readonly Func<T?> finish;
    readonly string what;

    /// <summary>Starts the work now. It completes in one of the world's next steps, never within this call.</summary>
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

    /// <summary>The loaded object, or null if loading failed. Failures are logged.</summary>
    public T? Result { get; private set; }

    /// <summary>Called once with the result.</summary>
    public event Action<T?>? Done;

    /// <summary>Completes the load now, waiting for the worker thread if necessary.</summary>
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
