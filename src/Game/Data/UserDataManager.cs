namespace Hedgerow;

/// <summary>Keeps the player's progress.</summary>
public sealed class UserDataManager : SingletonBehaviour<UserDataManager>
{
    public UserData UserData { get; } = new();
}

/// <summary>The player's progress.</summary>
public sealed class UserData
{
    /// <summary>The highest level that was passed.</summary>
    public int MaxPassLevelId;

    public int MaxUnlockLevelId => MaxPassLevelId + 1;
}
