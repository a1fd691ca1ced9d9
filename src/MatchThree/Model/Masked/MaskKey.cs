namespace MatchThree.Masked;

/// <summary>Draws the keys of masked numbers. Never from the generator of the rules: masking must not change a game.</summary>
static class MaskKey
{
    public static int Next() => Random.Shared.Next(100, 100000);
}
