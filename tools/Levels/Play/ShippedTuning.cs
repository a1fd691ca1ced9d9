namespace Levels.Play;

/// <summary>Loads the tuning that the game ships with, which the build copies next to the program.</summary>
public static class ShippedTuning
{
    public static void Apply() => Apply(Path.Combine(AppContext.BaseDirectory, "MatchThreeConfig.yaml"));

    public static void Apply(string file)
    {
        using StreamReader text = File.OpenText(file);
        Cof_SetConfigData(text);
        // The tuning contains a limit. In the game, a curtain is rolled up after about this time.
        Cof_MatchTime_ItemCurtain = 1.45f;
    }
}
