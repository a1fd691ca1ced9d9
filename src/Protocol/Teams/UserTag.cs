namespace Hedgerow;

/// <summary>Flags that other players can see, one bit each.</summary>
public static class UserTag
{
    public const int Vip = 1, Pass = 2;

    /// <summary>A player that the server simulates: an animal of the garden.</summary>
    public const int Simulated = 4;
}
