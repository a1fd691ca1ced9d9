/*
 * Refreshes a label with memory figures through Update, and writes a description of the machine to
 * the log through the static ConsoleDeviceInfo, which the developer panel calls without an
 * instance. The two share nothing but the conversion from bytes.
 */
using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Hedgerow;

/// <summary>Shows the game's memory usage, updated once a second.</summary>
public sealed class DeviceInfo : Component
{
    /// <summary>
    /// 1,048,576 bytes; the integer divisions by it drop any remainder.
    /// </summary>
    const int Megabyte = 1 << 20;
    const string ModelOnLinux = "/sys/devices/virtual/dmi/id/product_name", ModelOnWindows = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\BIOS";

    /// <summary>
    /// Starts at a full second, so the first Update fills the label at once.
    /// </summary>
    float since = 1;

    /// <summary>
    /// A missing or non-text registry value gives "unknown", as does a missing Linux file.
    /// </summary>
    static string Model =>
        (OperatingSystem.IsWindows() ? Registry.GetValue(ModelOnWindows, "SystemProductName", null) as string
            : File.Exists(ModelOnLinux) ? File.ReadAllText(ModelOnLinux).Trim() : null) ?? "unknown";

    protected override void Update()
    {
        // Any surplus over 1 is dropped: with steps of 0.3, the text changes every 1.2.
        if ((since += World.StepTime) < 1) return;
        since = 0;
        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        Node.Get<Label>()!.Text = $"""
            process memory: {Environment.WorkingSet / Megabyte} MB
            managed objects: {GC.GetTotalMemory(forceFullCollection: false) / Megabyte} MB of {memory.TotalCommittedBytes / Megabyte}
            limit: {memory.TotalAvailableMemoryBytes / Megabyte} MB
            """;
    }

    /// <summary>Logs the system that the game runs on, without the machine's id.</summary>
    public static void ConsoleDeviceInfo() => LogUtil.Log($"""
        Device:
        model: {Model}, a desktop named {Environment.MachineName}
        system: {RuntimeInformation.OSDescription}, {RuntimeInformation.OSArchitecture}
        runtime: {RuntimeInformation.FrameworkDescription}
        processors: {Environment.ProcessorCount}
        memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte} MB
        graphics: {World.Current.Backend.GraphicsInfo}
        screen: {World.Current.Renderer.Viewport.Width:0} x {World.Current.Renderer.Viewport.Height:0}
        """);
}
