namespace Hedgerow;

/// <summary>Replaces analytics services: writes each event as a line of JSON to "events.txt" in the game's folder.
/// No data leaves the machine.</summary>
static class EventFile
{
    static LogFile? file;
    static string folder = "";

    public static void Write(string name, params ReadOnlySpan<(string Name, object Value)> values)
    {
        var line = new OrderedDictionary<string, object> { ["time"] = Device.UnixTime, ["event"] = name };
        foreach ((string member, object value) in values) line[member] = value;
        if (folder != Device.HomeFolder)
        {
            file?.Dispose();
            file = new LogFile(folder = Device.HomeFolder, "events");
        }
        file!.Write(JsonHelper.SerializeObject(line));
    }
}
