namespace Hedgerow;

/// <summary>Flags that other players can see, one bit each.</summary>
public static class UserTag
{
    public const int Vip = 1, Pass = 2;

    /// <summary>An animal of the garden, which the server plays.</summary>
    public const int Animal = 4;
}
