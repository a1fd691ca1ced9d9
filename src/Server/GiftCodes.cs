namespace Hedgerow.Server;

/// <summary>Codes that bring a gift. Each player can use a code once, and only one code of each kind.
/// The codes that come with the game are public. A list next to the database replaces them.</summary>
sealed class GiftCodes(Store store, string folder)
{
    const int MaxCodeLength = 40;

    const string List = "codes.json";

    readonly Dictionary<string, Code> codes = Read(new[]
    {
        folder, Path.Combine(AppContext.BaseDirectory, "server"),
    }.Select(place => Path.Combine(place, List)).First(File.Exists));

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
        string player = Accounts.PlayerOf(db, request);
        if (request.key is not { Length: > 0 and <= MaxCodeLength } || !codes.TryGetValue(request.key, out Code? code))
            throw new RefusedException(Proto_ExchangeCDKeyResp.Unknown);
        int status = Check(db, player, code, request.level);
        if (status == 0) db.Run($"INSERT INTO used_codes VALUES ({code.code}, {player}, {code.kind ?? ""})");
        // A player who has used the code but never received the gift can request it again.
        PendingAward? gift = status is 0 or Proto_ExchangeCDKeyResp.UsedByPlayer
            ? PendingAwards.HandOut(db, player, "code", code.code, code.award, isFirst: status == 0)
            : null;
        return new Proto_ExchangeCDKeyResp { status = gift is null ? status : 0, level = code.level, award = gift?.Award ?? "", ap_id = gift?.Id ?? "" };
    });

    static Dictionary<string, Code> Read(string file) =>
        (JsonHelper.DeserializeObject<List<Code>>(File.ReadAllText(file)) ?? throw new InvalidDataException($"{file} contains no list of codes"))
            .ToDictionary(code => code.code, StringComparer.OrdinalIgnoreCase);

    static int Check(Database db, string player, Code code, int level)
    {
        bool Exists(Sql sql) => db.Read(sql, _ => true).Count > 0;
        if (Clock.Now < code.from) return Proto_ExchangeCDKeyResp.TooEarly;
        if (Clock.Now >= code.to) return Proto_ExchangeCDKeyResp.Expired;
        if (Exists($"SELECT 1 FROM used_codes WHERE code = {code.code} AND user_id = {player}")) return Proto_ExchangeCDKeyResp.UsedByPlayer;
        if (code.kind is not null && Exists($"SELECT 1 FROM used_codes WHERE kind = {code.kind} AND user_id = {player}"))
            return Proto_ExchangeCDKeyResp.HadOneOfItsKind;
        if (code.uses > 0 && db.Read($"SELECT COUNT(*) FROM used_codes WHERE code = {code.code}", row => row.GetInt32(0))[0] >= code.uses)
            return Proto_ExchangeCDKeyResp.UsedUp;
        return level < code.level ? Proto_ExchangeCDKeyResp.LevelTooLow : 0;
    }

    /// <param name="kind">A player can use only one code of the same kind. Null for codes without this limit.</param>
    /// <param name="level">The level that a player must have passed.</param>
    /// <param name="uses">The number of players who can use it. 0 means no limit.</param>
    sealed record Code(string code, string award, string? kind, int level, int uses, DateTimeOffset? from, DateTimeOffset? to);
}
