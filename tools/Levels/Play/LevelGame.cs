namespace Levels.Play;

/// <summary>A game without pictures: it runs a level as fast as the machine can, and can play by the hints that players get.</summary>
public sealed class LevelGame : MsgDispatchDelegate, IDisposable
{
    /// <summary>The rules count in frames of this length, here as in the window.</summary>
    public const float FrameTime = 1f / 60;

    MatchSwap? hint;

    /// <summary>Loads a level and lets its board settle. The same seed gives the same game.</summary>
    public LevelGame(string levelJson, ulong seed = 0)
    {
        // One board exists at a time, and a game that was left unfinished would still hold it.
        GameDirector.getInstance().exitGame();
        if (seed == 0) MatchDataPool.ResetRandom();
        else MatchDataPool.ResetRandom(seed);

        Director = GameDirector.getInstance();
        MsgDispatch.getInstance().registMsgReceive(this);
        Director.loadLevelData(levelJson, 0, 0);
        Director.gameStart();
    }

    public GameDirector Director { get; }
    public MatchDataPool Level => Director._level;

    /// <summary>The player may move, and no swap is under way.</summary>
    public bool IsWaiting => Director.isWaitingForSwap();

    public bool IsOver => Director.MatchState == GameState_None;

    /// <summary>The matches that the waiting board offers. Special pieces can fire at any time and don't count.</summary>
    public int Matches => Director.getMatchControl().getAllSwapEnableData().Count(static move => !move.clickMatch);

    /// <summary>How the game ended; none while it runs.</summary>
    public MsgGameOver? Result { get; private set; }

    /// <summary>The last move in words.</summary>
    public string LastMove { get; private set; } = "";

    /// <summary>Seconds of play so far.</summary>
    public float Time { get; private set; }

    /// <summary>Hears every message of the game.</summary>
    public event Action<MsgBase>? Heard;

    public void Frame()
    {
        Director.matchGameLoop(FrameTime);
        Time += FrameTime;
    }

    /// <summary>Runs until the player may swap or the game is over. False when that takes longer than any turn should.</summary>
    public bool RunToWait(float maxSeconds = 60)
    {
        float end = Time + maxSeconds;
        while (!IsWaiting && !IsOver && Time < end) Frame();
        return IsWaiting || IsOver;
    }

    /// <summary>Makes any move that the board offers, and every fourth time the hinted one. False when there is none.</summary>
    public bool PlayCarelessly(Random chance)
    {
        List<MatchSwap> moves = Director.getMatchControl().getAllSwapEnableData();
        return moves.Count == 0 || chance.Next(4) == 0 ? PlayHint() : Play(moves[chance.Next(moves.Count)]);
    }

    /// <summary>Makes the move that the game would hint at. False when there is none.</summary>
    public bool PlayHint()
    {
        hint = null;
        Director.getSwapMatchInfoMsg();
        return hint != null && Play(hint);
    }

    bool Play(MatchSwap move)
    {
        (CoordinateInt from, CoordinateInt to) = (move.posA, move.posB);
        LastMove = move.clickMatch ? $"fire {from}" : $"swap {from} with {to}";
        return move.clickMatch
            ? Director.tryClickEffectPiecesMatch(from.column, from.row)
            : Director.trySwapPieces(from.column, from.row, to.column, to.row);
    }

    public void receiveMsg(MsgDispatchType type, MsgBase msg)
    {
        if (msg is MsgSwapTipsInfo tips) hint = tips.matchSwap;
        if (msg is MsgGameOver over) Result = over;
        Heard?.Invoke(msg);
    }

    public void Dispose()
    {
        MsgDispatch.getInstance().removeMsgReceive(this);
        Director.exitGame();
    }
}
