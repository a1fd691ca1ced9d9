using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The system libraries that a window needs on Linux. Every desktop includes them. Machines without a desktop may lack some.</summary>
static class LinuxLibraries
{
    static readonly (string File, string Package)[] Needed =
        [("libX11.so.6", "libx11-6"), ("libXext.so.6", "libxext6"), ("libXrandr.so.2", "libxrandr2"), ("libGL.so.1", "libgl1")];

    /// <summary>Whether a message box can be shown: SDL crashes if this library is missing.</summary>
    public static bool CanShowMessageBox => !OperatingSystem.IsLinux() || Has("libXrandr.so.2");

    /// <summary>Lists the missing libraries and how to install them. Empty if there are none.</summary>
    public static string Advice
    {
        get
        {
            (string File, string Package)[] missing = OperatingSystem.IsLinux() ? [.. Needed.Where(static library => !Has(library.File))] : [];
            return missing.Length == 0 ? "" : $" Missing libraries: {string.Join(", ", missing.Select(static library => library.File))}. "
                + $"On Debian and Ubuntu, install them with: sudo apt install {string.Join(' ', missing.Select(static library => library.Package))}";
        }
    }

    static bool Has(string library) => NativeLibrary.TryLoad(library, out _);
}
