namespace Hedgerow;

/// <summary>Holds the wrappers of all outside services, in the order in which they started. This build uses none.</summary>
public sealed class SDKManager : SingletonBehaviour<SDKManager>
{
    public List<SDKBase> SDKList { get; } = [];

    /// <summary>Tells every service that the player has chosen another language.</summary>
    public void UpdateLanguage(ELanguageType language)
    {
        foreach (SDKBase sdk in SDKList) sdk.UpdateLanguage(language);
    }

    /// <summary>The wrapper of exactly this class.</summary>
    public T? GetSDK<T>() where T : SDKBase
    {
        if (SDKList.Find(static sdk => sdk.GetType() == typeof(T)) is T found) return found;
        LogUtil.LogError($"No service {typeof(T).Name} is in use");
        return null;
    }
}

/// <summary>How signing in with an outside account went.</summary>
public sealed class SDKLoginResult
{
    public bool IsLogin;
    public string? Error, UserId;

    /// <summary>What the service lets the player in with: it must never be logged.</summary>
    public string? Token;
}
