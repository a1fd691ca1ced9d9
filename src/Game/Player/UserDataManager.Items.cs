namespace Hedgerow;

/// <summary>Adds and removes coins and items.</summary>
public sealed partial class UserDataManager
{
    public bool IsGoldEnough(int gold) => UserData.Gold >= gold;

    public void ChangeGold(int change, ERecordSundryType source, bool isBroadcastMessage) => ChangeGold(change, source, "", 0, isBroadcastMessage);

    /// <summary>Adds or removes coins. Does nothing if the player has too few.</summary>
    /// <param name="source">The reason, for analytics; <see cref="ERecordSundryType.None"/> is not reported.</param>
    /// <param name="itemId">The item bought, for analytics.</param>
    /// <param name="isBroadcastMessage">Whether to update the counters now. False if the coins still have to fly to them.</param>
    public void ChangeGold(int change, ERecordSundryType source, string itemId, int count, bool isBroadcastMessage)
    {
        if (change == 0) return;
        int before = UserData.Gold, remain = (int)Math.Clamp((long)before + change, int.MinValue, int.MaxValue);
        if (remain < 0)
        {
            LogUtil.LogError($"{-change} coins can't be taken for {source.Describe()}: there are only {before}");
            return;
        }
        UserData.Gold = remain;
        LogUtil.Log($"Coins: {before} -> {remain} ({source.Describe()})");
        SetUserDataDirty();
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.GOLD_CHANGE, change);
        if (source == ERecordSundryType.None) return;
        if (change < 0) RecordManager.instance.RecordConsumeGold(source, -change, remain, itemId, count);
        else RecordManager.instance.RecordGainGold(source, change, remain);
    }

    /// <summary>Gives awards in the format of <see cref="AwardText"/>. Use this for awards that a server has defined:
    /// those with an item that only a newer version of the game knows wait in the mailbox until the update.</summary>
    public void ChangePropCount(string? propStr, ERecordSundryType source, bool isBroadcastMessage)
    {
        ILookup<bool, string> awards = (propStr ?? "").Split('+', StringSplitOptions.RemoveEmptyEntries).ToLookup(CommonHelper.KnowsItems);
        if (awards[false].Any())
        {
            HttpWrapper.instance.AddClientAwardEmail(new ClientAwardEmail { From = "battle_mail_gift", Award = string.Join('+', awards[false]) });
            Permanent_FloatTips.Say("mail_needs_update");
            if (!awards[true].Any()) return;
        }
        ChangePropCount(CommonHelper.ConvertAwards(string.Join('+', awards[true])), source, isBroadcastMessage);
    }

    public void ChangePropCount(string propId, float changeCount, ERecordSundryType source, bool isBroadcastMessage) =>
        ChangePropCount(new Award(propId, changeCount), source, isBroadcastMessage);

    public void ChangePropCount(Award award, ERecordSundryType source, bool isBroadcastMessage) => ChangePropCount([award], source, isBroadcastMessage);

    /// <summary>Gives awards to the player, or takes those with a negative count. Invalid awards are logged and skipped.</summary>
    /// <param name="source">The reason, for analytics; <see cref="ERecordSundryType.None"/> is not reported.</param>
    /// <param name="isBroadcastMessage">Whether to update the counters now. False if the awards still have to fly to them.</param>
    public void ChangePropCount(List<Award>? awards, ERecordSundryType source, bool isBroadcastMessage)
    {
        if (awards is not { Count: > 0 })
        {
            LogUtil.LogError($"The list of awards for {source.Describe()} is empty");
            return;
        }
        foreach (Award award in awards)
        {
            if (string.IsNullOrEmpty(award.Id)) LogUtil.LogError($"An award from {source.Describe()} has no name");
            else if (!ConfigUtil.ConfigItemData.TryGetValue(award.Id, out ConfigItem? item))
                LogUtil.LogError($"The award '{award.Id}' for {source.Describe()} is not in the table of items: add it");
            else if (Util.CheckFloatEquals(award.Count, 0)) LogUtil.LogError($"The award {award.Id} for {source.Describe()} has the count 0");
            else Give(award, item, source, isBroadcastMessage);
        }
        SetUserDataDirty();
        RecordManager.instance.RecordPropChanged(source);
    }

    public void AddProp(Prop? prop)
    {
        if (prop is null) LogUtil.LogError("Can't add an item that is null");
        else if (!UserData.PropData.Props.TryAdd(prop.Id, prop)) LogUtil.LogError($"The player already has a record of {prop.Id}");
        else SetUserDataDirty();
    }

    /// <summary>The player's data for an item; null if the player has never had it.</summary>
    public Prop? GetProp(string itemId) => UserData.PropData.Props.GetValueOrDefault(itemId);

    public int GetItemCount(string itemId) => GetProp(itemId)?.Count ?? 0;

    /// <summary>Whether the player has unlocked an item.</summary>
    public bool IsPropUnlock(string propId) =>
        ConfigUtil.ConfigItemData.TryGetValue(propId, out ConfigItem? item) && UserData.MaxPassLevelId >= item.LevelLimit;

    /// <summary>Whether an item has a time limit instead of a count.</summary>
    public bool IsInfiniteProp(string propId) => ConfigUtil.ConfigItemData.TryGetValue(propId, out ConfigItem? item) && item.IsInfiniteProp == 1;

    /// <summary>Whether an item with a time limit is active, so that it can be used without limit.</summary>
    public bool IsInfinitePorpActive(string propId) =>
        IsInfiniteProp(propId) && IsPropUnlock(propId) && EnergyDataManager.instance.GetInfiniteItemLeftTime(propId) > 0;

    /// <summary>Starts the time of items that have just been unlocked.</summary>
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

    /// <summary>Records that the player has seen the unlocking of an item.</summary>
    public void SetPropFirstUnlock(string propId)
    {
        if (GetProp(propId) is not { } prop)
        {
            LogUtil.LogError($"The player never had {propId}, so its unlocking can't be marked as seen");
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

    /// <summary>Whether the player has a new item of a type.</summary>
    public bool IsHavePropFirstGetByType(int type)
    {
        foreach (Prop prop in UserData.PropData.Props.Values)
        {
            if (!ConfigUtil.ConfigItemData.TryGetValue(prop.Id, out ConfigItem? item))
                LogUtil.LogError($"The player has '{prop.Id}', which is not in the table of items");
            else if (item.Type == type && prop.IsFirstGet) return true;
        }
        return false;
    }

    /// <summary>Seconds of double rewards left.</summary>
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

    /// <summary>Sends a message that rewards are doubled, or no longer doubled.</summary>
    public void DoInfiniteDoubleBuffCheck() =>
        MessageDispatcher.SendMessage(IsDuringInfiniteDoubleBuff() ? DispatcherName.INFINITE_DOUBLEBUFF_START : DispatcherName.INFINITE_DOUBLEBUFF_END);

    /// <summary>Gives the coins promised for allowing notifications, once.</summary>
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
        int count = (int)award.Count, seconds = award.Seconds(), minutes = seconds / 60;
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
        if (prop.Count != before) LogUtil.Log($"{award.Id}: {before} -> {prop.Count} ({source.Describe()})");
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ITEM_COUNT_CHANGED, award.Id);
        if (source == ERecordSundryType.None) return;
        int amount = isInfinite ? minutes : count, remain = prop.Count;
        if (isInfinite)
        {
            // Times left are reported in minutes, except for double rewards, which are reported in seconds like unlimited lives.
            remain = EnergyDataManager.instance.GetInfiniteItemLeftTime(award.Id);
            if (award.Id != ItemId.DoubleBonus) remain /= 60;
        }
        if (amount < 0) RecordManager.instance.RecordConsumeProp(source, award.Id, remain, -amount);
        else RecordManager.instance.RecordGainProp(source, award.Id, amount, remain);
    }
}
