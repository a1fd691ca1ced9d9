using System.Text.Json.Nodes;

namespace Hedgerow;

/// <summary>The server's copy of the player's record, kept up to date while the player is signed in.</summary>
public sealed partial class UserDataManager
{
    /// <summary>Seconds between two uploads, at least.</summary>
    const float UploadRate = 5;

    /// <summary>It ends with the game, or when another record takes the place of the player's.</summary>
    GameRun run = new();

    /// <summary>What the server's copy holds beyond the player's own record goes into every save.</summary>
    JsonObject? _serverArchieveJsonObject;
    int changes, uploaded = -1;
    float sinceUpload;
    bool isUploading;

    /// <summary>Keeps the server's copy of the record; a text that holds none ends the merging.</summary>
    public void SetServerUserDataJsonObject(string archive) => _serverArchieveJsonObject = JsonHelper.DeserializeObject<JsonObject>(archive);

    /// <summary>Notes in the record that it is sent to the server. That alone is no reason to send it again.</summary>
    internal void NoteUpload()
    {
        UserData.NoteUpload(run);
        _userDataDirty = true;
    }

    /// <summary>From here on the record goes on from no other, and no other from it.</summary>
    internal void ForgetUploads()
    {
        run = NewRun();
        (UserData.Runs, UserData.SentBelongings) = ([], []);
    }

    protected override void Update()
    {
        if ((sinceUpload += World.StepTime) >= UploadRate && !isUploading && IsServerBehind) AutoUploadArchive();
    }

    /// <summary>The record has changed since the server confirmed one, and it can be told.</summary>
    bool IsServerBehind => uploaded != changes && HttpWrapper.instance is { IsLogin: true } && !WebSocketWrapper.instance.IsElsewhere;

    /// <summary>Gives the server a record that has changed since it confirmed one.
    /// It does so at once after a quiet time: many close the game right after a win.</summary>
    void AutoUploadArchive()
    {
        int sent = changes;
        (sinceUpload, isUploading) = (0, true);
        HttpWrapper.instance.RequestUploadArchive(reply =>
        {
            isUploading = false;
            if (reply.status == 0)
            {
                // Others see the levels that are in the record.
                if (uploaded < 0) WebSocketWrapper.instance.RequestSetMyMemberInfo();
                uploaded = sent;
            }
            // A server that has forgotten the player is told anew.
            else if (reply.status == ProtoResponseBase.NotAllowed) HttpWrapper.instance.RequestLogin();
        }, alsoFailed: true);
    }

    /// <summary>The player may go on at another machine in a minute: the server gets what it does not have yet before the game ends.</summary>
    void FinishUpload()
    {
        if (!IsServerBehind) return;
        NoteUpload();
        SaveArchive();
        GetArchiveRealTime(static archive =>
            GameManager.instance.Http.RequestLast(new HttpRequestMsg(new Proto_UploadArchiveReq { archive = archive }, typeof(ProtoResponseBase))));
    }

    static GameRun NewRun() => new() { Id = Guid.NewGuid().ToString("N") };
}
