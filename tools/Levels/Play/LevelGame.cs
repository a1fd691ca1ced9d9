namespace Levels.Play;

/// <summary>A headless game that runs a level at full speed and can play by the game's hints.</summary>
public sealed class LevelGame : MsgDispatchDelegate, IDisposable
{
    /// <summary>The frame time in seconds. The rules advance in frames of this length, as in the real game.</summary>
    public const float FrameTime = 1f / 60;

    /// <summary>A turn that takes longer than this, in seconds, is a fault.</summary>
    const float MaxTurnTime = 60;

    MatchSwap? hint;

    /// <summary>Loads a level and starts the game. The same seed always gives the same game.</summary>
    public LevelGame(string levelJson, ulong seed = 0)
    {
        // There is only one board at a time, and an unfinished game would still occupy it.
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

    /// <summary>Whether the player can move and no swap is in progress.</summary>
    public bool IsWaiting => Director.isWaitingForSwap();

    public bool IsOver => Director.MatchState == GameState_None;

    /// <summary>The number of matches that the board offers. Special pieces don't count because they can fire at any time.</summary>
    public int Matches => Director.getMatchControl().getAllSwapEnableData().Count(static move => !move.clickMatch);

    /// <summary>The result, or null while the game is running.</summary>
    public MsgGameOver? Result { get; private set; }

    /// <summary>A description of the last move.</summary>
    public string LastMove { get; private set; } = "";

    /// <summary>The game time in seconds.</summary>
    public float Time { get; private set; }

    /// <summary>Raised for every message from the rules.</summary>
    public event Action<MsgBase>? MessageSent;

    public void Frame()
    {
        Director.matchGameLoop(FrameTime);
        Time += FrameTime;
    }

    /// <summary>Runs until the player can move or the game is over. Returns false if that takes longer than any turn should.</summary>
    /// <param name="endsAtGoals">Whether to stop as soon as all goals are reached.</param>
    public bool RunToWait(bool endsAtGoals = false)
    {
        for (float end = Time + MaxTurnTime; Time < end; Frame())
        {
            if (IsWaiting || IsOver || (endsAtGoals && Director.allMissionHadComplete)) return true;
        }

        return false;
    }

    /// <summary>Makes a random legal move, or the hinted one every fourth time. Returns false if there is none.</summary>
    public bool PlayCarelessly(Random chance)
    {
        List<MatchSwap> moves = Director.getMatchControl().getAllSwapEnableData();
        return moves.Count == 0 || chance.Next(4) == 0 ? PlayHint() : Play(moves[chance.Next(moves.Count)]);
    }

    /// <summary>Makes the move that the game would hint at. Returns false if there is none.</summary>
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
        MessageSent?.Invoke(msg);
    }

    public void Dispose()
    {
        MsgDispatch.getInstance().removeMsgReceive(this);
        Director.exitGame();
    }
}
