namespace Hedgerow;

/// <summary>Coins and items: how they come and go.</summary>
public sealed partial class UserDataManager
{
    public bool IsGoldEnough(int gold) => UserData.Gold >= gold;

    public void ChangeGold(int change, ERecordSundryType source, bool isBroadcastMessage) => ChangeGold(change, source, "", 0, isBroadcastMessage);

    /// <summary>Adds coins or takes them. More than there are can't be taken: then nothing happens.</summary>
    /// <param name="source">What for; <see cref="ERecordSundryType.None"/> is not reported.</param>
    /// <param name="itemId">What was bought, for the report.</param>
    /// <param name="isBroadcastMessage">Whether counters show it now. They wait where the coins have yet to fly to them.</param>
    public void ChangeGold(int change, ERecordSundryType source, string itemId, int count, bool isBroadcastMessage)
    {
        if (change == 0) return;
        int before = UserData.Gold, remain = before + change;
        if (remain < 0)
        {
            LogUtil.LogError($"{-change} coins can't be taken for {source.Words()}: there are only {before}");
            return;
        }
        UserData.Gold = remain;
        LogUtil.Log($"Coins: {before} -> {remain} ({source.Words()})");
        SetUserDataDirty();
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.GOLD_CHANGE, change);
        if (source == ERecordSundryType.None) return;
        if (change < 0) RecordManager.instance.RecordConsumeGold(source, -change, remain, itemId, count);
        else RecordManager.instance.RecordGainGold(source, change, remain);
    }

    public void ChangePropCount(string propStr, ERecordSundryType source, bool isBroadcastMessage)
    {
        if (string.IsNullOrEmpty(propStr)) LogUtil.LogError($"No awards are named that {source.Words()} gives");
        else ChangePropCount(CommonHelper.ConvertAwards(propStr), source, isBroadcastMessage);
    }

    public void ChangePropCount(string propId, float changeCount, ERecordSundryType source, bool isBroadcastMessage) =>
        ChangePropCount(new Award(propId, changeCount), source, isBroadcastMessage);

    public void ChangePropCount(Award award, ERecordSundryType source, bool isBroadcastMessage) => ChangePropCount([award], source, isBroadcastMessage);

    /// <summary>Gives awards to the player; those with a count below 0 are taken. One that is wrong is logged and holds up no other.</summary>
    /// <param name="source">What for; <see cref="ERecordSundryType.None"/> is not reported.</param>
    /// <param name="isBroadcastMessage">Whether counters show them now. They wait where the awards have yet to fly to them.</param>
    public void ChangePropCount(List<Award>? awards, ERecordSundryType source, bool isBroadcastMessage)
    {
        if (awards is not { Count: > 0 })
        {
            LogUtil.LogError($"No awards are named that {source.Words()} gives");
            return;
        }
        foreach (Award award in awards)
        {
            if (string.IsNullOrEmpty(award.Id)) LogUtil.LogError($"An award from {source.Words()} has no name");
            else if (!ConfigUtil.ConfigItemData.TryGetValue(award.Id, out ConfigItem? item))
                LogUtil.LogError($"There is no item '{award.Id}' that {source.Words()} could give: add it to the table of items");
            else if (Util.CheckFloatEquals(award.Count, 0)) LogUtil.LogError($"{source.Words()} gives no {award.Id}: its count is 0");
            else Give(award, item, source, isBroadcastMessage);
        }
        SetUserDataDirty();
        RecordManager.instance.RecordPropChanged(source);
    }

    public void AddProp(Prop? prop)
    {
        if (prop is null) LogUtil.LogError("No item is named that the player shall have");
        else if (!UserData.PropData.Props.TryAdd(prop.Id, prop)) LogUtil.LogError($"The player has a record of {prop.Id} already");
        else SetUserDataDirty();
    }

    /// <summary>The player's record of an item; none for one that the player never had.</summary>
    public Prop? GetProp(string itemId) => UserData.PropData.Props.GetValueOrDefault(itemId);

    public int GetItemCount(string itemId) => GetProp(itemId)?.Count ?? 0;

    /// <summary>Whether the player has come far enough to use an item.</summary>
    public bool IsPropUnlock(string propId) =>
        ConfigUtil.ConfigItemData.TryGetValue(propId, out ConfigItem? item) && UserData.MaxPassLevelId >= item.LevelLimit;

    /// <summary>Whether an item lasts for a time instead of being counted.</summary>
    public bool IsInfiniteProp(string propId) => ConfigUtil.ConfigItemData.TryGetValue(propId, out ConfigItem? item) && item.IsInfiniteProp == 1;

    /// <summary>Whether an item may be used as often as the player likes right now.</summary>
    public bool IsInfinitePorpActive(string propId) =>
        IsInfiniteProp(propId) && IsPropUnlock(propId) && EnergyDataManager.instance.GetInfiniteItemLeftTime(propId) > 0;

    /// <summary>Lets the time run of items that have just become usable.</summary>
    public void OnLevelChanged()
    {
        foreach (Prop prop in UserData.PropData.Props.Values)
        {
            if (prop.Count <= 0 || !IsInfiniteProp(prop.Id) || !IsPropUnlock(prop.Id)) continue;
            int seconds = prop.Count;
            prop.Count = 0;
            SetUserDataDirty();
            EnergyDataManager.instance.AddInfiniteItemTime(prop.Id, seconds);
        }
    }

    /// <summary>Notes that the player has seen how an item was unlocked.</summary>
    public void SetPropFirstUnlock(string propId)
    {
        if (GetProp(propId) is not { } prop)
        {
            LogUtil.LogError($"The player never had {propId}, so its unlocking can't have been seen");
            return;
        }
        prop.IsPlayUnlockAnimation = true;
        SetUserDataDirty();
    }

    public void SetPropFirstGetState(IEnumerable<string> propIds, bool isFirstGet)
    {
        foreach (string id in propIds)
        {
            if (GetProp(id) is not { } prop) continue;
            prop.IsFirstGet = isFirstGet;
            SetUserDataDirty();
        }
    }

    /// <summary>Whether an item of a kind is new to the player.</summary>
    public bool IsHavePropFirstGetByType(int type)
    {
        foreach (Prop prop in UserData.PropData.Props.Values)
        {
            if (!ConfigUtil.ConfigItemData.TryGetValue(prop.Id, out ConfigItem? item))
                LogUtil.LogError($"The player has '{prop.Id}', which the table of items does not know");
            else if (item.Type == type && prop.IsFirstGet) return true;
        }
        return false;
    }

    /// <summary>Seconds for which the player goes on getting double rewards.</summary>
    public long GetInfiniteDoubleBuffCountdown() => Lives.GetInfiniteItemLeftTime(ItemId.DoubleBonus);

    public bool IsDuringInfiniteDoubleBuff() => GetInfiniteDoubleBuffCountdown() > 0;

    public void SetInfiniteDoubleBuffLeftTime(long leftTime)
    {
        Lives.StopInifiniteItem(ItemId.DoubleBonus);
        if (leftTime > 0) AddInfiniteDoubleBuffLeftTime(leftTime);
    }

    public void AddInfiniteDoubleBuffLeftTime(long leftTime)
    {
        if (GetProp(ItemId.DoubleBonus) is null) AddProp(new Prop { Id = ItemId.DoubleBonus });
        Lives.AddInfiniteItemTime(ItemId.DoubleBonus, leftTime);
    }

    /// <summary>Tells everybody whether rewards are doubled.</summary>
    public void DoInfiniteDoubleBuffCheck() =>
        MessageDispatcher.SendMessage(IsDuringInfiniteDoubleBuff() ? DispatcherName.INFINITE_DOUBLEBUFF_START : DispatcherName.INFINITE_DOUBLEBUFF_END);

    /// <summary>Gives the coins that were promised for allowing notices, once.</summary>
    public void CheckNotificationGoldGive()
    {
        if (!MemoryHelper.GetGiveNotificationAwardTag() || !PermissionManager.IsNotificationEnabled || UserData.Record.IsOpendNotificationPermission) return;
        ChangeGold(ConfigUtil.GetGlobalInt("PushAwardGold"), ERecordSundryType.来源_推送_首次开启推送奖励, isBroadcastMessage: true);
        OpenNotificationPermission();
        MemoryHelper.SetGiveNotificationAwardTag(false);
    }

    public void OpenNotificationPermission()
    {
        if (UserData.Record.IsOpendNotificationPermission) return;
        UserData.Record.IsOpendNotificationPermission = true;
        SetUserDataDirty();
    }

    void Give(Award award, ConfigItem item, ERecordSundryType source, bool isBroadcastMessage)
    {
        int count = (int)award.Count, seconds = (int)(award.Count * TimeSpan.SecondsPerHour), minutes = (int)(award.Count * TimeSpan.MinutesPerHour);
        switch (award.Id)
        {
            case ItemId.Gold:
                ChangeGold(count, source, isBroadcastMessage);
                return;
            case ItemId.Lives:
                ChangeEnergy(count, source, isBroadcastMessage);
                return;
            case ItemId.UnlimitedLives:
                MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_ENERGE_PAUSE, isBroadcastMessage);
                AddInfiniteEnergyLeftTime(seconds);
                if (source != ERecordSundryType.None) RecordManager.instance.RecordGainProp(source, award.Id, minutes, (int)GetInfiniteEnergyCountdown());
                return;
        }
        if (GetProp(award.Id) is not { } prop) UserData.PropData.Props[award.Id] = prop = new Prop { Id = award.Id, IsFirstGet = true };
        bool isInfinite = item.IsInfiniteProp == 1;
        int before = prop.Count;
        if (isInfinite && IsPropUnlock(award.Id)) EnergyDataManager.instance.AddInfiniteItemTime(award.Id, seconds);
        else prop.Count = (int)Math.Clamp((long)prop.Count + (isInfinite ? seconds : count), 0, int.MaxValue);
        if (prop.Count != before) LogUtil.Log($"{award.Id}: {before} -> {prop.Count} ({source.Words()})");
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ITEM_COUNT_CHANGED, award.Id);
        if (source == ERecordSundryType.None) return;
        int remain = isInfinite ? EnergyDataManager.instance.GetInfiniteItemLeftTime(award.Id) / 60 : prop.Count, amount = isInfinite ? minutes : count;
        if (amount < 0) RecordManager.instance.RecordConsumeProp(source, award.Id, remain, -amount);
        else RecordManager.instance.RecordGainProp(source, award.Id, amount, remain);
    }
}
