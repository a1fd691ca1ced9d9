namespace Hedgerow;

/// <summary>Gives the text of its node one of some words when it first appears.</summary>
public sealed class RandomWord : Component
{
    /// <summary>The words, each after a "|".</summary>
    public string Words { get; set; } = "";

    protected override void Started()
    {
        string[] words = Words.Split('|', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length > 0 && Node.Get<Label>() is { } label) label.Text = words[Util.Random.Next(words.Length)];
    }
}
