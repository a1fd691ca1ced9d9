using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading.RateLimiting;

namespace Hedgerow.Server;

/// <summary>Codes that bring a gift. Each player can use a code once, and only one code of each kind.
/// The codes that come with the game are public. A list next to the database replaces them.</summary>
sealed class GiftCodes(Store store, string folder)
{
    const int MaxCodeLength = 40;

    /// <summary>Protection against guessing: the limits for unknown codes from one address.</summary>
    const int TriesAtOnce = 50, SecondsForNextTry = 30;

    const string List = "codes.json";

    static readonly string Content = Path.Combine(AppContext.BaseDirectory, "server");

    readonly Dictionary<string, Code> codes = Read(new[] { folder, Content }.Select(static place => Path.Combine(place, List)).First(File.Exists));

    readonly PartitionedRateLimiter<string> tries = RateLimits.PerKey(TriesAtOnce, 1, TimeSpan.FromSeconds(SecondsForNextTry));

    public void AddTo(GameServer server)
    {
        store.Define("""
            CREATE TABLE IF NOT EXISTS used_codes (code TEXT, user_id TEXT, kind TEXT NOT NULL, PRIMARY KEY (code, user_id)) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS used_codes_of ON used_codes (user_id, kind);
            """);
        server.Answer<Proto_ExchangeCDKeyReq, Proto_ExchangeCDKeyResp>(Exchange);
    }

    Task<Proto_ExchangeCDKeyResp> Exchange(Proto_ExchangeCDKeyReq request) => store.Do(db =>
    {
        string player = Accounts.PlayerOf(db, request), address = RequestFilter.Client!;
        // After too many unknown codes, a correct one gets the same reply, so that guessing is useless.
        if (tries.GetStatistics(address)!.CurrentAvailablePermits == 0
            || request.key is not { Length: > 0 and <= MaxCodeLength } || !codes.TryGetValue(request.key, out Code? code))
        {
            tries.AttemptAcquire(address).Dispose();
            throw new RefusedException(Proto_ExchangeCDKeyResp.Unknown);
        }
        int status = Check(db, player, code, request.level);
        if (status == 0) db.Run($"INSERT INTO used_codes VALUES ({code.code}, {player}, {code.kind ?? ""})");
        // A player who has used the code but never received the gift can request it again.
        PendingAward? gift = status is 0 or Proto_ExchangeCDKeyResp.UsedByPlayer
            ? PendingAwards.HandOut(db, player, "code", code.code, code.award, isFirst: status == 0)
            : null;
        return new Proto_ExchangeCDKeyResp { status = gift is null ? status : 0, level = code.level, award = gift?.Award ?? "", ap_id = gift?.Id ?? "" };
    });

    /// <summary>Reads a list of codes. The server doesn't start with an invalid one, because players would use a code and get nothing.</summary>
    static Dictionary<string, Code> Read(string file)
    {
        HashSet<string> items = [.. File.ReadLines(Path.Combine(Content, "items.txt")).Select(static row => row.Split(' ')[0])];
        var codes = new Dictionary<string, Code>(StringComparer.OrdinalIgnoreCase);
        ReadOnlySpan<byte> text = File.ReadAllBytes(file);
        if (text.StartsWith("\uFEFF"u8)) text = text[3..];
        var reader = new Utf8JsonReader(text, new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        int line = 1;
        try
        {
            if (!reader.Read() || reader.TokenType != JsonTokenType.StartArray) throw new JsonException("the file must contain a list in [ ]");
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                line = text[..(int)reader.TokenStartIndex].Count((byte)'\n') + 1;
#pragma warning disable RS0030 // Unlike JsonHelper, this doesn't skip invalid members.
                Code code = JsonSerializer.Deserialize<Code>(ref reader, JsonHelper.Options) ?? throw new JsonException("a code can't be null");
#pragma warning restore RS0030
                if (code.code is not { Length: > 0 and <= MaxCodeLength }) throw new JsonException($"\"code\" must have 1 to {MaxCodeLength} characters");
                if (AwardText.MistakeIn(code.award, items.Contains) is { } mistake) throw new JsonException(mistake);
                if (!codes.TryAdd(code.code, code)) throw new JsonException($"the code {code.code} is already in the list; upper and lower case are the same");
            }
            return codes;
        }
        catch (Exception error) when (error is JsonException or FormatException or OverflowException)
        {
            // The exception for a syntax error contains the line.
            if (error is JsonException { Path: null, LineNumber: { } last }) line = (int)last + 1;
            throw new InvalidDataException($"{file}, line {line}: {error.Message.Split(" LineNumber:")[0]}", error);
        }
    }

    static int Check(Database db, string player, Code code, int level)
    {
        if (Clock.Now < code.from) return Proto_ExchangeCDKeyResp.TooEarly;
        if (Clock.Now >= code.to) return Proto_ExchangeCDKeyResp.Expired;
        if (db.Exists($"SELECT 1 FROM used_codes WHERE code = {code.code} AND user_id = {player}")) return Proto_ExchangeCDKeyResp.UsedByPlayer;
        if (code.kind is not null && db.Exists($"SELECT 1 FROM used_codes WHERE kind = {code.kind} AND user_id = {player}"))
            return Proto_ExchangeCDKeyResp.HadOneOfItsKind;
        if (code.uses > 0 && db.ReadNumber($"SELECT COUNT(*) FROM used_codes WHERE code = {code.code}") >= code.uses)
            return Proto_ExchangeCDKeyResp.UsedUp;
        return level < code.level ? Proto_ExchangeCDKeyResp.LevelTooLow : 0;
    }

    /// <param name="kind">A player can use only one code of the same kind. Null for codes without this limit.</param>
    /// <param name="level">The level that a player must have passed.</param>
    /// <param name="uses">The number of players who can use it. 0 means no limit.</param>
    [JsonUnmappedMemberHandling(JsonUnmappedMemberHandling.Disallow)]
    sealed record Code(string code, string award, string? kind, int level, int uses, DateTimeOffset? from, DateTimeOffset? to);
}
