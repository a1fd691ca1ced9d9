using System.Security.Cryptography;
using System.Text;
using System.Threading.RateLimiting;

namespace Hedgerow.Server;

/// <summary>Accounts with a name and a password.
/// Each belongs to one player, who can use it on every device. Signing in returns a token that only this server can sign.</summary>
sealed class GardenAccounts(Store store, Accounts accounts)
{
    /// <summary>Protection against guessing: the hash rounds for each password, and the limits for attempts from one address.</summary>
    const int Rounds = 210_000, TriesAtOnce = 20, SecondsForNextTry = 30;

    /// <summary>The maximum number of accounts with which everybody is a friend of everybody.</summary>
    const int MaxFriends = 100;

    const int SecretLength = 32;
    const string FirstAward = "Gold=1000";

    /// <summary>The lifetime of a token. Every sign-in returns a new one, so the password is only needed again after a longer absence.</summary>
    static readonly TimeSpan TokenTime = TimeSpan.FromDays(180);

    /// <summary>Lets each address hash only one password at a time, so that guessing can't keep the whole machine busy.
    /// A class that signs in together waits for some seconds. More waiting requests would take all places that <see cref="Store.Enter"/> gives
    /// to an address, and nobody there could play.</summary>
    readonly PartitionedRateLimiter<string> turns = RateLimits.PlacesPerAddress(1, maxWaiting: 50);

