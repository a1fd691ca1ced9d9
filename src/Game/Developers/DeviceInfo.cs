using System.Runtime.InteropServices;

namespace Hedgerow;

/// <summary>Shows what the game takes of the machine's memory, once a second.</summary>
public sealed class DeviceInfo : Component
{
    const int Megabyte = 1 << 20;

    float since = 1;

    protected override void Update()
    {
        if ((since += World.StepTime) < 1) return;
        since = 0;
        GCMemoryInfo memory = GC.GetGCMemoryInfo();
        Node.Get<Label>()!.Text = $"""
            memory of the game: {Environment.WorkingSet / Megabyte} MB
            of that its objects: {GC.GetTotalMemory(forceFullCollection: false) / Megabyte} MB of {memory.TotalCommittedBytes / Megabyte}
            the most that it may take: {memory.TotalAvailableMemoryBytes / Megabyte} MB
            """;
    }

    /// <summary>Writes into the log what the game runs on. The machine's id is no part of that.</summary>
    public static void ConsoleDeviceInfo() => LogUtil.Log($"""
        What the game runs on:
        system: {RuntimeInformation.OSDescription}, {RuntimeInformation.OSArchitecture}
        runtime: {RuntimeInformation.FrameworkDescription}
        processors: {Environment.ProcessorCount}
        memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte} MB
        screen: {World.Current.Renderer.Viewport.Width:0} x {World.Current.Renderer.Viewport.Height:0}
        """);
}
