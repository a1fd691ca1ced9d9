namespace MatchThree;

/// <summary>The phases of a game, from waiting for the first swap to the end.</summary>
public enum GameState
{
    GameState_None = 0,
    GameState_WaitSwap = 1,
    GameState_Matching = 2,
    GameState_DelayToNext = 3,
    GameState_AllComplete = 4,
    GameState_ClearingStep = 5,
    GameState_GameOver = 6,
}
