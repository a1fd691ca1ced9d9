using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The C library of Linux keeps the holes that freed textures leave in the heap. Blocks of their own go back to the system at once.</summary>
static unsafe class FreedMemory
{
    /// <summary>What the library calls the size from which on a block stands by itself, and the free memory that it keeps at its end.</summary>
    const int BlockSize = -3, KeptAtEnd = -1;

    public static void GoesBack()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out nint library)
            || !NativeLibrary.TryGetExport(library, "mallopt", out nint address)) return;
        var set = (delegate* unmanaged[Cdecl]<int, int, int>)address;
        set(BlockSize, 256 << 10);
        // A driver that draws without a graphics card takes some of it for every picture, and gives it back.
        set(KeptAtEnd, 4 << 20);
    }
}
