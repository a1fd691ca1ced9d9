namespace Levels.Play;

/// <summary>The tuning that the game ships with; the build puts it beside the program.</summary>
public static class ShippedTuning
{
    public static void Apply()
    {
        using StreamReader text = File.OpenText(Path.Combine(AppContext.BaseDirectory, "MatchThreeConfig.yaml"));
        Cof_SetConfigData(text);
    }
}
