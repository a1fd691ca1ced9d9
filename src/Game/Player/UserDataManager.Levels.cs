namespace Hedgerow;

/// <summary>Levels and the rewards for passing them: stars, boxes and unlocked pages.</summary>
public sealed partial class UserDataManager
{
    /// <summary>The number of chapters that repeat after the last level. The first ones are too easy by then.</summary>
    const int RepeatedChapters = 4;

    public bool CheckIsLevelPass(int levelId) => UserData.MaxPassLevelId >= levelId;

    public bool IsLevelLegal(int levelId) => levelId > 0 && levelId <= ChapterHelper.MaxLevelId;

    public bool IsPassedMaxLevel() => UserData.MaxPassLevelId >= ChapterHelper.MaxLevelId;

    /// <summary>The next level to play. After the last level, the latest chapters repeat.</summary>
    public int NextLevelId
    {
        get
        {
            if (!IsPassedMaxLevel()) return UserData.MaxUnlockLevelId;
            int first = ConfigUtil.ConfigChapterData[ChapterHelper.MaxChapterId - RepeatedChapters + 1].StartLevel;
            return first + UserData.LevelsAgain % (ChapterHelper.MaxLevelId - first + 1);
        }
    }

    /// <summary>The result of a passed level, else null. Results of bonus levels are not stored.</summary>
    public LevelData? GetLevelData(int levelId, bool isBonusLevel = false) => isBonusLevel ? null : UserData.LevelDatas.GetValueOrDefault(levelId);

    public int GetStarCount(int levelId, bool isBonusLevel = false) => GetLevelData(levelId, isBonusLevel)?.StarCount ?? 0;

    public int GetMaxUnlockChapterId() => ChapterHelper.GetChapterId(UserData.MaxUnlockLevelId);

    /// <summary>The chapter whose garden is on the home page. A new chapter's garden only appears there once the player has been told about it.</summary>
    public int HomeChapterId => GetMaxUnlockChapterId() - (MemoryHelper.GetChangeCityBgTag() ? 1 : 0);

    /// <summary>Whether the player has unlocked a page or feature. Those that no level unlocks are always available,
    /// and so is the medal cup for players with medals, because it was once unlocked by an earlier level.</summary>
    public bool IsSystemUnlock(string sysId)
    {
        if (string.IsNullOrEmpty(sysId)) LogUtil.LogError("Can't unlock a page or feature without a name");
        return !string.IsNullOrEmpty(sysId)
            && (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(sysId, out ConfigSystemUnlock? row) || UserData.MaxPassLevelId >= row.UnlockLevelId
                || (sysId == nameof(Page_MedalActivityRank) && GetMedalCount() > 0));
    }

    /// <summary>Whether the player has passed a level beyond the one that unlocks a page or feature.</summary>
    public bool IsSystemOpen(string sysId)
    {
        if (string.IsNullOrEmpty(sysId)) LogUtil.LogError("Can't look up a page or feature without a name");
        else if (ConfigUtil.ConfigSystemUnlockData.TryGetValue(sysId, out ConfigSystemUnlock? row)) return row.UnlockLevelId < UserData.MaxPassLevelId;
        else LogUtil.LogError($"The unlock level of '{sysId}' is missing: add it to the table of unlocks");
        return false;
    }

    /// <summary>Records a won level. Only the player's next level counts. Once all levels are passed, a win only leads to the next one to replay.</summary>
    public void UpdateLevelData(int passedLevelId, int score, int star, ELevelType levelType)
    {
        if (!IsLevelLegal(passedLevelId))
        {
            LogUtil.LogError($"There is no level {passedLevelId}: its result does not count");
            return;
        }
        if (IsPassedMaxLevel())
        {
            UserData.LevelsAgain++;
            MemoryHelper.SetOpenLevelDetailTag(true);
            SetUserDataDirty();
        }
        else if (GetLevelData(passedLevelId, levelType == ELevelType.Bonus) is null)
        {
            if (passedLevelId != UserData.MaxUnlockLevelId)
            {
                LogUtil.LogError($"Level {passedLevelId} was won before its turn and does not count: level {UserData.MaxUnlockLevelId} is next");
                return;
            }
            LogUtil.Log($"Level {passedLevelId} is passed with {star} stars and {score} points");
            UserData.LevelDatas[passedLevelId] = new LevelData { Id = passedLevelId, StarCount = star, Score = score };
            UserData.MaxPassLevelId = passedLevelId;
            OnNewLevelPassed(passedLevelId, star);
            SetUserDataDirty();
            WebSocketWrapper.instance?.RequestSetMyMemberInfo();
        }
        OnLevelChanged();
    }

    /// <summary>Takes the props that the player has chosen for a level, and puts a life and the win streak at stake. Called when the level has opened:
    /// until then, closing the game costs nothing.</summary>
    public void PayForLevel(EnterBattleData level)
    {
        MemoryHelper.SetBattleEnergyFlag(level.CostsLife);
        MemoryHelper.SetEnterBattleFlag();
        MemoryHelper.AddEnterBattleTimes();
        foreach (string prop in level.PaidProps)
        {
            ChangePropCount(prop, -1, ERecordSundryType.道具消耗_关前道具使用, isBroadcastMessage: true);
            RecordManager.instance.RecordLevelUseProp(level.LevelId, prop, GetItemCount(prop), 1);
        }
    }

