using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Workarounds for the sound libraries of Linux.</summary>
static unsafe partial class LinuxSound
{
    const int Playback = 1, NoSuchEntity = 5;

    /// <summary>Silences ALSA, which fills the console with errors if there is no sound card. The game logs a single warning instead.</summary>
    public static void SilenceErrors()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libasound.so.2", out _)) return;
        SetErrorHandler(&Ignore);
    }

    /// <summary>Whether the sound server is running without any output device. SDL crashes in this case.</summary>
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
