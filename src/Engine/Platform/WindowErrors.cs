using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>Where no window can be opened the window library says so in its log and then crashes. This hears it in time and ends the program in order.</summary>
static unsafe class WindowErrors
{
    public static void Watch()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&Hear);
    }

    public static void EndWatch()
    {
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* format, sbyte* values)
    {
        if (!MemoryMarshal.CreateReadOnlySpanFromNullTerminated((byte*)format).StartsWith("GLFW: Failed to initialize"u8)) return;
        Log.Error("No window can be opened. The game needs a screen (on Linux, DISPLAY names it) and a graphics driver with OpenGL 3.3.");
        Environment.Exit(1);
    }
}
