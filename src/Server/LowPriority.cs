using System.Runtime.InteropServices;

namespace Hedgerow.Server;

/// <summary>Runs long work with a low priority on Linux, so that players hardly wait for it, even on a machine with one processor.</summary>
static class LowPriority
{
    /// <summary>Linux gives a thread with this value a third of the processor time of others.</summary>
    const int Niceness = 5;

    /// <summary>Runs work on a thread of its own. A second thread with normal priority waits for it and reports the end:
    /// .NET may start threads for what follows, and they inherit the priority of the thread that reports.</summary>
    public static Task Run(Action work) => Start(() => Start(() =>
    {
        if (OperatingSystem.IsLinux()) SetPriority(0, 0, Niceness);
        work();
    }).GetAwaiter().GetResult());

    static Task Start(Action work) => Task.Factory.StartNew(work, CancellationToken.None,
        TaskCreationOptions.LongRunning | TaskCreationOptions.RunContinuationsAsynchronously, TaskScheduler.Default);

    /// <summary>Changes the priority of the current thread if the first two values are 0. .NET itself ignores priorities on Linux.</summary>
    [DllImport("libc", EntryPoint = "setpriority")]
    static extern int SetPriority(int kind, int id, int niceness);
}
