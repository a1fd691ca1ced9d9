namespace Levels.Balance;

/// <summary>One game to play: a line that a worker reads, and the line that it answers.</summary>
/// <param name="Moves">The move limit in place of the level's own.</param>
/// <param name="IsRace">Ends the game with its goals, without the show that follows.</param>
sealed record GameOrder(string File, int Seed, int Moves, bool IsRace)
{
    public string Line => $"{Seed} {Moves} {IsRace} {File}";

    public static GameOrder Parse(string line)
    {
        string[] words = line.Split(' ', 4);
        return new GameOrder(words[3], int.Parse(words[0]), int.Parse(words[1]), bool.Parse(words[2]));
    }
}

/// <summary>How a game went.</summary>
/// <param name="Moves">The moves that the player made.</param>
/// <param name="Fault">Why the game could not be played; empty when it could.</param>
readonly record struct GameOutcome(bool IsWon, int Moves, int Score, string Fault = "")
{
    public string Line => $"{IsWon} {Moves} {Score} {Fault.ReplaceLineEndings(" ")}";

    public static GameOutcome Parse(string line)
    {
        string[] words = line.Split(' ', 4);
        return new GameOutcome(bool.Parse(words[0]), int.Parse(words[1]), int.Parse(words[2]), words[3]);
    }
}
