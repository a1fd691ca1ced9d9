namespace Hedgerow;

/// <summary>Sets the text of its node to a random choice when the node first appears.</summary>
public sealed class RandomWord : Component
{
    /// <summary>The texts to choose from, separated by "|".</summary>
    public string Words { get; set; } = "";

    protected override void Started()
    {
        string[] words = Words.Split('|', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length > 0 && Node.Get<Label>() is { } label) label.Text = words[Util.Random.Next(words.Length)];
    }
}
