namespace MatchThree;

// Random numbers. All rules use the same generator, so that a game can be repeated exactly. A single additional call changes everything
// that follows.
public sealed partial class MatchDataPool
{
    internal const ulong FirstSeed = 1102448343;

    /// <summary>Returns a random number from 0 to 32767.</summary>
    public static int Random()
    {
        ref ulong random_next = ref RulesContext.Current.RandomState;
        random_next = unchecked(random_next * 1103515245 + 12345);
        return (int)(random_next >> 16) & 0x7FFF;
    }

    /// <summary>Returns a number from <paramref name="lo"/> to <paramref name="hi"/> inclusive. For an empty range, returns 0 without a random draw.</summary>
    public static int RandomInt(int lo, int hi) => hi < lo ? 0 : lo + Random() % (hi - lo + 1);

    /// <summary>Returns the same elements in random order. Uses one random number per element.</summary>
    public static List<T> GetRandomList<T>(List<T> inputList)
    {
        List<T> rest = [.. inputList];
        List<T> result = new(rest.Count);
        while (rest.Count > 0)
        {
            T element = rest[RandomInt(0, rest.Count - 1)];
            rest.Remove(element);
            result.Add(element);
        }

        return result;
    }

    /// <summary>Restarts the sequence of random numbers. Only tests and tools do this: in the game, it continues from level to level.</summary>
    public static void ResetRandom(ulong seed = FirstSeed) => RulesContext.Current.RandomState = seed;

    /// <summary>Picks a random colour for a new piece, with the level's weights if it has any. Returns -1 if no colour is enabled.</summary>
    public PiecesType randomGetPiecesType(bool controlProbability)
    {
        if (controlProbability)
        {
            int moves = MoveStep.Value;
            foreach (List<int> row in colorProbabilityList)
            {
                if (row[0] > moves) continue;

                int sum = 0;
                for (int i = 1; i < row.Count; i++) sum += row[i];
                int drawn = RandomInt(1, sum);
                for (int i = 1; i < row.Count; i++)
                {
                    drawn -= row[i];
                    if (drawn <= 0) return NormalPiecesTypeOrder[i - 1];
                }
            }
        }

        randomPiecesEnableType.Clear();
        foreach (PiecesType color in NormalPiecesTypeOrder)
        {
            if (normalPiecesTypeEnable[color]) randomPiecesEnableType.Add(color);
        }

        return randomPiecesEnableType.Count == 0
            ? (PiecesType)(-1)
            : randomPiecesEnableType[RandomInt(0, randomPiecesEnableType.Count - 1)];
    }

    /// <summary>Picks one of the levels at random, by weight. A single level uses no random number. Returns -1 if there is none.</summary>
    public int randomGetLevelWithConfig(List<(int level, int weight)> config)
    {
        if (config.Count == 1) return config[0].level;

        int sum = 0;
        foreach ((_, int weight) in config) sum += weight;
        int drawn = RandomInt(1, sum);
        foreach ((int level, int weight) in config)
        {
            drawn -= weight;
            if (drawn <= 0) return level;
        }

        return -1;
    }
}
