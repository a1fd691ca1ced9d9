using System.Diagnostics;

namespace ContentBuilder;

/// <summary>Runs other programs for the build.</summary>
public static class CommandLine
{
    /// <summary>Runs a program in a folder and prints its output. Returns its exit code.</summary>
    public static int ProcessCommand(string command, string arguments, string folder)
    {
        var start = new ProcessStartInfo(command, arguments) { WorkingDirectory = folder, RedirectStandardOutput = true, RedirectStandardError = true };
        // An editor may start the build without these values. Messages could then have any encoding, and installed programs might not be found.
        start.Environment["LANG"] = "en_US.UTF-8";
        start.Environment["PATH"] = string.Join(Path.PathSeparator, Environment.GetEnvironmentVariable("PATH"), "/usr/local/bin", "/opt/homebrew/bin");
        using Process run = Process.Start(start)!;
        run.OutputDataReceived += static (_, line) => Print(Console.Out, line.Data);
        run.ErrorDataReceived += static (_, line) => Print(Console.Error, line.Data);
        run.BeginOutputReadLine();
        run.BeginErrorReadLine();
        run.WaitForExit();
        return run.ExitCode;
    }

    static void Print(TextWriter log, string? line)
    {
        if (line is not null) log.WriteLine(line);
    }
}
