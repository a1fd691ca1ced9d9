namespace Hedgerow;

/// <summary>What others see of a player at once: one bit each.</summary>
public static class UserTag
{
    public const int Vip = 1, Pass = 2;

    /// <summary>An animal of the garden, whom the server plays.</summary>
    public const int Neighbour = 4;
}
