using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>Who plays, on which machines, and their records.
/// A machine's id is its password: only its digest is kept, and a player's id counts only together with it, or with the token of an account.</summary>
sealed class Accounts(Store store, Channels channels, Strangers strangers)
{
    public const int LongestId = 100;
    const int LongestName = 40;

    /// <summary>Bytes of a record. That of somebody who has passed every level takes less than half of it.</summary>
    const int LongestRecord = 1 << 18;

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS accounts (user_id TEXT PRIMARY KEY, device TEXT NOT NULL,
                name TEXT, avatar TEXT, archive TEXT NOT NULL DEFAULT '') WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS devices (device TEXT, user_id TEXT, is_current INT NOT NULL, PRIMARY KEY (device, user_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS devices_of ON devices (user_id);
            CREATE TABLE IF NOT EXISTS readers (user_id TEXT, device TEXT, PRIMARY KEY (user_id, device)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS readers_by_device ON readers (device);
            """);
        server.Answer<Proto_LoginReq, Proto_LoginResp>(Login);
        server.Answer<Proto_ResolveConflictReq, ProtoResponseBase>(Choose);
        server.Answer<Proto_UploadArchiveReq, ProtoResponseBase>(Upload);
        server.Answer<Proto_UpdateUserInfoReq, ProtoResponseBase>(SetInfo);
        server.Answer<Proto_ServerTimeReq, Proto_ServerTimeResp>(static _ => Task.FromResult(new Proto_ServerTimeResp
        {
            status = 0, server_timestamp = Clock.Now.ToUnixTimeMilliseconds(),
        }));
    }

    /// <summary>The player who asks, if the machine or the account is theirs.</summary>
    public static string PlayerOf(Database db, ProtoReqBase request) =>
        request.user_id is { Length: > 0 } id && CurrentOf(db, request.device_id, request.social_token) == id ? id : throw new Refusal(Refusal.NotAllowed);

    /// <summary>The player on a machine: that of the account that is signed in there, else the machine's own.</summary>
    public static string? CurrentOf(Database db, string? device, string? token = null) => token is { Length: > 0 } ? GardenAccounts.PlayerOf(db, token)
        : db.Read($"SELECT user_id FROM devices WHERE device = {DigestOf(device)} AND is_current = 1", row => row.GetString(0)).FirstOrDefault();

    /// <summary>Whether a machine has signed in since another one changed the player's record.</summary>
    public static bool HasSeen(Database db, string player, string device) =>
        db.Read($"SELECT 1 FROM readers WHERE user_id = {player} AND device = {device}", static _ => true).Count > 0;

    /// <summary>Makes a new player.</summary>
    /// <param name="isOfMachine">Whether the machine is enough to find them again.</param>
    public static string Begin(Database db, string device, bool isOfMachine = true)
    {
        string id = Guid.NewGuid().ToString("N");
        db.Run($"INSERT INTO accounts (user_id, device) VALUES ({id}, {DigestOf(device)})");
        if (isOfMachine) db.Run($"INSERT INTO devices VALUES ({DigestOf(device)}, {id}, 1)");
        Strangers.Meet(db, id);
        return id;
    }

    /// <summary>What a player has that others see at once.</summary>
    public static int TagOf(Database db, string player) => (Shop.IsVip(db, player) ? UserTag.Vip : 0) | (SeasonPass.Of(db, player) is null ? 0 : UserTag.Pass);

    public static string DigestOf(string? device) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(device ?? "")));

    /// <summary>What was kept stays as it is: the game compares it with its own record and says what shall be.</summary>
    Task<Proto_LoginResp> Login(Proto_LoginReq request, string address) => store.Do(db =>
    {
        bool hasAccount = !string.IsNullOrEmpty(request.social_token);
        if (!string.IsNullOrEmpty(request.former_device_id)) Rename(db, DigestOf(request.former_device_id), DigestOf(request.device_id));
        if (CurrentOf(db, request.device_id, request.social_token) is { } id) Strangers.MeetAgain(db, id);
        else if (hasAccount) throw new Refusal(Refusal.NotAllowed);
        else id = strangers.MayCome(address) ? Begin(db, request.device_id!) : throw new Later(StatusCodes.Status429TooManyRequests);
        (List<string> bought, float paid) = Shop.PurchasesOf(db, id);
        db.Run($"INSERT OR IGNORE INTO readers VALUES ({id}, {DigestOf(request.device_id)})");
        (string usedLast, string archive) = db.Read($"SELECT device, archive FROM accounts WHERE user_id = {id}",
            row => (row.GetString(0), row.GetString(1)))[0];
        return new Proto_LoginResp
        {
            status = 0,
            user_id = id,
            archive = archive,
            openudid = usedLast == DigestOf(request.device_id) ? request.device_id : "",
            social_token = hasAccount ? GardenAccounts.TokenOf(db, id) : null,
            user_tag = TagOf(db, id),
            paid_list = bought,
            total_paid = paid,
        };
    });

    /// <summary>A machine that was called the same at every server goes on under a name that only this one hears.</summary>
    static void Rename(Database db, string former, string device)
    {
        if (db.Read($"SELECT 1 FROM devices WHERE device = {device}", static _ => true).Count > 0) return;
        db.Run($"UPDATE devices SET device = {device} WHERE device = {former}");
        db.Run($"UPDATE accounts SET device = {device} WHERE device = {former} AND user_id IN (SELECT user_id FROM readers WHERE device = {former})");
        db.Run($"UPDATE OR REPLACE readers SET device = {device} WHERE device = {former}");
    }

    /// <summary>A machine goes on with another of its players.</summary>
    Task<ProtoResponseBase> Choose(Proto_ResolveConflictReq request) => store.Do(db =>
    {
        string device = DigestOf(request.device_id);
        string chosen = request.select_user_id ?? "";
        // An account has one player, wherever it is signed in.
        if (string.IsNullOrEmpty(request.social_token) ? db.Run($"UPDATE devices SET is_current = 1 WHERE device = {device} AND user_id = {chosen}") == 0
            : CurrentOf(db, request.device_id, request.social_token) != chosen) throw new Refusal(Refusal.NotAllowed);
        if (string.IsNullOrEmpty(request.social_token))
        {
            db.Run($"UPDATE devices SET is_current = 0 WHERE device = {device} AND user_id <> {chosen}");
            db.Run($"INSERT OR IGNORE INTO readers VALUES ({chosen}, {device})");
        }
        db.Run($"UPDATE accounts SET device = {device} WHERE user_id = {chosen}");
        return Done;
    });

    /// <summary>Nothing is written over what somebody plays on another machine of theirs,
    /// or has played there since this one signed in: it may have slept meanwhile.</summary>
    Task<ProtoResponseBase> Upload(Proto_UploadArchiveReq request)
    {
        bool isRecord = IsRecord(request.archive);
        return store.Do(db =>
        {
            string id = PlayerOf(db, request), device = DigestOf(request.device_id);
            if (channels.IsElsewhere(id, device)) throw new Refusal(ErrorInfo.Elsewhere);
            if (!isRecord) throw new Refusal(Refusal.Nonsense);
            if (!HasSeen(db, id, device)) throw new Refusal(Refusal.NotAllowed);
            db.Run($"DELETE FROM readers WHERE user_id = {id} AND device <> {device}");
            db.Run($"UPDATE accounts SET archive = {request.archive}, device = {device} WHERE user_id = {id}");
            Strangers.Know(db, id, request.archive);
            return Done;
        });
    }

    Task<ProtoResponseBase> SetInfo(Proto_UpdateUserInfoReq request) => store.Do(db =>
    {
        string id = PlayerOf(db, request);
        if (request.name?.Length > LongestName || request.avatar?.Length > LongestId) throw new Refusal(Refusal.Nonsense);
        db.Run($"UPDATE accounts SET name = {PlayerText.Clean(request.name)}, avatar = {request.avatar} WHERE user_id = {id}");
        return Done;
    });

    static ProtoResponseBase Done => new() { status = 0 };

    static bool IsRecord(string? archive)
    {
        try
        {
            return archive is { Length: > 0 } && Encoding.UTF8.GetByteCount(archive) <= LongestRecord && JsonNode.Parse(archive) is JsonObject;
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
