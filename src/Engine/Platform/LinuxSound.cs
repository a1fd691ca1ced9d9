using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What the sound libraries of Linux need to be told or asked.</summary>
static unsafe partial class LinuxSound
{
    const int Playback = 1, NoSuchEntity = 5;

    /// <summary>Without a sound card one of them fills the console with errors. One line of our own says enough.</summary>
    public static void SilenceErrors()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out _)) return;
        SetErrorHandler(&Ignore);
    }

    /// <summary>Whether the desktop's sound server runs with nothing that it could play on. SDL crashes then.</summary>
    public static bool IsServerWithoutOutput()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libpulse-simple.so.0", out _)) return false;
        var format = new SampleFormat { Format = 3, Rate = 44100, Channels = 2 };
        nint stream = OpenStream(null, "Hedgerow", Playback, null, "Hedgerow", in format, 0, 0, out int error);
        if (stream != 0) CloseStream(stream);
        return stream == 0 && error == NoSuchEntity;
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);

    [LibraryImport("libpulse-simple.so.0", EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenStream(string? server, string program, int direction,
        string? device, string name, in SampleFormat format, nint map, nint buffers, out int error);

    [LibraryImport("libpulse-simple.so.0", EntryPoint = "pa_simple_free")]
    private static partial void CloseStream(nint stream);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* format)
    {
    }

    struct SampleFormat
    {
        public int Format;
        public uint Rate;
        public byte Channels;
    }
}
