namespace Hedgerow;

/// <summary>Who the player is, and what happened over all their time.</summary>
public sealed partial class UserDataManager
{
    public string GetDefaultHead() => ConfigUtil.ConfigGlobalData["InitHead"].Value;

    public string GetUserHead() => UserData.Head.CurrentHead is { Length: > 0 } head ? head : GetDefaultHead();

    public void ChooseHead(string id)
    {
        if (id == UserData.Head.CurrentHead) return;
        UserData.Head.CurrentHead = id;
        SetUserDataDirty();
        HttpWrapper.instance?.OnUserInfoChanged();
    }

    public void SetDefaultHeadInfo() => ChooseHead(GetDefaultHead());

    /// <summary>What a player is called who has chosen no name, in the language of whoever reads it.</summary>
    public string GetUserDefaultName() => GameManager.instance.Localize.GetLocalizeValue("player_default_name");

    public string GetUserNameOrDefaultName() => IsNameChosen(UserData.UserName) ? UserData.UserName! : GetUserDefaultName();

    /// <summary>Whether a name is a player's own; records begin with the one in the settings.</summary>
    public static bool IsNameChosen(string? name) => !string.IsNullOrEmpty(name) && name != ConfigUtil.ConfigGlobalData["UserDefaultName"].Value;

    /// <param name="isChosen">Whether the player has chosen it, so that nobody asks for one again.</param>
    public void SetUserName(string name, bool isChosen = true)
    {
        UserData.UserName = name;
        UserData.Record.IsChangedUserName |= isChosen;
        SetUserDataDirty();
        HttpWrapper.instance?.OnUserInfoChanged();
    }

    /// <summary>Notes the day of a login.</summary>
    public void SetUserLoginDayData()
    {
        LoginDateData logins = UserData.LoginDateData;
        long now = ServerTimeManager.instance.CurrrentTimeStamp, last = logins.LastLoginTimeStamp / TimeSpan.SecondsPerDay;
        if (last >= ServerTimeManager.instance.Today) return;
        if (last == 0) logins.FirstLoginTimeStamp = now;
        logins.LastLoginTimeStamp = now;
        SetUserDataDirty();
    }

    /// <summary>Notes when the game was started for the first time.</summary>
    public void OnLaunchGame()
    {
        if (UserData.Record.FirstLaunchedGameTime > 0) return;
        UserData.Record.FirstLaunchedGameTime = TimeManager.instance.NowTimestamp;
        SetUserDataDirty();
    }

    /// <summary>Counts an account that the player has signed in with.</summary>
    public void BindSocial(ESocialType type)
    {
        RecordData record = UserData.Record;
        switch (type)
        {
            case ESocialType.facebook: record.BindFBTimes++; break;
            case ESocialType.apple: record.BindAppleTimes++; break;
            default: return;
        }
        SetUserDataDirty();
    }

    public int GetSocialBindTimes(ESocialType type)
    {
        if (type == ESocialType.facebook) return UserData.Record.BindFBTimes;
        if (type == ESocialType.apple) return UserData.Record.BindAppleTimes;
        LogUtil.LogError($"Nobody can sign in with an account of the kind {type}");
        return 0;
    }

    /// <summary>Counts a film that was watched for a reward.</summary>
    public void OnRewardAdsSuccess()
    {
        UserData.Record.PlayedRewardAdsTimes++;
        SetUserDataDirty();
    }

    public float GetTotalPaid() => UserData.Total_Paid;

    /// <summary>Notes what the player has paid in all.</summary>
    public void SetTotalPaid(float total)
    {
        if (UserData.Total_Paid == total) return;
        LogUtil.Log($"Paid in all: {UserData.Total_Paid:0.00} -> {total:0.00}");
        UserData.Total_Paid = total;
        SetUserDataDirty();
    }

    /// <summary>Notes that the player has bought something; that is never taken back.</summary>
    public void SetChargeState(bool hasCharged)
    {
        if (!hasCharged || UserData.HasCharged) return;
        UserData.HasCharged = true;
        SetUserDataDirty();
    }
}
