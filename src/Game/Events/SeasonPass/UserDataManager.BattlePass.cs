namespace Hedgerow;

/// <summary>The player's progress in the season pass.</summary>
public sealed partial class UserDataManager
{
    UserActivityInfo_BattlePass? BattlePass => GetUserActivityInfo<UserActivityInfo_BattlePass>(EActivityType.BattlePass);

    /// <summary>Returns the current record, whatever run it belongs to. If there is none, creates one for the given run.</summary>
    public UserActivityInfo_BattlePass GetBattlePassActivityData(int cycling) =>
        BattlePass ?? Begin(EActivityType.BattlePass, new UserActivityInfo_BattlePass { cycling = cycling });

    public UserActivityInfo_BattlePass? GetBattlePassActivityData() => BattlePass;

    public UserActivityInfo_BattlePass? GetBattlePassActivityDataIgnoreNull(int cycling) =>
        GetUserActivityInfo<UserActivityInfo_BattlePass>(EActivityType.BattlePass, cycling);

    public void SetBattlePassActivityData(UserActivityInfo_BattlePass info)
    {
        SetUserActivityInfo(EActivityType.BattlePass, info);
        SetEnergyRecoverMax();
    }

    public bool IsShowedBattlePassGuide() => BattlePass?.IsShowedBattlePassGuide ?? true;

    public void SetIsShowedBattlePassGuide(bool isShowed) => Change(BattlePass, info => info.IsShowedBattlePassGuide = isShowed);

    public bool GetClaimBattlePassFinalAwardState() => BattlePass?.IsClaimedFinalAward ?? false;

    public void ClaimBattlePassFinalAward(bool isClaimed = true) => Change(BattlePass, info => info.IsClaimedFinalAward = isClaimed);

    public bool IsCanShowBattlePassBuyAwardAni() => BattlePass?.IsShowBattlePassBuyAwardAni ?? false;

    public void SetShowBattlePassBuyAwardAni(bool isShow) => Change(BattlePass, info => info.IsShowBattlePassBuyAwardAni = isShow);

    public void SetNeedShowBattlePassUnlockAni(bool isNeeded) => Change(BattlePass, info => info.IsNeedShowBattlePassUnlockAni = isNeeded);

    public void AddBattlePassActivityCount(int count) => Change(BattlePass, info => info.CurCount += count);

    public void SetBattlePassActivityCount(int count) => Change(BattlePass, info => info.LastCount = info.CurCount = count);

    /// <summary>Marks the actual count as shown to the player.</summary>
    public void BattlePassActivityCountClaimed() => Change(BattlePass, static info => info.LastCount = info.CurCount);

    public int GetBattlePassActivityCurCount(int cycling) => GetBattlePassActivityDataIgnoreNull(cycling)?.CurCount ?? 0;

    /// <summary>Marks the award of a level as claimed. Returns false if it already was.</summary>
    public bool ClaimBattlePassProgressAward(int level, bool isFree)
    {
        List<int>? claimed = isFree ? BattlePass?.ClaimedFreeAward : BattlePass?.ClaimedBattlePassAward;
        if (claimed is null || claimed.Contains(level)) return false;
        claimed.Add(level);
        SetUserDataDirty();
        return true;
    }

    /// <summary>Whether the player has the pass.</summary>
    public bool GetBattlePassActivityPassState() => BattlePass?.is_pass ?? false;

    /// <summary>Whether the second row of awards is unlocked, which also raises the maximum number of lives:
    /// for players who have the pass, and in a season chosen in the developer panel.</summary>
    public bool IsBattlePassActivate => BattlePass is { } season && (season.is_pass || season.cycling == MemoryHelper.GetBattlePassActivityPassCycling());

    /// <summary>Gives the player the pass or removes it. The pass raises the maximum number of lives and refills them once.</summary>
    public void SetBattlePassActivityPassState(bool isPass)
    {
        UserActivityInfo_BattlePass pass = GetBattlePassActivityData(cycling: 0);
        bool before = pass.is_pass;
        pass.is_pass = isPass && !pass.IsClaimedFinalAward;
        SetUserDataDirty();
        if (pass.is_pass == before) return;
        SetEnergyRecoverMax();
        if (pass.is_pass) FillEnergy(ERecordSundryType.体力获得_购买通行证后恢复满体力, isBroadcastMessage: true);
    }

    public void JoinBattlePassActivity()
    {
        if (UserData.IsJoinedBattlePassActivity) return;
        UserData.IsJoinedBattlePassActivity = true;
        SetUserDataDirty();
    }
}
