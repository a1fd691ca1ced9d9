namespace Desktop.Tests;

/// <summary>A test that needs a program of Linux. It is left out, with the reason, where that is not installed.</summary>
sealed class LinuxFactAttribute : FactAttribute
{
    public LinuxFactAttribute(string program)
    {
        if (!OperatingSystem.IsLinux()) Skip = "Only Linux can lend this test a screen or a sound card of its own";
        else if (!Programs.Has(program)) Skip = $"There is no {program}: install it to run this test";
    }
}

/// <summary>A test that opens a window, on a virtual screen where there is no other.</summary>
sealed class WindowTheoryAttribute : TheoryAttribute
{
    public WindowTheoryAttribute()
    {
        bool hasScreen = !OperatingSystem.IsLinux() || Array.Exists(["DISPLAY", "WAYLAND_DISPLAY"],
            screen => Environment.GetEnvironmentVariable(screen) is { Length: > 0 });
        if (!hasScreen && !Programs.Has("xvfb-run")) Skip = "There is no screen and no virtual one: install xvfb to run this test";
    }
}

static class Programs
{
    public static bool Has(string name) =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, name)));
}
