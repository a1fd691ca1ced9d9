using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Hedgerow;

/// <summary>The server's copy of the player's record, kept up to date while the player is signed in.</summary>
public sealed partial class UserDataManager
{
    const float UploadRate = 5;

    /// <summary>Runs that a record remembers: the server may have gone back to an earlier copy.</summary>
    const int MostRuns = 20;

    readonly GameRun run = new() { Id = Guid.NewGuid().ToString("N") };

    /// <summary>What the server's copy holds beyond the player's own record goes into every save.</summary>
    JsonObject? _serverArchieveJsonObject;
    int changes, uploaded = -1;
    float sinceUpload;
    bool isUploading;

    /// <summary>Whether the server's copy goes on from all that the player owns here.</summary>
    public bool IsIn(UserData server) => MemoryHelper.GetBelongingsOnServer() == Belongings && server.GoesOnFrom(JsonHelper.DeserializeObject<GameRun>(MemoryHelper.GetRunOnServer()));

    /// <summary>What the player would miss, as a digest: levels, coins and helpers.</summary>
    internal string Belongings => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{UserData.MaxPassLevelId.Value} {UserData.Gold.Value} {JsonHelper.SerializeObject(UserData.PropData)}")));

    /// <summary>Keeps the server's copy of the record; a text that holds none ends the merging.</summary>
    public void SetServerUserDataJsonObject(string archive) => _serverArchieveJsonObject = JsonHelper.DeserializeObject<JsonObject>(archive);

    /// <summary>Writes into the record that it is sent to the server, and tells what was written. That alone is no reason to send it again.</summary>
    internal string CountUpload()
    {
        UserData.Runs.RemoveAll(sent => sent.Id == run.Id);
        UserData.Runs.Add(run);
        if (UserData.Runs.Count > MostRuns) UserData.Runs.RemoveAt(0);
        run.Uploads++;
        _userDataDirty = true;
        return JsonHelper.SerializeObject(run);
    }

    protected override void Update()
    {
        if ((sinceUpload += World.StepTime) < UploadRate) return;
        sinceUpload = 0;
        AutoUploadArchive();
    }

    /// <summary>Gives the server a record that has changed since it confirmed one.</summary>
    void AutoUploadArchive()
    {
        if (isUploading || uploaded == changes || HttpWrapper.instance is not { IsLogin: true } server || WebSocketWrapper.instance.IsElsewhere) return;
        int sent = changes;
        isUploading = true;
        server.RequestUploadArchive(reply =>
        {
            isUploading = false;
            if (reply.status == 0) uploaded = sent;
            // A server that has forgotten the player is told anew.
            else if (reply.status == ProtoResponseBase.NotAllowed) server.RequestLogin();
        }, alsoFailed: true);
    }
}
