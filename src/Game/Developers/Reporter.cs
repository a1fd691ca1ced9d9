namespace Hedgerow;

/// <summary>Shows the latest messages of the log whenever it becomes visible, the newest first.</summary>
public sealed class Reporter : Component
{
    const int MaxShown = 40;

    /// <summary>The size of the part of the log that is read, in bytes.</summary>
    const int MaxRead = 20_000;

    protected override void Enabled()
    {
        Node.DestroyChildren();
        foreach (logdata message in Read().AsEnumerable().Reverse().Take(MaxShown)) message.Show(Node);
    }

    /// <summary>Reads the end of the log. Lines that don't start with a time belong to the message before them.</summary>
    static List<logdata> Read()
    {
        var messages = new List<logdata>();
        string path = Path.Combine(Device.HomeFolder, "log.txt");
        if (!File.Exists(path)) return messages;
        using var file = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        file.BaseStream.Position = Math.Max(file.BaseStream.Length - MaxRead, 0);
        while (file.ReadLine() is { } line)
        {
            if (line.Length > 2 && char.IsAsciiDigit(line[0]) && line[2] == ':') messages.Add(logdata.Init(line));
            else if (messages.Count > 0) messages[^1] = messages[^1] with { stack = $"{messages[^1].stack}{line}\n" };
        }
        return messages;
    }
}

#pragma warning disable CS8981 // Named like the messages of the tools that read them.
/// <summary>A message of the log.</summary>
/// <param name="output">Its first line.</param>
/// <param name="stack">The lines after that, such as a stack trace.</param>
public sealed record logdata(string output = "", string stack = "")
{
    public static logdata Init(string output, string stack = "") => new(output, stack);

    /// <summary>Adds the message to a list, as two labels.</summary>
    public void Show(Node list)
    {
        foreach ((string label, string text) in ((string, string)[])[("LogOutput", output), ("LogStack", stack)])
            if (text.Length > 0) ResourceManager.instance.LoadGameObject(label, list)!.Get<Label>()!.Text = text.TrimEnd();
    }
}
#pragma warning restore CS8981
