using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;

namespace Desktop.Tests;

/// <summary>A virtual sound card for recording: the sound server of Linux desktops, without any hardware.</summary>
sealed class AudioServer : IDisposable
{
    const int Rate = 44100, Channels = 2;

    readonly string folder = Directory.CreateTempSubdirectory("hedgerow-sound").FullName;
    readonly Process server;

    public AudioServer(bool withOutput = true)
    {
        server = Start("pulseaudio", "-n", "--daemonize=no", "--use-pid-file=no", "--exit-idle-time=-1", "--disable-shm=yes", "--log-level=error",
            $"--load=module-native-protocol-unix auth-anonymous=1 socket={Socket}");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Socket), TimeSpan.FromMinutes(1)), "The sound server does not start");
        // The PulseAudio library reads the native environment variables, which .NET doesn't update.
        SetVariable("PULSE_SERVER", Address, 1);
        // Otherwise, the tests would be heard on this machine's speakers.
        Choose("SDL_AUDIO_DRIVER", "pulseaudio");
        if (withOutput) AddOutput();
    }

    string Socket => Path.Combine(folder, "socket");
    string Address => $"unix:{Socket}";

    /// <summary>Overrides an audio setting of SDL, even if this machine's owner has configured another value.</summary>
    public static void Choose(string habit, string value) => SDL3.SDL_SetHintWithPriority(habit, value, SDL_HintPriority.SDL_HINT_OVERRIDE);

    /// <summary>Connects the virtual sound card.</summary>
    public void AddOutput()
    {
        using Process order = Start("pactl", $"--server={Address}", "load-module", "module-null-sink",
            "sink_name=record", $"rate={Rate}", $"channels={Channels}", "format=s16le");
        order.WaitForExit();
        Assert.Equal(0, order.ExitCode);
    }

    /// <summary>Records until the sound is louder than a threshold.</summary>
    public async Task Hear(int louderThan)
    {
        using Process recorder = Start("parec", $"--server={Address}", "--device=record.monitor",
            "--latency-msec=20", "--format=s16le", $"--rate={Rate}", $"--channels={Channels}");
        var heard = new byte[Rate / 10 * Channels * sizeof(short)];
        do await recorder.StandardOutput.BaseStream.ReadExactlyAsync(heard);
        while (MemoryMarshal.Cast<byte, short>(heard).IndexOfAnyInRange((short)louderThan, short.MaxValue) < 0);
        recorder.Kill();
    }

    /// <summary>Crashes during playback. The server is suspended before it is killed, because SDL can miss a crash that happens during a transfer.</summary>
    public void Crash()
    {
        using (Process halt = Start("sh", "-c", $"kill -STOP {server.Id}")) halt.WaitForExit();
        Thread.Sleep(1000);
        End();
    }

    public void Dispose()
    {
        // On a busy machine, SDL may still be closing the device, which would never finish without a server.
        SpinWait.SpinUntil(static () => SDL3.SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0, TimeSpan.FromMinutes(1));
        End();
    }

    void End()
    {
        server.Kill();
        server.WaitForExit();
        Directory.Delete(folder, recursive: true);
    }

    [DllImport("libc", EntryPoint = "setenv")]
    static extern int SetVariable(string name, string value, int replaces);

    Process Start(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true };
        foreach (string home in (string[])["HOME", "XDG_RUNTIME_DIR", "XDG_CONFIG_HOME"]) start.Environment[home] = folder;
        return Process.Start(start)!;
    }
}
