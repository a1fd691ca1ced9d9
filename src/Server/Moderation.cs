/*
 * Lists, deletes, hides and readmits players, teams and names in players.db from the command line.
 * Program asks IsCommand before it reads any settings, then Run passes the arguments to RunIn,
 * which runs one handler inside one transaction. Remove and Block fill the two tables that
 * IsRemoved and Shown query, and Allow deletes from both.
 */
using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>The commands with which operators remove players, teams and names. They also work while the server is running.</summary>
static class Moderation
{
    public const string Usage = """
        To moderate, put one of these before the data folder:
          find NAME            lists the players and teams whose name contains this text
          remove NAME          removes all players and teams with this name or id
          block NAME           hides this name from others
          allow NAME           shows this name again, and lets removed players with this name or id return
        """;

    public const string Tables = """
        CREATE TABLE IF NOT EXISTS blocked_names (name TEXT PRIMARY KEY) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS removed_devices (device TEXT PRIMARY KEY, id TEXT NOT NULL, name TEXT NOT NULL) WITHOUT ROWID
        """;

    /// <summary>
    /// Limits each query of Find separately, so one search can return up to 600 lines.
    /// </summary>
    const int MaxFound = 200;

    static readonly string[] commands = ["find", "remove", "block", "allow"];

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
            // Holds because RunIn commits only after the handler has returned. Program catches
            // IOException and prints just this message.
            throw new IOException($"Nothing was changed: {error.Message}", error);
        }
    }

    static List<string> RunIn(string[] arguments)
    {
        // Exactly three arguments match, so an empty name or a missing folder ends here. Reading
        // arguments[0] relies on IsCommand having found a first argument.
        if (arguments is not [var command, { Length: > 0 } name, var folder]) throw new FormatException($"'{arguments[0]}' needs a name and the data folder");
        string file = Path.Combine(folder, "players.db");
        if (!File.Exists(file)) throw new IOException($"'{Path.GetFullPath(folder)}' contains no players.db");
        using var db = new Database(file);
        // Takes the write lock before the first read, so a running server can't change rows
        // between a handler's SELECT and its deletions.
        db.Run($"BEGIN IMMEDIATE");
        db.Define(Tables);
        // The last arm takes every other word, so a command added to the list above needs its own
        // arm or it would run Allow.
        List<string> lines = command switch
        {
            "find" => Find(db, name),
            "remove" => Remove(db, name),
            "block" => Block(db, name),
            _ => Allow(db, name),
        };
        db.Run($"COMMIT");
        return lines;
    }

    /// <summary>Whether the operator has removed a player of this device. It can't create another one.</summary>
    public static bool IsRemoved(Database db, string device) => db.Read($"SELECT 1 FROM removed_devices WHERE device = {device}", static _ => true).Count > 0;

    /// <summary>The name that others see: empty if the operator has blocked it.</summary>
    public static string Shown(Database db, string name) =>
        db.Read($"SELECT 1 FROM blocked_names WHERE name = {Plain(name)}", static _ => true).Count > 0 ? "" : name;

    /// <summary>
    /// Block stores this form and Shown looks it up, so both must use the same conversion.
    /// </summary>
    static string Plain(string name) => PlayerText.Line(name).ToLowerInvariant();

    /// <summary>
    /// The name matches anywhere in the text, except for the id of a removed player, which must be
    /// complete. DISTINCT merges a removed player's devices: three devices with the same id and
    /// name give one line.
    /// </summary>
    static List<string> Find(Database db, string name) =>
    [
        .. db.Read($"SELECT id, lv, name FROM gardeners WHERE instr(lower(name), {Plain(name)}) AND tag & {UserTag.Simulated} = 0 LIMIT {MaxFound}",
            static row => $"player {row.GetString(0)}, level {row.GetInt32(1)}: {row.GetString(2)}"),
        .. db.Read($"SELECT team_id, name FROM teams WHERE instr(search, {Plain(name)}) LIMIT {MaxFound}",
            static row => $"team {row.GetString(0)}: {row.GetString(1)}"),
        .. db.Read($"SELECT DISTINCT id, name FROM removed_devices WHERE id = {name} OR instr(lower(name), {Plain(name)}) LIMIT {MaxFound}",
            static row => $"removed player {row.GetString(0)}: {row.GetString(1)}"),
    ];

    static List<string> Remove(Database db, string name)
    {
        List<string> teams = db.Read($"SELECT team_id FROM teams WHERE team_id = {name} OR search = {Plain(name)}", static row => row.GetString(0));
        teams.RemoveAll(SimulatedPlayers.IsHomeOf);
        var all = new Teams(null!);
        new TeamTreasure(null!, new Calendar()).KeepResultsOf(all);
        foreach (string team in teams) all.Dissolve(db, team);
        List<string> players = db.Read($"SELECT id FROM gardeners WHERE (id = {name} OR lower(name) = {Plain(name)}) AND tag & {UserTag.Simulated} = 0",
            static row => row.GetString(0));
        foreach (string player in players)
        {
            // Must run before DeletePlayers, because it copies from the player's own rows. A
            // device that is already listed gets the newer id and name.
            db.Run($"INSERT OR REPLACE INTO removed_devices SELECT device, id, name FROM devices JOIN gardeners ON id = user_id WHERE user_id = {player}");
            all.DeletePlayer(db, player);
        }
        db.DeletePlayers(players);
        return [$"Removed {players.Count} players and {teams.Count} teams"];
    }

    static List<string> Block(Database db, string name)
    {
        db.Run($"INSERT OR IGNORE INTO blocked_names VALUES ({Plain(name)})");
        // Overwrites the stored names as well, whereas Shown only hides a name when it is looked
        // up.
        int players = db.Run($"UPDATE gardeners SET name = '' WHERE lower(name) = {Plain(name)}");
        db.Run($"UPDATE accounts SET name = '' WHERE lower(name) = {Plain(name)}");
        return [$"'{name}' is hidden. {players} players had this name"];
    }

    static List<string> Allow(Database db, string name)
    {
        string shown = db.Run($"DELETE FROM blocked_names WHERE name = {Plain(name)}") > 0 ? "is shown again" : "wasn't blocked";
        // Counts devices, not players: a removed player with two devices adds 2.
        return [$"'{name}' {shown}. {db.Run($"DELETE FROM removed_devices WHERE id = {name} OR lower(name) = {Plain(name)}")} devices can return"];
    }
}