    readonly PartitionedRateLimiter<string> tries = RateLimits.PerKey(TriesAtOnce, 1, TimeSpan.FromSeconds(SecondsForNextTry));

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS garden_accounts (name TEXT PRIMARY KEY, social_id TEXT NOT NULL UNIQUE,
                user_id TEXT NOT NULL UNIQUE, salt BLOB NOT NULL, digest BLOB NOT NULL) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS token_key (id INT PRIMARY KEY, secret BLOB NOT NULL) WITHOUT ROWID;
            """);
        store.Do(db => db.Run($"INSERT OR IGNORE INTO token_key VALUES (1, {RandomNumberGenerator.GetBytes(SecretLength)})")).Wait();
        server.Answer<Proto_GardenAccountReq, Proto_GardenAccountResp>(SignIn);
        server.Answer<Proto_GardenFriendsReq, Proto_GardenFriendsResp>(request => store.Do(db => new Proto_GardenFriendsResp
        {
            status = 0,
            friends = [.. FriendsOf(db, Accounts.PlayerOf(db, request)), .. SimulatedPlayers.Friends],
        }));
    }

    /// <summary>Finds the player whose account a token was signed for. Null if the token is invalid or has expired.</summary>
    public static string? PlayerOf(Database db, string token)
    {
        if (token.Split('.', 4) is not [var account, var end, _] || !long.TryParse(end, out long time) || time < Clock.Now.ToUnixTimeSeconds()) return null;
        return AreSame(Encoding.UTF8.GetBytes(Sign(db, account, time)), Encoding.UTF8.GetBytes(token))
            ? db.Read($"SELECT user_id FROM garden_accounts WHERE social_id = {account}", row => row.GetString(0)).FirstOrDefault() : null;
    }

    /// <summary>The name under which an account is stored.</summary>
    public static string PlainName(string? name) => PlayerText.Clean(name).Trim().ToLowerInvariant();

    /// <summary>Creates a new token for a player's account.</summary>
    public static string TokenOf(Database db, string player) =>
        Sign(db, db.Read($"SELECT social_id FROM garden_accounts WHERE user_id = {player}", row => row.GetString(0))[0],
            (Clock.Now + TokenTime).ToUnixTimeSeconds());

    /// <summary>Hashes a text with the server's secret.</summary>
    public static string HashOf(Database db, string text)
    {
        byte[] key = db.Read($"SELECT secret FROM token_key", row => row.GetFieldValue<byte[]>(0))[0];
        return Convert.ToHexStringLower(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text)));
    }

    /// <summary>The friends of a player: everybody else with an account if there are only a few, otherwise the members of the player's team.</summary>
    static List<string> FriendsOf(Database db, string player)
    {
        List<string> all = db.Read($"SELECT social_id FROM garden_accounts WHERE user_id <> {player} LIMIT {MaxFriends + 1}", static row => row.GetString(0));
        return all.Count <= MaxFriends ? all : db.Read($"""
            SELECT a.social_id FROM gardeners own JOIN gardeners g ON g.team_id = own.team_id JOIN garden_accounts a ON a.user_id = g.id
            WHERE own.id = {player} AND g.id <> {player}
            """, static row => row.GetString(0));
    }

    async Task<Proto_GardenAccountResp> SignIn(Proto_GardenAccountReq request)
    {
        string name = PlainName(request.name), password = request.password ?? "";
        if (PlayerText.Length(name) is < Proto_GardenAccountReq.MinNameLength or > Proto_GardenAccountReq.MaxNameLength
            || password.Length is < Proto_GardenAccountReq.MinPasswordLength or > Proto_GardenAccountReq.MaxPasswordLength)
            throw new RefusedException(RefusedException.Nonsense);
        string device = Accounts.DigestOf(request.device_id), address = RequestFilter.Client!;
        using RateLimitLease turn = await turns.AcquireAsync(address);
        // Count a device that is known to the account separately, so that attackers can't use up its attempts.
        // A new account isn't a guess.
        (byte[] salt, byte[] expected, string? guesser) = await store.Do(db => Find(db, name) is { } known
            ? (known.Salt, known.Digest, Accounts.IsUpToDate(db, known.Player, device) ? device : address)
            : (RandomNumberGenerator.GetBytes(SecretLength), [], request.is_new ? null : address));
        if (!turn.IsAcquired || (guesser is not null && tries.GetStatistics(guesser)!.CurrentAvailablePermits == 0))
            throw new RefusedException(Proto_GardenAccountResp.TooManyTries);
        byte[] digest = Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, SecretLength);
        // Correct passwords don't count: a whole class may sign in at the start of a lesson.
        if (guesser is not null && !AreSame(expected, digest)) tries.AttemptAcquire(guesser).Dispose();
        return await store.Do(db =>
        {
            Account? account = Find(db, name) ?? (request.is_new ? Create(db, name, salt, digest, request.device_id!) : null);
            // If the reply to the first request got lost, the account exists already. For players at other devices, the name is taken,
            // even if they chose the same password. They would continue in a garden that somebody else can open.
            if (account is null || !AreSame(account.Digest, digest) || (request.is_new && !IsOn(db, account.Player, device)))
                throw new RefusedException(request.is_new ? Proto_GardenAccountResp.NameTaken : Proto_GardenAccountResp.WrongPassword);
            return new Proto_GardenAccountResp { status = 0, social_id = account.Id, social_token = TokenOf(db, account.Player) };
        });
    }

    /// <summary>Creates an account. A player has only one:
    /// another account on the same device gets a player of its own, so that neither can access the other's data.</summary>
    Account Create(Database db, string name, byte[] salt, byte[] digest, string device)
    {
        string player = Accounts.CurrentOf(db, device) ?? accounts.CreatePlayer(db, device);
        if (db.Exists($"SELECT 1 FROM garden_accounts WHERE user_id = {player}"))
            player = accounts.CreatePlayer(db, device, isOfDevice: false);
        else Letters.SendOnce(db, player, "letter_account", FirstAward);
        var account = new Account(Guid.NewGuid().ToString("N"), player, salt, digest);
        db.Run($"INSERT INTO garden_accounts VALUES ({name}, {account.Id}, {player}, {salt}, {digest})");
        return account;
    }

    /// <summary>Whether a device has the latest save data of a player, or was the last to use it.</summary>
    static bool IsOn(Database db, string player, string device) => Accounts.IsUpToDate(db, player, device)
        || db.Exists($"SELECT 1 FROM accounts WHERE user_id = {player} AND device = {device}");

    static string Sign(Database db, string account, long time)
    {
        string claim = $"{account}.{time}";
        return $"{claim}.{HashOf(db, claim)}";
    }

    static Account? Find(Database db, string name) =>
        db.Read($"SELECT social_id, user_id, salt, digest FROM garden_accounts WHERE name = {name}",
            row => new Account(row.GetString(0), row.GetString(1), row.GetFieldValue<byte[]>(2), row.GetFieldValue<byte[]>(3))).FirstOrDefault();

    /// <summary>Compares in constant time, no matter how many bytes are equal.</summary>
    static bool AreSame(byte[] one, byte[] other) => CryptographicOperations.FixedTimeEquals(one, other);

    sealed record Account(string Id, string Player, byte[] Salt, byte[] Digest);
}
