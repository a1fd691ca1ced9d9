namespace Hedgerow;

/// <summary>Owns the player's save data. All changes go through this class and are saved in the same frame.</summary>
[AutoCreateAfterResourcesInit(Priority = 30)]
public sealed partial class UserDataManager : SingletonBehaviour<UserDataManager>
{
    bool _userDataDirty, isUnread;

    public UserData UserData { get; private set; } = new();

    /// <summary>Reads the save file, or creates a new player if there is none.</summary>
    public void LoadUserData()
    {
        isUnread = !ProtectedFile.TryRead(PathTool.UserDataPath, out UserData? saved) || Preferences.IsUnreadable;
        if (isUnread) return;
        // The server's copy may belong to another player, whose data must not get into this one's saves.
        _serverArchieveJsonObject = null;
        if (saved is null)
        {
            LogUtil.Log("There is no save: creating a new player");
            CreateNewUserData("");
            return;
        }
        LoadUserData(saved, save: false);
    }

    /// <summary>Continues once the player's files have been read. If that fails, the player can retry or quit, and nothing is written over the files.</summary>
    public void WhenFilesRead(Action goOn)
    {
        if (!isUnread && !Preferences.IsUnreadable)
        {
            goOn();
            return;
        }
        Permanent_Tips.instance.ShowCloseBtn(false);
        Permanent_Tips.instance.Show("common_notice", "save_unread", () =>
        {
            Permanent_Tips.instance.ShowCloseBtn(true);
            // If the preferences were read successfully, keep them: they may contain changes that are not on disk yet.
            if (Preferences.IsUnreadable) Preferences.ReadAgain();
            LoadUserData();
            WhenFilesRead(goOn);
        }, GameManager.instance.QuitGame, "common_again", "common_quit");
    }

    /// <summary>Replaces the player's save data.</summary>
    public void LoadUserData(UserData? data, bool save)
    {
        if (data is null)
        {
            LogUtil.LogError("The player's record can't be replaced by null");
            return;
        }
        UserData = data;
        (run, isUploading) = (NewRun(), false);
        data.DoUserNewDataCheck();
        MemoryHelper.DoSomeThingOnGameStart();
        TimeManager.instance?.DoNewDayCheck();
        DeductPendingLife();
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

    /// <summary>Starts over with the same player id.</summary>
    public void DeleteArchiveRetainUserId() => CreateNewUserData(UserData.UserId ?? "");

    /// <summary>Starts over with the player id from the latest sign-in.</summary>
    public void DeleteArchiveAndUseServerUserId() => CreateNewUserData(HttpWrapper.instance.ServerUserId);

    public void SetUserId(string id)
    {
        UserData.UserId = id;
        SetUserDataDirty();
    }

    /// <summary>Marks the save data to be saved at the end of this frame. Must be called after changing it directly.</summary>
    public void SetUserDataDirty()
    {
        _userDataDirty = true;
        changes++;
    }

    /// <summary>Stores a setting in the save data, or removes it if the value is null.</summary>
    internal void SetSetting(string key, string? value)
    {
        if (UserData.Settings.GetValueOrDefault(key) == value) return;
        if (value is null) UserData.Settings.Remove(key);
        else UserData.Settings[key] = value;
        SetUserDataDirty();
    }

    /// <summary>Saves the data if it has changed.</summary>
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

    /// <summary>Passes on the save data as JSON, including fields that only the server's copy has.</summary>
    public void GetArchiveRealTime(Action<string> onComplete)
    {
        // Serialised on the main thread: on a worker, the data could change meanwhile.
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
