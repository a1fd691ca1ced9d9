namespace Levels.Play;

/// <summary>Loads the tuning that the game ships with, which the build copies next to the program.</summary>
public static class ShippedTuning
{
    public static void Apply()
    {
        using StreamReader text = File.OpenText(Path.Combine(AppContext.BaseDirectory, "MatchThreeConfig.yaml"));
        Cof_SetConfigData(text);
        // The tuning contains a limit. In the game, a curtain is rolled up after about this time.
        Cof_MatchTime_ItemCurtain = 1.45f;
    }
}
