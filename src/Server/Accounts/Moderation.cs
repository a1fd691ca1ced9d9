using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>The commands with which operators remove players, teams and names. They also work while the server is running.</summary>
static class Moderation
{
    public const string Usage = """
        To moderate, put one of these before the data folder:
          find NAME            lists the players and teams whose name contains this text
          remove NAME [ID]     removes the players and teams with this name or id; with ID, only those from its address
          block NAME           hides this name from others
          allow NAME           shows this name again, and lets removed players with this name or id return
          password NAME OTHER  gives the account NAME the password of the account OTHER, and signs it out everywhere
        """;

    public const string Tables = """
        CREATE TABLE IF NOT EXISTS blocked_names (name TEXT PRIMARY KEY) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS hidden_names (user_id TEXT PRIMARY KEY, name TEXT NOT NULL) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS removed_devices (device TEXT, id TEXT, name TEXT NOT NULL, PRIMARY KEY (device, id)) WITHOUT ROWID
        """;

    const int MaxFound = 200;

    static readonly string[] commands = ["find", "remove", "block", "allow", "password"];

    public static bool IsCommand(string[] arguments) => arguments is [var name, ..] && commands.Contains(name);

    /// <summary>Runs a command and returns what it has found or changed, one item per line.</summary>
    public static List<string> Run(string[] arguments)
    {
        try
        {
            return RunIn(arguments);
        }
        catch (SqliteException error)
        {
            throw new IOException($"Nothing was changed: {error.Message}", error);
        }
    }

    static List<string> RunIn(string[] arguments)
    {
        // An empty name would match all players who haven't chosen one.
        if (arguments is not [var command, var name, .. var others, var folder] || Plain(name).Length == 0
            || command switch { "password" => others.Length != 1, "remove" => others.Length > 1, _ => others.Length > 0 })
            throw new FormatException($"Wrong arguments for '{arguments[0]}'. Put single quotes around a name");
        string? other = others.FirstOrDefault();
        string file = Path.Combine(folder, "players.db");
        if (!File.Exists(file)) throw new IOException($"'{Path.GetFullPath(folder)}' contains no players.db, or you can't read it");
        using var db = new Database(file);
        // Reading the calendar takes a while. Do it before the players have to wait.
        var all = new Teams(null!);
        new TeamTreasure(null!, new Calendar()).KeepResultsOf(all);
        // Players don't have to wait while the command only reads.
        if (command is "find") db.Run($"BEGIN");
        else db.Run($"BEGIN IMMEDIATE");
        db.Define(Tables);
        // Real players under their own names, even if others don't see them.
        db.Define($"""
            CREATE TEMP VIEW players AS SELECT id, lv, coalesce(h.name, g.name) AS name, h.name IS NOT NULL AS is_hidden
                FROM gardeners g LEFT JOIN hidden_names h ON user_id = id WHERE tag & {UserTag.Simulated} = 0
            """);
        List<string> lines = command switch
        {
            "find" => Find(db, name),
            "remove" => Remove(db, all, name, other),
            "block" => Block(db, name),
            "allow" => Allow(db, name),
            _ => ChangePassword(db, GardenAccounts.PlainName(name), GardenAccounts.PlainName(other)),
        };
        db.Run($"COMMIT");
        return lines;
    }

    /// <summary>Whether the operator has removed a player of this device. It can't create another one.</summary>
    public static bool IsRemoved(Database db, string device) => db.Exists($"SELECT 1 FROM removed_devices WHERE device = {device}");

    /// <summary>The name that others see: empty if the operator has blocked it.</summary>
    public static string Shown(Database db, string name) =>
        db.Exists($"SELECT 1 FROM blocked_names WHERE name = {Plain(name)}") ? "" : name;

    /// <summary>Same as above. Keeps the name of a player if it is hidden, so that the operator can still find it.</summary>
    public static string Shown(Database db, string player, string name)
    {
        string shown = Shown(db, name);
        if (shown == name) db.Run($"DELETE FROM hidden_names WHERE user_id = {player}");
        else db.Run($"INSERT OR REPLACE INTO hidden_names VALUES ({player}, {name})");
        return shown;
    }

    static string Plain(string name) => PlayerText.Line(name).ToLowerInvariant();

    static List<string> Find(Database db, string name)
    {
        List<string> found =
        [
            .. db.Read($"SELECT id, lv, name, is_hidden FROM players WHERE instr(lower(name), {Plain(name)}) LIMIT {MaxFound}",
                static row => $"player {row.GetString(0)}, level {row.GetInt32(1)}: {row.GetString(2)}{(row.GetBoolean(3) ? " (hidden)" : "")}"),
            .. db.Read($"SELECT team_id, name FROM teams WHERE instr(search, {Plain(name)}) LIMIT {MaxFound}",
                static row => (Id: row.GetString(0), Name: row.GetString(1)))
                .Where(static team => !SimulatedPlayers.IsHomeOf(team.Id)).Select(static team => $"team {team.Id}: {team.Name}"),
            .. db.Read($"SELECT DISTINCT id, name FROM removed_devices WHERE id = {name} OR instr(lower(name), {Plain(name)}) LIMIT {MaxFound}", Describe),
        ];
        return found.Count > 0 ? found : ["Nothing found"];
    }

