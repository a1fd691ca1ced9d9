using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What a window needs of a Linux machine. Each desktop brings it; a machine that never had one says here what it lacks.</summary>
static class LinuxLibraries
{
    static readonly (string File, string Package)[] Needed =
        [("libX11.so.6", "libx11-6"), ("libXext.so.6", "libxext6"), ("libXrandr.so.2", "libxrandr2"), ("libGL.so.1", "libgl1")];

    /// <summary>Whether a notice can be shown: without this library SDL crashes over it.</summary>
    public static bool CanTell => !OperatingSystem.IsLinux() || Has("libXrandr.so.2");

    /// <summary>Which libraries are missing and how to get them; empty where all are there.</summary>
    public static string Advice
    {
        get
        {
            (string File, string Package)[] missing = OperatingSystem.IsLinux() ? [.. Needed.Where(static library => !Has(library.File))] : [];
            return missing.Length == 0 ? "" : $" This machine lacks {string.Join(", ", missing.Select(static library => library.File))}. "
                + $"On Debian and Ubuntu, this brings them: sudo apt install {string.Join(' ', missing.Select(static library => library.Package))}";
        }
    }

    static bool Has(string library) => NativeLibrary.TryLoad(library, out _);
}
