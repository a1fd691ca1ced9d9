using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Hedgerow.Server;

/// <summary>The players, their devices and their save data.
/// A device's id serves as its password, so only its hash is stored. A player's id is only valid together with it, or with an account token.</summary>
sealed class Accounts(Store store, Channels channels, NewPlayers newPlayers)
{
    public const int MaxIdLength = 100, MaxAvatarLength = 30;
    const int MaxNameLength = 40;

    public void AddTo(GameServer server)
    {
        // The table of the accounts has row numbers, because its rows contain save data. Without them, SQLite would read the data of ten players to find one.
        store.Define("""
            CREATE TABLE IF NOT EXISTS accounts (user_id TEXT PRIMARY KEY, device TEXT NOT NULL,
                name TEXT, avatar TEXT, archive TEXT NOT NULL DEFAULT '');
            CREATE TABLE IF NOT EXISTS devices (device TEXT, user_id TEXT, is_current INT NOT NULL, PRIMARY KEY (device, user_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS devices_of ON devices (user_id);
            CREATE TABLE IF NOT EXISTS readers (user_id TEXT, device TEXT, PRIMARY KEY (user_id, device)) WITHOUT ROWID;
            """);
        store.Define(Moderation.Tables);
        server.Answer<Proto_LoginReq, Proto_LoginResp>(Login);
        server.Answer<Proto_ResolveConflictReq, Proto_ResolveConflictResp>(SwitchPlayer);
        server.Answer<Proto_UploadArchiveReq, Proto_UploadArchiveResp>(Upload);
        server.Answer<Proto_UpdateUserInfoReq, Proto_UpdateUserInfoResp>(SetInfo);
        server.Answer<Proto_SetNameReq, Proto_SetNameResp>(SetName);
        server.Answer<Proto_ServerTimeReq, Proto_ServerTimeResp>(static _ => Task.FromResult(new Proto_ServerTimeResp
        {
            status = 0, server_timestamp = Clock.Now.ToUnixTimeMilliseconds(),
        }));
    }

    /// <summary>The player who sent a request. It is refused if neither the device nor the account belongs to that player.</summary>
    public static string PlayerOf(Database db, ProtoReqBase request) =>
        request.user_id is { Length: > 0 } id && CurrentOf(db, request.device_id, request.social_token) == id
            ? id : throw new RefusedException(RefusedException.NotAllowed);

    /// <summary>Finds the player on a device: the one of the account that is signed in there, or else the device's own.</summary>
    public static string? CurrentOf(Database db, string? device, string? token = null) => token is { Length: > 0 } ? GardenAccounts.PlayerOf(db, token)
        : db.Read($"SELECT user_id FROM devices WHERE device = {DigestOf(device)} AND is_current = 1", row => row.GetString(0)).FirstOrDefault();

    /// <summary>Whether a device has signed in since another one changed the player's save data.</summary>
    public static bool IsUpToDate(Database db, string player, string device) =>
        db.Exists($"SELECT 1 FROM readers WHERE user_id = {player} AND device = {device}");

    /// <summary>Creates a new player, unless the operator has removed one of the same device.</summary>
    /// <param name="isOfDevice">Whether the device's id is enough to find the player again.</param>
    public string CreatePlayer(Database db, string device, bool isOfDevice = true)
    {
        if (Moderation.IsRemoved(db, DigestOf(device))) throw new RefusedException(RefusedException.NotAllowed);
        string id = Guid.NewGuid().ToString("N");
        db.Run($"INSERT INTO accounts (user_id, device) VALUES ({id}, {DigestOf(device)})");
        if (isOfDevice) db.Run($"INSERT INTO devices VALUES ({DigestOf(device)}, {id}, 1)");
        newPlayers.Add(db, id);
        return id;
    }

    /// <summary>The player's flags that others can see, such as VIP.</summary>
    public static int TagOf(Database db, string player) => (Shop.IsVip(db, player) ? UserTag.Vip : 0) | (SeasonPass.Of(db, player) is null ? 0 : UserTag.Pass);

