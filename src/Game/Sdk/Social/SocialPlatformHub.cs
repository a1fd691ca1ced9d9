namespace Hedgerow;

/// <summary>The providers of accounts by name.</summary>
public static class SocialPlatformHub
{
    public static Dictionary<string, ISocialPlatform> PlatformMap { get; } = [];

    /// <summary>Adds a provider, or replaces the one with the same name.</summary>
    public static void AddSocialPlatform(string name, ISocialPlatform platform) => PlatformMap[name] = platform;

    public static ISocialPlatform? GetSocialPlatform(string name) => PlatformMap.GetValueOrDefault(name);

    /// <summary>Finds the first provider with a signed-in player.</summary>
    /// <param name="name">The provider's name, or an empty text if no player is signed in.</param>
    public static ISocialPlatform? GetLoginedSocialPlatform(out string name)
    {
        KeyValuePair<string, ISocialPlatform> found = PlatformMap.FirstOrDefault(static entry => entry.Value.IsLoggedIn);
        name = found.Key ?? "";
        return found.Value;
    }

    public static void InitializeAllPlatforms()
    {
        foreach (ISocialPlatform platform in PlatformMap.Values) platform.Initialize(null, null);
    }
}
