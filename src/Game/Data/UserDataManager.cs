namespace Hedgerow;

/// <summary>Keeps the player's progress.</summary>
public sealed class UserDataManager : SingletonBehaviour<UserDataManager>
{
    public UserData UserData { get; private set; } = new();

    public bool IsPassedMaxLevel() => UserData.MaxPassLevelId >= ChapterHelper.MaxLevelId;

    /// <summary>Whether the player has come far enough for a page or feature.</summary>
    public bool IsSystemUnlock(string sysId)
    {
        if (string.IsNullOrEmpty(sysId)) LogUtil.LogError("检测系统解锁错误，sysId 为空!");
        return !string.IsNullOrEmpty(sysId) && (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(sysId, out ConfigSystemUnlock? row) || UserData.MaxPassLevelId >= row.UnlockLevelId);
    }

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

    /// <summary>Coins.</summary>
    public int Gold;

    public int MaxUnlockLevelId => MaxPassLevelId + 1;
}
