using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The C library of Linux keeps the holes that freed textures leave. Blocks of their own go back to the system at once.</summary>
static unsafe class FreedMemory
{
    /// <summary>What the library calls the size from which on a block stands by itself.</summary>
    const int BlockSize = -3;

    public static void GoesBack()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out nint library) && NativeLibrary.TryGetExport(library, "mallopt", out nint set))
            ((delegate* unmanaged[Cdecl]<int, int, int>)set)(BlockSize, 256 * 1024);
    }
}
