namespace MatchThree.Masked;

/// <summary>Creates the keys of masked numbers. Never uses the random generator of the rules, because masking must not affect the game.</summary>
static class MaskKey
{
    public static int Next() => Random.Shared.Next(100, 100000);
}
