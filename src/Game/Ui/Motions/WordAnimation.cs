namespace Hedgerow;

/// <summary>Shows texts one after another in an endless loop, for example the dots of a loading message.</summary>
public sealed class WordAnimation : Component
{
    int _index;
    float _timer;

    /// <summary>Texts per second.</summary>
    public int Speed { get; set; } = 2;

    public string[] WordsArray { get; set; } = [];

    /// <summary>The texts, separated by "|", as written in templates.</summary>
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
