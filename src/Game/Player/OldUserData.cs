namespace Hedgerow;

/// <summary>A number as stored in the game's first save files.</summary>
public readonly record struct SecretInt(int v)
{
    public static implicit operator int(SecretInt number) => number.v;

    public static implicit operator SecretInt(int number) => new(number);
}

/// <summary>The save data of the game's first builds, and its conversion to the current format.</summary>
public sealed class OldUserData
{
    /// <summary>The current ids of props, by their old numbers, which start at 1.</summary>
    static readonly string[] Props =
    [
        "Prop_5", "Prop_14", "Prop_7", "Prop_15", "Prop_3", "Prop_1", "Prop_fly", "Prop_19",
        "Prop_18", "Prop_20", "Prop_8", "Prop_2", "Prop_10", "Prop_11", "Prop_16", "Prop_17",
    ];

    public string userIdentifier = "", deviceIdentifier = "";
    public SecretInt gold;

    /// <summary>The highest level that was passed.</summary>
    public SecretInt currentLevel;
    public StarChestData starChestData = new();
    public Dictionary<int, BoosterData> boosters = [];
    public int currentLevelChestId;

    /// <summary>Converts to the current format. The stars of passed levels are lost.</summary>
    public UserData ConvertToNewUserData()
    {
        var data = new UserData
        {
            Gold = gold.v,
            StarBox = new() { Id = starChestData.id, OwnStar = starChestData.progress + starChestData.starsOverflow },
            CurrentLevelBoxAwardId = Math.Max(currentLevelChestId, 1),
            UserName = ConfigUtil.ConfigGlobalData["UserDefaultName"].Value,
            PropData = GetPropData(),
            UserId = userIdentifier,
            Energy = ConfigUtil.GetGlobalInt("MaxEnergyCount"),
        };
        for (int level = 1; level <= currentLevel; level++) data.LevelDatas[level] = new LevelData { Id = level };
        data.MaxPassLevelId = Math.Max(currentLevel, 0);
        data.SetDefaultHeadInfo();
        return data;
    }

    /// <summary>The player's props. Unknown numbers are skipped.</summary>
    public PropData GetPropData()
    {
        var data = new PropData();
        foreach ((int old, BoosterData booster) in boosters)
        {
            if (booster.amount < 1) continue;
            if (old < 1 || old > Props.Length) LogUtil.LogWarning($"The old save has {booster.amount.v} of the unknown helper {old}: they are lost");
            else data.Props[Props[old - 1]] = new Prop { Id = Props[old - 1], Count = booster.amount.v };
        }
        return data;
    }

    /// <summary>The star box, which fills with collected stars.</summary>
    public sealed class StarChestData
    {
        public int id = 1;
        public SecretInt progress, cachedStars, starsOverflow;
    }

    /// <summary>A prop that the player owns.</summary>
    public sealed class BoosterData
    {
        public SecretInt amount, infiniteModeEndTimestamp;
        public int infiniteModeDuration;
        public bool unlockedPopupShowed;
    }
}
