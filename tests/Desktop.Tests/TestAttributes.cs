namespace Desktop.Tests;

/// <summary>A test that needs a Linux program. It is skipped, with the reason, if the program isn't installed.</summary>
sealed class LinuxFactAttribute : FactAttribute
{
    public LinuxFactAttribute(string program)
    {
        if (!OperatingSystem.IsLinux()) Skip = "This test needs a virtual screen or sound card, which only works on Linux";
        else if (!Programs.Has(program)) Skip = $"There is no {program}: install it to run this test";
    }
}

/// <summary>A test that opens a window, on a virtual screen if there is no real one.</summary>
sealed class WindowTheoryAttribute : TheoryAttribute
{
    public WindowTheoryAttribute()
    {
        bool hasScreen = !OperatingSystem.IsLinux() || Array.Exists(["DISPLAY", "WAYLAND_DISPLAY"],
            screen => Environment.GetEnvironmentVariable(screen) is { Length: > 0 });
        if (!hasScreen && !Programs.Has("xvfb-run")) Skip = "No screen found: install xvfb to run this test on a virtual one";
    }
}

static class Programs
{
    public static bool Has(string name) =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, name)));
}