    /// <summary>Ends a level without a win: takes the life that was at stake, and notifies the events.</summary>
    public void LoseLevel()
    {
        TimedEvents.instance.LevelLost();
        if (!MemoryHelper.GetBattleEnergyFlag()) return;
        MemoryHelper.DeleteBattleEnergyFlag();
        ChangeEnergy(-1, ERecordSundryType.体力消耗_战斗消耗体力, isBroadcastMessage: true);
    }

    /// <summary>Quitting the game during a level counts as a loss: takes the life that was at stake, as of the time when the game was closed.</summary>
    static void DeductPendingLife()
    {
        if (!MemoryHelper.GetBattleEnergyFlag()) return;
        MemoryHelper.DeleteBattleEnergyFlag();
        Lives.NoteConsumed(CustomTimer.instance.LastCloseGameTime);
    }

    /// <summary>Adds stars to the star box if it is unlocked, and lets the home page animate them.</summary>
    public void ChangeOwnStarCount(int change)
    {
        if (!IsSystemUnlock(nameof(Page_StarBox))) return;
        SetOwnStarCount(UserData.StarBox.OwnStar + change);
        MemoryHelper.SetFlyStarTag(change);
    }

    public void SetOwnStarCount(int count)
    {
        if (count < 0)
        {
            LogUtil.LogError($"The star box can't contain {count} stars");
            return;
        }
        UserData.StarBox.OwnStar = count;
        SetUserDataDirty();
    }

    /// <summary>Sets the star box's next reward. The last reward is followed by the first.</summary>
    public void SetStarBoxAwardId(int id)
    {
        if (id < 0)
        {
            LogUtil.LogError($"The star box has no award {id}");
            return;
        }
        UserData.StarBox.Id = id == 0 ? 1 : (id - 1) % ConfigUtil.ConfigStarAwardData.Keys.Max() + 1;
        SetUserDataDirty();
    }

    public void SetLevelBoxAwardId(int id)
    {
        if (id <= 0)
        {
            LogUtil.LogError($"The level box has no award {id}");
            return;
        }
        UserData.CurrentLevelBoxAwardId = id;
        SetUserDataDirty();
    }

    public void SetShopMaxLevel(int maxLevel)
    {
        UserData.Shop_Max_Level = maxLevel;
        SetUserDataDirty();
    }

    /// <summary>Sets the highest passed level, for developers.</summary>
    public void SetMaxPassedLevelId(int id)
    {
        id = Math.Clamp(id, 0, ChapterHelper.MaxLevelId);
        UserData.LevelDatas.Clear();
        if (id > 0) UserData.LevelDatas[id] = new LevelData { Id = id, StarCount = Util.Random.Next(1, 4), Score = Util.Random.Next(10_000, 100_000) };
        UserData.MaxPassLevelId = id;
        WebSocketWrapper.instance?.RequestSetMyMemberInfo();
        OnLevelChanged();
        SetUserDataDirty();
    }

    public void SetAllLevelStarMax() => SetAllLevelStars(static () => 3);

    public void SetAllLevelStarRandom() => SetAllLevelStars(static () => Util.Random.Next(1, 4));

    void SetAllLevelStars(Func<int> stars)
    {
        foreach (LevelData level in UserData.LevelDatas.Values) level.StarCount = stars();
        SetUserDataDirty();
    }

    /// <summary>Sets flags for what the home page has to show after a level was passed for the first time.</summary>
    void OnNewLevelPassed(int levelId, int star)
    {
        bool isLast = levelId >= ChapterHelper.MaxLevelId;
        if (!isLast) MemoryHelper.SetCityLevelBtnAniTag(true);
        // After the last level, players decide for themselves when to start replaying.
        if (levelId > 1 && !isLast) MemoryHelper.SetOpenLevelDetailTag(true);
        MemoryHelper.SetLevelBoxTag(true);
        if (isLast) MemoryHelper.SetAllLevelPassedTag(true);
        else if (ChapterHelper.GetChapterId(levelId + 1) > ChapterHelper.GetChapterId(levelId))
        {
            MemoryHelper.SetUnlockNewChapterTag(true);
            MemoryHelper.SetChangeCityBgTag(true);
            if (IsSystemUnlock("Page_Pet"))
            {
                MemoryHelper.SetUnlockNewPetRoomTag(true);
                MemoryHelper.SetUnlockNewPetPiecesTag(true);
            }
        }
        if (ConfigUtil.ConfigSystemUnlockData.Values.FirstOrDefault(row => row.UnlockLevelId == levelId) is { } opened)
            MemoryHelper.SetSystemUnlockTag(opened.Id);
        DoRateUsCheck(levelId);
        if (IsMultiple(levelId, ConfigUtil.GetGlobalInt("PopupNotificationWindow")) && !PermissionManager.IsNotificationEnabled)
            MemoryHelper.SetShowNotificationWindow(true);
        ChangeOwnStarCount(star);
    }

    /// <summary>Asks for a rating at certain levels, until the player has given one.</summary>
    static void DoRateUsCheck(int levelId)
    {
        if (MemoryHelper.GetRateUsInfo()) return;
        if (levelId == ConfigUtil.GetGlobalInt("RateLevel_Start") || IsMultiple(levelId, ConfigUtil.GetGlobalInt("RateLevel_Loop")))
            MemoryHelper.SetShowRateUs(true);
    }

    /// <summary>Whether a level is a multiple of a number. Always false for 0.</summary>
    static bool IsMultiple(int levelId, int of) => of != 0 && levelId % of == 0;
}
