using System.Text;

namespace Hedgerow;

/// <summary>Knows the words that nobody shall read here, one a line in the text DirtyWords. Symbols between their letters hide none of them.</summary>
public sealed class DirtyWordsManager : SingletonBehaviour<DirtyWordsManager>
{
    const string DEFAULT_REPLACEMENT = "*", DIRTY_WORDS_DATA_PATH = "DirtyWords";

    readonly TrieNode _rootNode = new();
    bool _isInit;

    /// <summary>Whether a text contains such a word.</summary>
    public bool IsForbidden(string text) => Scan(text, null);

    /// <summary>The text with a star in place of each such word.</summary>
    public string Filter(string text)
    {
        var kept = new StringBuilder();
        return Scan(text, kept) ? kept.ToString() : text;
    }

    /// <summary>Adds a word. One that ends with a symbol is never found.</summary>
    public void AddWord(string lineTxt)
    {
        TrieNode node = _rootNode;
        foreach (char letter in lineTxt)
            if (!IsSymbol(letter)) node = node.Add(letter);
        if (lineTxt.Length > 0 && !IsSymbol(lineTxt[^1])) node.KeywordEnd = true;
    }

    /// <summary>Anything but plain letters, digits, and the signs of Chinese and Japanese.</summary>
    public static bool IsSymbol(char c) => !char.IsAsciiLetterOrDigit(c) && c is not (>= '\u2E80' and <= '\u9FFF');

    /// <summary>Looks for words from each letter on; the shortest that begins there counts.</summary>
    /// <param name="kept">Gets the text without them. Without it the first word is enough.</param>
    bool Scan(string text, StringBuilder? kept)
    {
        if (string.IsNullOrWhiteSpace(text)) return false;
        CheckInit();
        bool isFound = false;
        for (int start = 0; start < text.Length;)
        {
            int end = IsSymbol(text[start]) ? 0 : EndOfWord(text, start);
            if (end > 0 && kept is null) return true;
            isFound |= end > 0;
            if (end > 0) kept!.Append(DEFAULT_REPLACEMENT);
            else kept?.Append(text[start]);
            start = Math.Max(end, start + 1);
        }
        return isFound;
    }

    /// <summary>Where a word that begins here ends; 0 where none does.</summary>
    int EndOfWord(string text, int start)
    {
        TrieNode? node = _rootNode;
        bool isBroken = false;
        for (int i = start; i < text.Length; i++)
        {
            if (IsSymbol(text[i]))
            {
                isBroken = true;
                continue;
            }
            node = node.Find(text[i]);
            if (node is null) return 0;
            // The end of one word and the beginning of the next make no third one.
            if (node.KeywordEnd && (!isBroken || IsEdge(start - 1) && IsEdge(i + 1))) return i + 1;
        }
        return 0;

        bool IsEdge(int at) => at < 0 || at == text.Length || IsSymbol(text[at]);
    }

    void CheckInit()
    {
        if (_isInit) return;
        _isInit = true;
        if (ResourceManager.instance.LoadAsset<DataAsset>(DIRTY_WORDS_DATA_PATH) is { } words)
            foreach (string line in words.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries)) AddWord(line.TrimEnd('\r'));
    }

    sealed class TrieNode
    {
        readonly Dictionary<char, TrieNode> subNodes = [];

        /// <summary>Whether a word ends here.</summary>
        public bool KeywordEnd;

        public TrieNode? Find(char key) => subNodes.GetValueOrDefault(key);

        public TrieNode Add(char key) => subNodes.TryGetValue(key, out TrieNode? node) ? node : subNodes[key] = new TrieNode();
    }
}
