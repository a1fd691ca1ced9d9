using System.Diagnostics;

namespace PictureTool;

/// <summary>Restarts the program on a virtual screen if the machine has none.</summary>
static class VirtualScreen
{
    /// <summary>Returns the exit code of the run on the virtual screen, or null if there is a real one.</summary>
    public static int? RunsUnder(string[] args)
    {
        if (!OperatingSystem.IsLinux() || Has("DISPLAY") || Has("WAYLAND_DISPLAY")) return null;
        var start = new ProcessStartInfo("xvfb-run", ["-a", "-s", "-screen 0 2560x2560x24", Environment.ProcessPath!]);
        // If started as "dotnet PictureTool.dll", the process is dotnet and needs the path of the assembly.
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
            Console.Error.WriteLine("No screen found: install xvfb for a virtual one");
            return 1;
        }
    }

    static bool Has(string variable) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
}