    public static string DigestOf(string? device) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(device ?? "")));

    /// <summary>Returns the stored save data unchanged. The game compares it with its own and decides which to keep.</summary>
    Task<Proto_LoginResp> Login(Proto_LoginReq request) => store.Do(db =>
    {
        bool hasAccount = !string.IsNullOrEmpty(request.social_token);
        string device = DigestOf(request.device_id);
        if (CurrentOf(db, request.device_id, request.social_token) is { } id) NewPlayers.RecordVisit(db, id);
        else if (hasAccount) throw new RefusedException(RefusedException.NotAllowed);
        else id = CreatePlayer(db, request.device_id!);
        (List<string> bought, float paid) = Shop.PurchasesOf(db, id);
        db.Run($"INSERT OR IGNORE INTO readers VALUES ({id}, {device})");
        (string usedLast, string archive, string? name) = db.Read($"SELECT device, archive, name FROM accounts WHERE user_id = {id}",
            row => (row.GetString(0), row.GetString(1), row.IsDBNull(2) ? null : row.GetString(2)))[0];
        return new Proto_LoginResp
        {
            status = 0,
            user_id = id,
            name = name,
            archive = archive,
            openudid = usedLast == device ? request.device_id : "",
            social_token = hasAccount ? GardenAccounts.TokenOf(db, id) : null,
            user_tag = TagOf(db, id),
            paid_list = bought,
            total_paid = paid,
        };
    });

    /// <summary>Switches a device to another of its players.</summary>
    Task<Proto_ResolveConflictResp> SwitchPlayer(Proto_ResolveConflictReq request) => store.Do(db =>
    {
        string device = DigestOf(request.device_id);
        string chosen = request.select_user_id ?? "";
        if (!string.IsNullOrEmpty(request.social_token))
        {
            // An account has one player, wherever it is signed in.
            if (CurrentOf(db, request.device_id, request.social_token) != chosen) throw new RefusedException(RefusedException.NotAllowed);
        }
        else if (db.Run($"UPDATE devices SET is_current = 1 WHERE device = {device} AND user_id = {chosen}") > 0)
        {
            db.Run($"UPDATE devices SET is_current = 0 WHERE device = {device} AND user_id <> {chosen}");
            db.Run($"INSERT OR IGNORE INTO readers VALUES ({chosen}, {device})");
        }
        else
        {
            // The game will now store its save data for the device's own player. Unlink that player if it has an account, because it may be
            // somebody else's, or if the operator has removed the chosen one. The next sign-in creates a new player or is refused.
            // A game without an id has lost its files, and continues as the device's own player.
            db.Run($"""
                DELETE FROM devices WHERE device = {device} AND is_current = 1 AND {chosen} <> ''
                    AND (user_id IN (SELECT user_id FROM garden_accounts) OR {chosen} IN (SELECT id FROM removed_devices WHERE device = {device}))
                """);
            // An exception would undo this change.
            return new Proto_ResolveConflictResp { status = RefusedException.NotAllowed };
        }
        db.Run($"UPDATE accounts SET device = {device} WHERE user_id = {chosen}");
        return new Proto_ResolveConflictResp { status = 0 };
    });

    /// <summary>Stores save data. Never overwrites that of a player who is online on another device,
    /// or has played there since this device signed in, because this one may have been asleep meanwhile.
    /// Uploads that had to wait may come in another order, so those that the stored data already continues from are ignored.</summary>
    Task<Proto_UploadArchiveResp> Upload(Proto_UploadArchiveReq request)
    {
        bool isRecord = IsRecord(request.archive);
        return store.Do(db =>
        {
            string id = PlayerOf(db, request), device = DigestOf(request.device_id);
            if (channels.IsOnlineElsewhere(db, id, request.device_id)) throw new RefusedException(ErrorInfo.SignedInElsewhere);
            if (!isRecord) throw new RefusedException(RefusedException.Nonsense);
            if (!IsUpToDate(db, id, device)) throw new RefusedException(RefusedException.NotAllowed);
            db.Run($"DELETE FROM readers WHERE user_id = {id} AND device <> {device}");
            // Games keep 100 runs, and everybody would wait while thousands are searched.
            db.Run($"""
                UPDATE accounts SET archive = {request.archive}, device = {device} WHERE user_id = {id} AND NOT EXISTS (
                    SELECT 1 FROM (SELECT type, value FROM json_each(CASE WHEN json_valid(archive) THEN archive ELSE '[]' END, '$.Runs') LIMIT 100)
                    WHERE CASE type WHEN 'object'
                        THEN value ->> 'Id' = {request.archive} ->> '$.Runs[#-1].Id' AND value ->> 'Uploads' >= {request.archive} ->> '$.Runs[#-1].Uploads' END)
                """);
            NewPlayers.RemoveAfterWin(db, id, request.archive);
            return new Proto_UploadArchiveResp { status = 0 };
        });
    }

    Task<Proto_UpdateUserInfoResp> SetInfo(Proto_UpdateUserInfoReq request) => store.Do(db =>
    {
        string id = PlayerOf(db, request);
        if (request.avatar?.Length > MaxAvatarLength) throw new RefusedException(RefusedException.Nonsense);
        string name = CleanName(request.name);
        // Games repeat this regularly, and the same row contains the save data.
        db.Run($"""
            UPDATE accounts SET name = {name}, avatar = {request.avatar} WHERE user_id = {id} AND (name IS NOT {name} OR avatar IS NOT {request.avatar})
            """);
        return new Proto_UpdateUserInfoResp { status = 0 };
    });

    Task<Proto_SetNameResp> SetName(Proto_SetNameReq request) => store.Do(db =>
    {
        db.Run($"UPDATE accounts SET name = {CleanName(request.name)} WHERE user_id = {PlayerOf(db, request)}");
        return new Proto_SetNameResp { status = 0 };
    });

    static string CleanName(string? name) => name?.Length > MaxNameLength ? throw new RefusedException(RefusedException.Nonsense) : PlayerText.Clean(name);

    /// <summary>Whether a text is a JSON object of a valid size. It isn't parsed into a tree, because that takes long for thousands of nested lists.</summary>
    static bool IsRecord(string? archive)
    {
        byte[] text = Encoding.UTF8.GetBytes(archive ?? "");
        var reader = new Utf8JsonReader(text);
        try
        {
            if (text.Length > Proto_UploadArchiveReq.MaxSize || !reader.Read() || reader.TokenType != JsonTokenType.StartObject) return false;
            reader.Skip();
            return !reader.Read();
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
