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

    /// <summary>Lowers the priority of a thread of the .NET runtime, which is found by its name.</summary>
    public static void Lower(string name)
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            foreach (string thread in Directory.GetDirectories("/proc/self/task"))
                if (File.ReadAllText($"{thread}/comm").TrimEnd() == name) SetPriority(0, int.Parse(Path.GetFileName(thread)), Niceness);
        }
        catch (IOException)
        {
            // A thread has ended meanwhile.
        }
    }

    static Task Start(Action work) => Task.Factory.StartNew(work, CancellationToken.None,
        TaskCreationOptions.LongRunning | TaskCreationOptions.RunContinuationsAsynchronously, TaskScheduler.Default);

    /// <summary>Changes the priority of a thread, or of the current one if the id is 0. The kind must be 0. .NET itself ignores priorities on Linux.</summary>
    [DllImport("libc", EntryPoint = "setpriority")]
    static extern int SetPriority(int kind, int id, int niceness);
}
