using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Makes the C library of Linux return the memory of freed textures to the system. By default, it keeps the gaps they leave in the heap.</summary>
static unsafe class HeapTrimming
{
    /// <summary>The options M_MMAP_THRESHOLD, the size from which blocks are allocated outside the heap, and M_TRIM_THRESHOLD, the free memory kept.</summary>
    const int BlockSize = -3, KeptAtEnd = -1;

    public static void Enable()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out nint library)
            || !NativeLibrary.TryGetExport(library, "mallopt", out nint address)) return;
        var set = (delegate* unmanaged[Cdecl]<int, int, int>)address;
        set(BlockSize, 256 << 10);
        // Keep some free memory, because a driver without a graphics card allocates and frees some for every frame.
        set(KeptAtEnd, 4 << 20);
    }
}
