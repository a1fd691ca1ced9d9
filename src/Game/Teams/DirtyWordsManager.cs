using System.Text;

namespace Hedgerow;

/// <summary>Finds forbidden words, which are listed one per line in the asset DirtyWords. Symbols between their letters don't hide them.</summary>
[AutoCreateAfterResourcesInit(Priority = 60)]
public sealed class DirtyWordsManager : SingletonBehaviour<DirtyWordsManager>
{
    const string DEFAULT_REPLACEMENT = "*", DIRTY_WORDS_DATA_PATH = "DirtyWords";

    readonly TrieNode _rootNode = new();
    bool _isInit;

    /// <summary>Whether a text contains a forbidden word.</summary>
    public bool IsForbidden(string text) => Scan(text, null);

    /// <summary>Returns the text with an asterisk in place of each forbidden word.</summary>
    public string Filter(string text)
    {
        var kept = new StringBuilder();
        return Scan(text, kept) ? kept.ToString() : text;
    }

    /// <summary>Adds a forbidden word. Words that end with a symbol are never found.</summary>
    public void AddWord(string lineTxt)
    {
        TrieNode node = _rootNode;
        foreach (char letter in lineTxt)
            if (!IsSymbol(letter)) node = node.AddSubNode(letter);
        if (lineTxt.Length > 0 && !IsSymbol(lineTxt[^1])) node.KeywordEnd = true;
    }

    /// <summary>Whether a character is anything other than an ASCII letter, a digit, or a Chinese or Japanese character.</summary>
    public static bool IsSymbol(char c) => !char.IsAsciiLetterOrDigit(c) && c is not (>= '\u2E80' and <= '\u9FFF');

    /// <summary>Searches for words from each letter onwards. If several start at the same letter, the shortest one counts.</summary>
    /// <param name="kept">Receives the filtered text. If null, the search stops at the first word found.</param>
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

    /// <summary>Returns the end of the word that starts at an index, or 0 if none does.</summary>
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
            node = node.GetSubNode(text[i]);
            if (node is null) return 0;
            // A match that contains symbols must not start or end within a word. Otherwise the end of one word and the start of the next could match.
            if (node.KeywordEnd && (!isBroken || IsEdge(start - 1) && IsEdge(i + 1))) return i + 1;
        }
        return 0;

        bool IsEdge(int at) => at < 0 || at == text.Length || IsSymbol(text[at]);
    }

    void CheckInit()
    {
        if (_isInit) return;
        _isInit = true;
        LoadDirtyWords();
    }

    void LoadDirtyWords()
    {
        if (ResourceManager.instance.LoadAsset<DataAsset>(DIRTY_WORDS_DATA_PATH) is { } words)
            foreach (string line in words.Text.Split('\n', StringSplitOptions.RemoveEmptyEntries)) AddWord(line.TrimEnd('\r'));
    }

    sealed class TrieNode
    {
        readonly Dictionary<char, TrieNode> subNodes = [];

        /// <summary>Whether a word ends here.</summary>
        public bool KeywordEnd;

        public TrieNode? GetSubNode(char key) => subNodes.GetValueOrDefault(key);

        public TrieNode AddSubNode(char key) => subNodes.TryGetValue(key, out TrieNode? node) ? node : subNodes[key] = new TrieNode();
    }
}
