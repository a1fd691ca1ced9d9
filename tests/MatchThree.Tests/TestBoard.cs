using Levels.Play;
using Levels.Text;

namespace MatchThree.Tests;

/// <summary>
/// A running board, created from a few lines of text in the format of content/levels/README.md. Missing settings get neutral
/// defaults: all six colours, many moves, no goals. Every new board starts with the shipped tuning and the same seed.
/// <code>
/// using TestBoard board = new("""
///     A B A
///     C A D
///     """);
/// board.Swap(1, 1, 1, 0).Run();
/// board.Shows("""
///     . . .
///     C B D
///     """);
/// </code>
/// </summary>
public sealed class TestBoard : IDisposable
{
    static readonly Dictionary<string, string> Defaults = new()
    {
        ["moves"] = "99",
        ["goals"] = "none",
        ["colours"] = "A B C D E F",
        ["stars"] = "1000000 2000000 3000000",
    };

    readonly LevelGame game;

    /// <param name="tune">Changes tuning values for this board before the game starts.</param>
    public TestBoard(string text, Action? tune = null, ulong seed = 0)
    {
        Reset();
        MatchLog.Receiver = Warnings.Add;
        tune?.Invoke();
        game = new LevelGame(LevelText.ToJson("test", Complete(text)), seed);
        game.MessageSent += Messages.Add;
    }

    public GameDirector Director => game.Director;
    public MatchDataPool Level => game.Level;
    public MsgGameOver? Result => game.Result;

    /// <summary>The game time in seconds.</summary>
    public float Time => game.Time;

    /// <summary>All messages since the start. They refer to the live board, not to copies.</summary>
    public List<MsgBase> Messages { get; } = [];

    public List<string> Warnings { get; } = [];

    /// <summary>Raised for every message on delivery, before the rules clear its lists.</summary>
    public event Action<MsgBase> MessageSent
    {
        add => game.MessageSent += value;
        remove => game.MessageSent -= value;
    }

    /// <summary>Resets everything that the rules store for the whole process.</summary>
    public static void Reset()
    {
        GameDirector.getInstance().exitGame();
        MsgDispatch.getInstance().clearMsgReceive();
        MsgDispatch.getInstance().clearMsgDispatchLimit();
        MatchUUIDCreator.getInstance().clearUUID();
        MatchDataPool.ResetRandom();
        ShippedTuning.Apply();
    }

    /// <summary>Loads only the data of a level, without a game, to check what a level text creates.</summary>
    public static MatchDataPool Load(string text) => LoadJson(LevelText.ToJson("test", Complete(text)));

    public static MatchDataPool LoadJson(string json)
    {
        Reset();
        MatchDataPool level = new();
        new LevelDataLoader(level).loadLevelFromDataString(json);
        level.initGameStart();
        return level;
    }

    public IEnumerable<T> Sent<T>() where T : MsgBase => Messages.OfType<T>();

    public Pieces PieceAt(int column, int row) =>
        Level.getPiecesWithPos(column, row) ?? throw new InvalidOperationException($"there is no piece at ({column}, {row})");

    public ItemBase? ItemAt(int column, int row, MyElement kind) => Level._items[column, row].getFixedTypeItem(kind);

    /// <summary>Swaps a piece with its neighbour as a player would. Columns count from the left, rows from the bottom, both from 0.</summary>
    public TestBoard Swap(int fromColumn, int fromRow, int toColumn, int toRow)
    {
        Assert.True(Director.trySwapPieces(fromColumn, fromRow, toColumn, toRow), $"the swap was rejected on\n{BoardText.Everything(Level)}");
        return this;
    }

    /// <summary>Fires the special piece in a cell, as a double click does.</summary>
    public TestBoard Fire(int column, int row)
    {
        Assert.True(Director.tryClickEffectPiecesMatch(column, row), $"the piece does not fire on\n{BoardText.Everything(Level)}");
        return this;
    }

    /// <summary>Makes the move that the game would hint at.</summary>
    public void PlayHint() => Assert.True(game.PlayHint(), $"the game finds no legal move on\n{BoardText.Everything(Level)}");

    /// <summary>Runs until the board waits for the next move or the game is over.</summary>
    public TestBoard Run()
    {
        Assert.True(game.RunToWait(), $"the board does not stop moving\n{BoardText.Everything(Level)}");
        return this;
    }

    /// <summary>Runs for some seconds, whether or not the board comes to rest.</summary>
    public TestBoard Run(float seconds)
    {
        for (float end = Time + seconds; Time < end;) game.Frame();
        return this;
    }

    /// <summary>Compares the pieces with a picture. A dot matches anything.</summary>
    public void Shows(string expected) => Compare(expected, BoardText.Pieces(Level));

    /// <summary>Compares the levels of one kind of element, such as "ice", with a picture. Here, a dot means none.</summary>
    public void Shows(string element, string expected) => Assert.Equal(Normal(expected), BoardText.Elements(Level, element));

    public void Dispose() => game.Dispose();

    static void Compare(string expected, string actual)
    {
        string picture = Normal(expected);
        Assert.True(picture.Length == actual.Length, $"the board has another size:\n{actual}");

        // Fill in the dots, so that a failure shows two complete boards.
        Assert.Equal(string.Concat(picture.Select((sign, i) => sign == '.' ? actual[i] : sign)), actual);
    }

    static string Normal(string picture) => string.Join('\n', picture.ReplaceLineEndings("\n").Trim().Split('\n').Select(line => line.Trim()));

    static string Complete(string text)
    {
        HashSet<string> given = [.. text.Split('\n').Select(line => line.Trim().Split(' ')[0])];
        if (given.Contains("seconds")) given.Add("moves");
        IEnumerable<string> missing = Defaults.Where(line => !given.Contains(line.Key)).Select(line => $"{line.Key} {line.Value}");
        return text + "\n" + string.Join('\n', missing);
    }
}
