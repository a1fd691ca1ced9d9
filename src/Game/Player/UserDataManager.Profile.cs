namespace Hedgerow;

/// <summary>The player's profile and statistics.</summary>
public sealed partial class UserDataManager
{
    public string GetDefaultHead() => ConfigUtil.ConfigGlobalData["InitHead"].Value;

    public string GetUserHead() => UserData.Head.CurrentHead is { Length: > 0 } head ? head : GetDefaultHead();

    public void ChooseHead(string id)
    {
        if (id == UserData.Head.CurrentHead) return;
        UserData.Head.CurrentHead = id;
        SetUserDataDirty();
        OnUserInfoChanged();
    }

    /// <summary>Sends the name and avatar to the server and the team.</summary>
    public void OnUserInfoChanged() => HttpWrapper.instance?.OnUserInfoChanged();

    public void SetDefaultHeadInfo() => ChooseHead(GetDefaultHead());

    /// <summary>The name shown for players who have not chosen one, in the current language.</summary>
    public string GetUserDefaultName() => GameManager.instance.Localize.GetLocalizeValue("player_default_name");

    public string GetUserNameOrDefaultName() => IsNameChosen(UserData.UserName) ? UserData.UserName! : GetUserDefaultName();

    /// <summary>Whether a name was chosen by the player. New save data contains the default name from the settings.</summary>
    public static bool IsNameChosen(string? name) => !string.IsNullOrEmpty(name) && name != ConfigUtil.ConfigGlobalData["UserDefaultName"].Value;

    /// <param name="isChosen">Whether the player has chosen it, so that they are not asked for one again.</param>
    public void SetUserName(string name, bool isChosen = true)
    {
        UserData.UserName = name;
        UserData.Record.IsChangedUserName |= isChosen;
        SetUserDataDirty();
        OnUserInfoChanged();
    }

    /// <summary>Records the day of a login.</summary>
    public void SetUserLoginDayData()
    {
        LoginDateData logins = UserData.LoginDateData;
        long now = ServerTimeManager.instance.CurrrentTimeStamp, last = logins.LastLoginTimeStamp / TimeSpan.SecondsPerDay;
        if (last == ServerTimeManager.instance.Today) return;
        if (last == 0) logins.FirstLoginTimeStamp = now;
        logins.LastLoginTimeStamp = now;
        SetUserDataDirty();
    }

    /// <summary>Records the time of the first start.</summary>
    public void OnLaunchGame()
    {
        if (UserData.Record.FirstLaunchedGameTime > 0) return;
        UserData.Record.FirstLaunchedGameTime = TimeManager.instance.NowTimestamp;
        SetUserDataDirty();
    }

    /// <summary>Counts a sign-in with an account.</summary>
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

    public void OnFbBindSuccess() => BindSocial(ESocialType.facebook);

    public int GetSocialBindTimes(ESocialType type)
    {
        if (type == ESocialType.facebook) return UserData.Record.BindFBTimes;
        if (type == ESocialType.apple) return UserData.Record.BindAppleTimes;
        LogUtil.LogError($"Signing in with accounts of type {type} is not supported");
        return 0;
    }

    /// <summary>Counts a film watched for a reward.</summary>
    public void OnRewardAdsSuccess()
    {
        UserData.Record.PlayedRewardAdsTimes++;
        SetUserDataDirty();
    }

    public float GetTotalPaid() => UserData.Total_Paid;

    /// <summary>Records the total amount that the player has paid.</summary>
    public void SetTotalPaid(float total)
    {
        if (UserData.Total_Paid == total) return;
        LogUtil.Log($"Total paid: {UserData.Total_Paid:0.00} -> {total:0.00}");
        UserData.Total_Paid = total;
        SetUserDataDirty();
    }

    /// <summary>Records that the player has bought something. This can't be undone.</summary>
    public void SetChargeState(bool hasCharged)
    {
        if (!hasCharged || UserData.HasCharged) return;
        UserData.HasCharged = true;
        SetUserDataDirty();
    }
}
