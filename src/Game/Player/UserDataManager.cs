namespace Hedgerow;

/// <summary>Owns the player's record: every change of it goes through here and is saved in the same frame.</summary>
public sealed partial class UserDataManager : SingletonBehaviour<UserDataManager>
{
    bool _userDataDirty, isUnread;

    public UserData UserData { get; private set; } = new();

    /// <summary>Reads the save, or begins a new one where there is none.</summary>
    public void LoadUserData()
    {
        isUnread = !SavedRecord.TryRead(PathTool.UserDataPath, out UserData? saved) || Preferences.IsUnread;
        if (isUnread) return;
        if (saved is null)
        {
            LogUtil.Log("There is no save: a new player begins");
            CreateNewUserData("");
            return;
        }
        bool isOld = saved.Settings.Count == 0;
        if (isOld) saved.Settings = MemoryHelper.Old;
        // They stay in their old place until the record that holds them lies on the disk.
        else MemoryHelper.ForgetOld();
        LoadUserData(saved, save: isOld);
        if (isOld) TakeOldDoubleBuff();
    }

    /// <summary>Goes on once the player's files could be read. While they can't, the player is asked what to do, and nothing is written over them.</summary>
    public void WhenRead(Action goOn)
    {
        if (!isUnread && !Preferences.IsUnread)
        {
            goOn();
            return;
        }
        Permanent_Tips.instance.ShowCloseBtn(false);
        Permanent_Tips.instance.Show("common_notice", "save_unread", () =>
        {
            Permanent_Tips.instance.ShowCloseBtn(true);
            // Those that were read may hold changes that are still on their way to the disk.
            if (Preferences.IsUnread) Preferences.ReadAgain();
            LoadUserData();
            WhenRead(goOn);
        }, GameManager.instance.QuitGame, "common_again", "common_quit");
    }

    /// <summary>Puts a record in the place of the player's.</summary>
    public void LoadUserData(UserData? data, bool save)
    {
        if (data is null)
        {
            LogUtil.LogError("The player's record can't be replaced by nothing");
            return;
        }
        UserData = data;
        (run, isUploading) = (NewRun(), false);
        data.SetDefaultHeadInfo();
        MemoryHelper.DoSomeThingOnGameStart();
        TimeManager.instance?.DoNewDayCheck();
        TakeOwedLife();
        SetEnergyDataManagerData();
        CheckNotificationGoldGive();
        DoInfiniteDoubleBuffCheck();
        if (save) SetUserDataDirty();
    }

    public void CreateNewUserData(string userId)
    {
        var data = new UserData();
        data.SetDefaultData();
        data.UserId = userId;
        LoadUserData(data, save: true);
    }

    /// <summary>Begins anew as the same player.</summary>
    public void DeleteArchiveRetainUserId() => CreateNewUserData(UserData.UserId ?? "");

    public void SetUserId(string id)
    {
        UserData.UserId = id;
        SetUserDataDirty();
    }

    /// <summary>Has the record saved at the end of this frame. Whoever changes it directly must call this.</summary>
    public void SetUserDataDirty()
    {
        _userDataDirty = true;
        changes++;
    }

    /// <summary>Keeps a setting in the record, or takes it out.</summary>
    internal void SetSetting(string key, string? value)
    {
        if (UserData.Settings.GetValueOrDefault(key) == value) return;
        if (value is null) UserData.Settings.Remove(key);
        else UserData.Settings[key] = value;
        SetUserDataDirty();
    }

    /// <summary>Saves the record if it has changed.</summary>
    public void SaveArchive()
    {
        if (!_userDataDirty || isUnread) return;
        _userDataDirty = false;
        GetArchiveRealTime(static archive =>
        {
            if (archive.Length > 0) FileHelper.WriteStringToFileAsync(PathTool.UserDataPath, archive, keepLast: true);
            else LogUtil.LogError("The player's record can't be written as JSON: nothing was saved");
        });
    }

    /// <summary>Hands over the record as it is saved, with what the server's copy holds beyond it.</summary>
    public void GetArchiveRealTime(Action<string> onComplete)
    {
        // Written here and now: a worker would read the record while the game goes on changing it.
        object? archive = _serverArchieveJsonObject is null ? UserData : JsonHelper.ConvertObjectToJTokenWithOldJToken(UserData, _serverArchieveJsonObject);
        onComplete(JsonHelper.SerializeObject(archive));
    }

    protected override void Created()
    {
        base.Created();
        if (GameManager.instance.Exists()) GameManager.instance.HandleOnQuit += () =>
        {
            SaveArchive();
            FinishUpload();
        };
        InitEnergyConfig();
        LoadUserData();
    }

    protected override void LateUpdate() => SaveArchive();
}
