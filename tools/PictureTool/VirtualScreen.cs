using System.Diagnostics;

namespace PictureTool;

/// <summary>Where a machine has no screen, runs this program once more on a virtual one.</summary>
static class VirtualScreen
{
    /// <summary>The exit code of the run on the virtual screen; none where there is a real one.</summary>
    public static int? RunsUnder(string[] args)
    {
        if (!OperatingSystem.IsLinux() || Has("DISPLAY") || Has("WAYLAND_DISPLAY")) return null;
        var start = new ProcessStartInfo("xvfb-run", ["-a", "-s", "-screen 0 2560x2560x24", Environment.ProcessPath!]);
        // Started as "dotnet PictureTool.dll", the program is dotnet and needs to hear which.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(VirtualScreen).Assembly.Location);
        foreach (string arg in args) start.ArgumentList.Add(arg);
        try
        {
            using Process run = Process.Start(start)!;
            run.WaitForExit();
            return run.ExitCode;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            Console.Error.WriteLine("There is no screen and no virtual one: install xvfb");
            return 1;
        }
    }

    static bool Has(string variable) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
}
