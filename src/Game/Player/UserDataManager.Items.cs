namespace Hedgerow;

/// <summary>Coins and items: how they come and go.</summary>
public sealed partial class UserDataManager
{
    const string INFINITE_DOUBLEBUFF_RECOVERY_TIMER = nameof(INFINITE_DOUBLEBUFF_RECOVERY_TIMER);
    const int SecondsPerHour = 3600, MinutesPerHour = 60;

    public bool IsGoldEnough(int gold) => UserData.Gold >= gold;

    public void ChangeGold(int change, ERecordSundryType source, bool isBroadcastMessage) => ChangeGold(change, source, "", 0, isBroadcastMessage);

    /// <summary>Adds coins or takes them. More than there are can't be taken: then nothing happens.</summary>
    /// <param name="source">What for; <see cref="ERecordSundryType.None"/> is not reported.</param>
    /// <param name="itemId">What was bought, for the report.</param>
    public void ChangeGold(int change, ERecordSundryType source, string itemId, int count, bool isBroadcastMessage)
    {
        if (change == 0) return;
        LogUtil.LogFormat("修改金币,  UserData.Gold = {0},change = {1}", UserData.Gold, change);
        int remain = UserData.Gold + change;
        if (remain < 0)
        {
            LogUtil.LogError(GString.Format("修改金币错误,修改金币后,自身金币会成负数!UserData.Gold = {0},change = {1}", UserData.Gold, change));
            return;
        }
        UserData.Gold = remain;
        SetUserDataDirty();
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.GOLD_CHANGE, change);
        if (source == ERecordSundryType.None) return;
        if (change < 0) RecordManager.instance.RecordConsumeGold(source, -change, remain, itemId, count);
        else RecordManager.instance.RecordGainGold(source, change, remain);
    }

    public void ChangePropCount(string propStr, ERecordSundryType source, bool isBroadcastMessage)
    {
        if (string.IsNullOrEmpty(propStr)) LogUtil.LogError("ChangePropCount失败,propStr为空!");
        else ChangePropCount(CommonHelper.ConvertAwards(propStr), source, isBroadcastMessage);
    }

    public void ChangePropCount(string propId, float changeCount, ERecordSundryType source, bool isBroadcastMessage) =>
        ChangePropCount(new Award(propId, changeCount), source, isBroadcastMessage);

    public void ChangePropCount(Award award, ERecordSundryType source, bool isBroadcastMessage) => ChangePropCount([award], source, isBroadcastMessage);

    /// <summary>Gives awards to the player; those with a count below 0 are taken. One that is wrong is logged and holds up no other.</summary>
    /// <param name="source">What for; <see cref="ERecordSundryType.None"/> is not reported.</param>
    public void ChangePropCount(List<Award>? awards, ERecordSundryType source, bool isBroadcastMessage)
    {
        if (awards is not { Count: > 0 })
        {
            LogUtil.LogError("ChangePropCount失败,奖励列表ls为空!");
            return;
        }
        foreach (Award award in awards)
        {
            if (string.IsNullOrEmpty(award.Id)) LogUtil.LogError("修改道具数量失败,propId为空!");
            else if (!ConfigUtil.ConfigItemData.TryGetValue(award.Id, out ConfigItem? item)) LogUtil.LogError($"修改道具数量失败,{award.Id}在道具表里不存在!!!");
            else if (Util.CheckFloatEquals(award.Count, 0)) LogUtil.LogError(GString.Format("修改道具数量失败,修改数量不合法,propId = {0},changeCount = {1}", award.Id, award.Count));
            else Give(award, item, source, isBroadcastMessage);
        }
        SetUserDataDirty();
        RecordManager.instance.RecordPropChanged(source);
    }

    public void AddProp(Prop? prop)
    {
        if (prop is null) LogUtil.LogError("AddProp error,prop is null!");
        else if (!UserData.PropData.Props.TryAdd(prop.Id, prop)) LogUtil.LogError("AddProp error,prop is exist,prop.Id = " + prop.Id);
        else SetUserDataDirty();
    }

    /// <summary>The player's record of an item; none for one that the player never had.</summary>
    public Prop? GetProp(string itemId) => UserData.PropData.Props.GetValueOrDefault(itemId);

    public int GetItemCount(string itemId) => GetProp(itemId)?.Count ?? 0;

    /// <summary>Whether the player has come far enough to use an item.</summary>
    public bool IsPropUnlock(string propId) => ConfigUtil.ConfigItemData.TryGetValue(propId, out ConfigItem? item) && UserData.MaxPassLevelId >= item.LevelLimit;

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
            LogUtil.LogFormat("解锁无限道具，item.Id = {0},item.Count = {1}", prop.Id, prop.Count);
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
            LogUtil.LogError("SetPropFirstUnlock error,itemData is null.");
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
            if (!ConfigUtil.ConfigItemData.TryGetValue(prop.Id, out ConfigItem? item)) LogUtil.LogError($"获取 道具第一次获得 失败,{prop.Id}在道具表里不存在!!!");
            else if (item.Type == type && prop.IsFirstGet) return true;
        }
        return false;
    }

    /// <summary>Seconds for which the player goes on getting double rewards.</summary>
    public long GetInfiniteDoubleBuffCountdown() => CustomTimer.instance.GetLeftTime(INFINITE_DOUBLEBUFF_RECOVERY_TIMER);

    public bool IsDuringInfiniteDoubleBuff() => GetInfiniteDoubleBuffCountdown() > 0;

    public void SetInfiniteDoubleBuffLeftTime(long leftTime)
    {
        LogUtil.LogFormat("SetInfiniteDoubleBuffLeftTime,leftTime = {0}", leftTime);
        if (leftTime > 0) CustomTimer.instance.SetTimerListener(INFINITE_DOUBLEBUFF_RECOVERY_TIMER, leftTime);
        else CustomTimer.instance.RemoveTimer(INFINITE_DOUBLEBUFF_RECOVERY_TIMER);
        MessageDispatcher.SendMessage(leftTime > 0 ? DispatcherName.INFINITE_DOUBLEBUFF_START : DispatcherName.INFINITE_DOUBLEBUFF_END);
    }

    public void AddInfiniteDoubleBuffLeftTime(long leftTime)
    {
        LogUtil.LogFormat("AddInfiniteDoubleBuffLeftTime,leftTime = {0}", leftTime);
        if (CustomTimer.instance.ExistTimer(INFINITE_DOUBLEBUFF_RECOVERY_TIMER)) CustomTimer.instance.AddTime(INFINITE_DOUBLEBUFF_RECOVERY_TIMER, leftTime);
        else SetInfiniteDoubleBuffLeftTime(leftTime);
    }

    /// <summary>Tells everybody whether rewards are doubled.</summary>
    public void DoInfiniteDoubleBuffCheck() => SetInfiniteDoubleBuffLeftTime(GetInfiniteDoubleBuffCountdown());

    /// <summary>Gives the coins that were promised for allowing notices, once.</summary>
    public void CheckNotificationGoldGive()
    {
        if (!MemoryHelper.GetGiveNotificationAwardTag() || !PermissionManager.IsNotificationEnabled || UserData.Record.IsOpendNotificationPermission) return;
        LogUtil.Log("firstOpenNotificationPermission!!!");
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
        LogUtil.LogFormat("修改道具数量,propId = {0},changeCount = {1}", award.Id, award.Count);
        int count = (int)award.Count, seconds = (int)(award.Count * SecondsPerHour), minutes = (int)(award.Count * MinutesPerHour);
        switch (award.Id)
        {
            case "Gold":
                ChangeGold(count, source, isBroadcastMessage);
                return;
            case "Energy":
                ChangeEnergy(count, source, isBroadcastMessage);
                return;
            case InfiniteEnergy:
                MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_ENERGE_PAUSE, isBroadcastMessage);
                AddInfiniteEnergyLeftTime(seconds);
                if (source != ERecordSundryType.None) RecordManager.instance.RecordGainProp(source, award.Id, minutes, (int)GetInfiniteEnergyCountdown());
                return;
            case "InfiniteDoubleBuff":
                AddInfiniteDoubleBuffLeftTime(seconds);
                if (source != ERecordSundryType.None) RecordManager.instance.RecordGainProp(source, award.Id, minutes, (int)GetInfiniteDoubleBuffCountdown());
                return;
        }
        if (GetProp(award.Id) is not { } prop)
        {
            LogUtil.Log("第一次获得道具 " + award.Id);
            UserData.PropData.Props[award.Id] = prop = new Prop { Id = award.Id, IsFirstGet = true };
        }
        bool isInfinite = item.IsInfiniteProp == 1;
        if (isInfinite && IsPropUnlock(award.Id)) EnergyDataManager.instance.AddInfiniteItemTime(award.Id, seconds);
        else prop.Count = (int)Math.Clamp((long)prop.Count + (isInfinite ? seconds : count), 0, int.MaxValue);
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ITEM_COUNT_CHANGED, award.Id);
        if (source == ERecordSundryType.None) return;
        int remain = isInfinite ? EnergyDataManager.instance.GetInfiniteItemLeftTime(award.Id) / 60 : prop.Count, amount = isInfinite ? minutes : count;
        if (amount < 0) RecordManager.instance.RecordConsumeProp(source, award.Id, remain, -amount);
        else RecordManager.instance.RecordGainProp(source, award.Id, amount, remain);
    }
}
