namespace Hedgerow;

/// <summary>Shows words one after the other, again and again, like the dots of something that loads.</summary>
public sealed class WordAnimation : Component
{
    int _index;
    float _timer;

    /// <summary>Words in a second.</summary>
    public int Speed { get; set; } = 2;

    public string[] WordsArray { get; set; } = [];

    /// <summary>The words, with a "|" between them, as a template gives them.</summary>
    public string AllWords { set => WordsArray = value.Split('|'); }

    protected override void Update()
    {
        _timer += Node.World.Delta;
        if (_timer < 1f / Speed || WordsArray.Length == 0) return;
        _timer = 0;
        if (_index >= WordsArray.Length) _index = 0;
        Node.Get<Label>()?.SetSimpleStr(WordsArray[_index++]);
    }
}
