using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Makes the C library of Linux return the memory of freed textures to the system. By default, it keeps the gaps they leave in the heap.</summary>
static unsafe class HeapTrimming
{
    /// <summary>The options M_MMAP_THRESHOLD, the size from which blocks are allocated outside the heap, and M_TRIM_THRESHOLD, the free memory kept.</summary>
    const int BlockSize = -3, KeptAtEnd = -1;

    /// <summary>The free memory kept, in bytes, because a driver without a graphics card allocates and frees some for every frame.</summary>
    const int Kept = 4 << 20;

    static delegate* unmanaged[Cdecl]<nuint, int> trim;

    public static void Enable()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out nint library)
            || !NativeLibrary.TryGetExport(library, "mallopt", out nint address)) return;
        var set = (delegate* unmanaged[Cdecl]<int, int, int>)address;
        set(BlockSize, 256 << 10);
        set(KeptAtEnd, Kept);
        if (NativeLibrary.TryGetExport(library, "malloc_trim", out address)) trim = (delegate* unmanaged[Cdecl]<nuint, int>)address;
    }

    /// <summary>Returns the gaps between small blocks too, which takes some milliseconds.</summary>
    public static void Trim()
    {
        if (trim is not null) trim(Kept);
    }
}
