namespace Hedgerow;

/// <summary>Keeps the player's progress.</summary>
public sealed class UserDataManager : SingletonBehaviour<UserDataManager>
{
    public UserData UserData { get; private set; } = new();

    protected override void Created()
    {
        base.Created();
        string save = Path.Combine(Device.DataFolder, "UserData");
        if (File.Exists(save)) UserData = JsonHelper.DeserializeObject<UserData>(File.ReadAllText(save)) ?? UserData;
    }
}

/// <summary>The player's progress.</summary>
public sealed class UserData
{
    /// <summary>The highest level that was passed.</summary>
    public int MaxPassLevelId;

    public int MaxUnlockLevelId => MaxPassLevelId + 1;
}