    static string Describe(SqliteDataReader removed) => $"removed player {removed.GetString(0)}: {removed.GetString(1)}";

    /// <param name="sample">The id of one of the players or teams. If it isn't null, only those from the same address are removed.</param>
    static List<string> Remove(Database db, Teams all, string name, string? sample)
    {
        List<(string Id, string Address)> teams = db.Read(
            $"""
            SELECT t.team_id, COALESCE(address, t.team_id) FROM teams t LEFT JOIN gardeners g ON g.team_id = t.team_id AND is_captain = 1
                LEFT JOIN origins ON user_id = id WHERE t.team_id = {name} OR search = {Plain(name)}
            """, Read);
        teams.RemoveAll(static team => SimulatedPlayers.IsHomeOf(team.Id));
        List<(string Id, string Address)> players = db.Read(
            $"SELECT id, COALESCE(address, id) FROM players LEFT JOIN origins ON user_id = id WHERE id = {name} OR lower(name) = {Plain(name)}", Read);
        if (sample is not null)
        {
            if (teams.Concat(players).FirstOrDefault(each => each.Id == sample).Address is not { } address)
                return [$"Nothing was removed. No player or team with this name has the id '{sample}'"];
            teams.RemoveAll(team => team.Address != address);
            players.RemoveAll(player => player.Address != address);
        }
        // Anyone can use the name of somebody else.
        List<IGrouping<string, string>> addresses = [.. teams.Concat(players).GroupBy(static each => each.Address, static each => each.Id)];
        if (addresses.Count > 1) return
        [
            "Nothing was removed, because this name is used at several addresses. To remove those of one address, add the id in its line after the name:",
            .. addresses.OrderByDescending(Enumerable.Count).Take(MaxFound).Select(static ids => $"{ids.First()}: {ids.Count()} players or teams"),
        ];
        foreach ((string team, _) in teams) all.Dissolve(db, team);
        foreach ((string player, _) in players)
        {
            // A device that has several accounts is only linked to the player of the first one. For the others, take the device that was used last.
            db.Run($"INSERT OR REPLACE INTO removed_devices SELECT device, id, name FROM devices JOIN players ON id = user_id WHERE user_id = {player}");
            db.Run($"""
                INSERT OR REPLACE INTO removed_devices SELECT device, id, players.name FROM accounts JOIN players ON id = user_id WHERE user_id = {player}
                """);
            all.DeletePlayer(db, player);
            db.DeletePlayer(player);
        }
        return [$"Removed {players.Count} players and {teams.Count} teams"];

        static (string, string) Read(SqliteDataReader row) => (row.GetString(0), row.GetString(1));
    }

    static List<string> Block(Database db, string name)
    {
        db.Run($"INSERT OR IGNORE INTO blocked_names VALUES ({Plain(name)})");
        int players = db.Run($"INSERT OR REPLACE INTO hidden_names SELECT id, name FROM players WHERE lower(name) = {Plain(name)}");
        db.Run($"UPDATE gardeners SET name = '' WHERE lower(name) = {Plain(name)}");
        int teams = db.Read($"SELECT team_id FROM teams WHERE search = {Plain(name)}", static row => row.GetString(0))
            .Count(static team => !SimulatedPlayers.IsHomeOf(team));
        return [$"'{name}' is hidden. {players} players have this name", .. teams > 0 ? [$"{teams} teams still show it"] : (string[])[]];
    }

    static List<string> Allow(Database db, string name)
    {
        string shown = db.Run($"DELETE FROM blocked_names WHERE name = {Plain(name)}") > 0 ? "is shown again" : "wasn't blocked";
        db.Run($"UPDATE gardeners SET name = h.name FROM (SELECT * FROM hidden_names WHERE lower(name) = {Plain(name)}) h WHERE id = user_id");
        db.Run($"DELETE FROM hidden_names WHERE lower(name) = {Plain(name)}");
        string[] devices = [.. db.Read($"DELETE FROM removed_devices WHERE id = {name} OR lower(name) = {Plain(name)} RETURNING device",
            static row => row.GetString(0)).Distinct()];
        return
        [
            $"'{name}' {shown}. {devices.Count(device => !IsRemoved(db, device))} devices can return",
            // The others can't until these are allowed too.
            .. devices.SelectMany(device => db.Read($"SELECT id, name FROM removed_devices WHERE device = {device}", Describe)).Distinct(),
        ];
    }

    static List<string> ChangePassword(Database db, string account, string other)
    {
        if (db.Run($"""
            UPDATE garden_accounts SET social_id = {Guid.NewGuid().ToString("N")}, salt = o.salt, digest = o.digest
            FROM (SELECT salt, digest FROM garden_accounts WHERE name = {other}) o WHERE name = {account}
            """) == 0) return ["Nothing was changed. One of these accounts doesn't exist"];
        // The id of the machine on which the account was created is enough to play as its player.
        db.Run($"DELETE FROM devices WHERE user_id = (SELECT user_id FROM garden_accounts WHERE name = {account})");
        // Machines that have the latest save data can try more passwords than others.
        db.Run($"DELETE FROM readers WHERE user_id = (SELECT user_id FROM garden_accounts WHERE name = {account})");
        return [$"'{account}' has the password of '{other}' now"];
    }
}
