using System.Text.Json.Nodes;

namespace Hedgerow;

/// <summary>Keeps the server's copy of the player's save data up to date while the player is signed in.</summary>
public sealed partial class UserDataManager
{
    /// <summary>The minimum number of seconds between two uploads.</summary>
    const float UploadRate = 5;

    /// <summary>The current run. It ends with the game, or when other save data is loaded.</summary>
    GameRun run = new();

    /// <summary>The server's copy. Fields that only it contains are added to each save.</summary>
    JsonObject? _serverArchieveJsonObject;
    int changes, uploaded = -1;
    float sinceUpload;
    bool isUploading;

    /// <summary>Stores the server's copy. If the text is not a JSON object, saves are no longer merged with one.</summary>
    public void SetServerUserDataJsonObject(string archive) => _serverArchieveJsonObject = JsonHelper.DeserializeObject<JsonObject>(archive);

    /// <summary>Records an upload in the save data. This change alone does not cause another upload.</summary>
    internal void NoteUpload()
    {
        UserData.NoteUpload(run);
        _userDataDirty = true;
    }

    /// <summary>Clears the upload history, so that this save data and other copies no longer count as continuing one another.</summary>
    internal void ForgetUploads()
    {
        run = NewRun();
        (UserData.Runs, UserData.SentBelongings) = ([], []);
    }

    protected override void Update()
    {
        if ((sinceUpload += World.StepTime) >= UploadRate && !isUploading && IsServerBehind) AutoUploadArchive();
    }

    /// <summary>Whether there are changes that the server has not confirmed, and they can be uploaded now.</summary>
    bool IsServerBehind => uploaded != changes && HttpWrapper.instance is { IsLogin: true } && !WebSocketWrapper.instance.IsElsewhere;

    /// <summary>Uploads changes that the server has not confirmed.
    /// After a quiet period, this happens at once, because many players close the game right after a win.</summary>
    void AutoUploadArchive()
    {
        int sent = changes;
        (sinceUpload, isUploading) = (0, true);
        HttpWrapper.instance.RequestUploadArchive(reply =>
        {
            isUploading = false;
            if (reply.status == 0)
            {
                // The first upload tells the server the player's level, so refresh what other players see.
                if (uploaded < 0) WebSocketWrapper.instance.RequestSetMyMemberInfo();
                uploaded = sent;
            }
            else if (reply.status == ProtoResponseBase.Invalid)
            {
                LogUtil.LogWarning("The server doesn't accept the save data. It is uploaded again after the next change");
                uploaded = sent;
            }
            // The server no longer knows the player, so sign in again.
            else if (reply.status == ProtoResponseBase.NotAllowed) HttpWrapper.instance.RenewLogin();
        }, alsoFailed: true);
    }

    /// <summary>Uploads the latest changes before the game ends, because the player may continue on another machine a minute later.</summary>
    void FinishUpload()
    {
        if (!IsServerBehind) return;
        NoteUpload();
        SaveArchive();
        GetArchiveRealTime(static archive =>
            GameManager.instance.Http.RequestOnQuit(new HttpRequestMsg(new Proto_UploadArchiveReq { archive = archive }, typeof(Proto_UploadArchiveResp))));
    }

    static GameRun NewRun() => new() { Id = Guid.NewGuid().ToString("N") };
}
