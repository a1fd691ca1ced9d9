using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Hedgerow;
using Levels.Text;

namespace ContentBuilder;

/// <summary>
/// Builds the configuration tables: those written in content/tables, the levels' and the texts' own.
/// <code>
/// table ConfigPropStore        # then a line of columns, then a row a line; "-" is nothing, "two words" are one value
/// Id  PropID  Price  BuyCount
/// 1   Prop_5  900    3
/// 2   Prop_5  1500   6         Note=…    # a column that few rows need may follow by its name
/// </code>
/// </summary>
sealed class TableContent(string root, Shelf shelf, TextContent texts, Problems problems)
{
    const string Levels = "ConfigLevel", Chapters = "ConfigChapter", Global = "ConfigGlobal", Items = "ConfigItem", Language = "ConfigLanguage";

    readonly Dictionary<string, Table> tables = [];
    readonly List<(string Text, LineReader Line)> awards = [];

    public void Read(string keyFile)
    {
        // Columns are the fields of the game's own classes: without the game there are no tables.
        if (GameClasses.Game is null) return;
        string folder = Path.Combine(root, "tables");
        AddLevels();
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories) : [];
        foreach (string file in files.Order(StringComparer.Ordinal)) problems.Try(() => ReadFile(file), "item");
        AddTexts();
        AddLimits();
        CheckAwards();
        problems.Try(() => Seal(TableKey.Read(keyFile)));
    }

    void ReadFile(string file)
    {
        Table? table = null;
        string[]? columns = null;
        foreach (LineReader line in LineReader.Lines(File.ReadAllText(file), file))
        {
            if (line.Take("table"))
            {
                table = Find(line.Word("the table's name"))
                    ?? throw line.Error($"the game has no table '{line.Last}': it needs a class of that name, and a line in ConfigUtil.Tables.cs");
                columns = null;
            }
            else if (table is null) throw line.Error("a table begins with 'table ConfigName'");
            else if (columns is null)
            {
                columns = [.. Values(line)];
                foreach (string column in columns) table.Field(column, line);
            }
            else problems.Try(() => ReadRow(table, columns, line), "item");
        }
    }

    void ReadRow(Table table, string[] columns, LineReader line)
    {
        string[] values = [.. Values(line)];
        JsonObject row = table.Row(values[0], line);
        for (int i = 0; i < Math.Max(values.Length, columns.Length); i++)
        {
            if (i >= values.Length) throw line.Error($"{columns[i]} is missing; '-' is an empty value");
            (string column, string value) = i < columns.Length ? (columns[i], values[i]) : Named(values[i]);
            if (value == "-") continue;
            FieldInfo field = table.Field(column, line);
            if (field.FieldType == typeof(string)) row[column] = value;
            else row[column] = int.TryParse(value, CultureInfo.InvariantCulture, out int number)
                ? number
                : throw line.Error($"{column}: '{value}' is not a whole number");
            Check(field, value, line);
        }

        (string, string) Named(string word) => word.Split('=', 2) is [var name, var value]
            ? (name, value)
            : throw line.Error($"'{word}' stands under no column: write Column=value");
    }

    /// <summary>Words, of which those between quotes are one.</summary>
    static IEnumerable<string> Values(LineReader line)
    {
        while (!line.AtEnd)
        {
            string value = line.Word("");
            if (value[0] != '"')
            {
                yield return value;
                continue;
            }
            while (value.Length < 2 || value[^1] != '"') value += " " + line.Word("the closing quote");
            yield return value[1..^1];
        }
    }

    /// <summary>Columns that name something authored or hold awards say so in the game's class.
    /// A setting of the whole game may be anything: with a "=" it holds awards.</summary>
    void Check(FieldInfo field, string value, LineReader line)
    {
        IList<CustomAttributeData> marks = field.GetCustomAttributesData();
        if (marks.FirstOrDefault(mark => mark.AttributeType.Name == "NamesAttribute") is { } names)
        {
            string kind = (string)names.ConstructorArguments[0].Value!;
            bool isThere = kind == "text" ? texts.Words.Contains(value) : shelf.Has(Enum.Parse<AssetKind>(kind, ignoreCase: true), value);
            if (!isThere) problems.Miss(kind, value, line.File, line.Number);
        }
        else if (marks.Any(mark => mark.AttributeType.Name == "AwardsAttribute") || (field.DeclaringType!.Name == "ConfigGlobal" && value.Contains('=')))
            awards.Add((value, line));
    }

    /// <summary>The table of levels stands in the levels themselves.</summary>
    void AddLevels()
    {
        Table table = Find(Levels)!;
        foreach ((string name, LevelCard card) in texts.Levels)
        {
            if (!int.TryParse(name.AsSpan(name.LastIndexOf('_') + 1), out int id)) continue;
            JsonObject row = table.Row(id.ToString(CultureInfo.InvariantCulture), null);
            row["Id"] = id;
            for (int i = 0; i < card.Stars.Count; i++) row[$"Score_star{i + 1}"] = card.Stars[i];
            if (card.IsHard) row["LevelType"] = 1;
            if (card.HelperCells.Length > 0) row["ReleasePropInfo"] = card.HelperCells;
            if (card.Skill is not { } skill) continue;
            row["SkillType"] = (int)skill.Type;
            row["CollectPiecesType"] = (int)skill.Colour;
            row["CollectPiecesAmount"] = skill.Count;
        }
    }

    /// <summary>Every key with its words in all languages that have some.</summary>
    void AddTexts()
    {
        Table table = Find(Language)!;
        foreach ((string language, Dictionary<string, string> words) in texts.Languages)
        {
            foreach ((string key, string text) in words)
            {
                JsonObject row = table.Row(key, null);
                row["StringID"] = key;
                row[language] = text;
            }
        }
    }

    /// <summary>The game ends with the last level that is there, in the chapter that holds it.</summary>
    void AddLimits()
    {
        int last = 0;
        while (Find(Levels)!.Rows.ContainsKey((last + 1).ToString(CultureInfo.InvariantCulture))) last++;
        // A chapter without an end takes in every level that is still to come.
        if (Find(Chapters)!.Rows.Values.LastOrDefault() is { } newest && newest["EndLevel"] is null) newest["EndLevel"] = last;
        JsonObject? chapter = Find(Chapters)!.Rows.Values.FirstOrDefault(row => (int?)row["StartLevel"] <= last && last <= (int?)row["EndLevel"]);
        if (chapter is null && last > 0) problems.Add(Path.Combine(root, "tables"), 1, $"level {last} is in no chapter of {Chapters}");
        foreach ((string id, int value) in new[] { ("MaxLevelId", last), ("MaxChapterId", (int?)chapter?["Id"] ?? 0) })
        {
            JsonObject row = Find(Global)!.Row(id, null);
            (row["Id"], row["Value"]) = (id, value.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Reads all awards as the game will.</summary>
    void CheckAwards()
    {
        foreach ((string text, LineReader line) in awards)
        {
            ProtocolLog.Receiver = mistake => problems.Add(line.File, line.Number, mistake);
            AwardText.Read(text, item =>
            {
                if (!Find(Items)!.Rows.ContainsKey(item)) problems.Miss("item", item, line.File, line.Number, $" in {Items}");
                return true;
            });
        }
    }

    /// <summary>Encrypts and signs every table, and puts the key beside them with which the game checks that.</summary>
    void Seal(RsaKey key)
    {
        Piece? settings = shelf.Find(AssetKind.Data, "gameconfig");
        string? keyText;
        try
        {
            keyText = settings is null ? null : (string?)JsonNode.Parse(settings.Data(), documentOptions: TextContent.Json)?["TableKeyText"];
        }
        catch (JsonException)
        {
            // The place of this mistake is told already.
            return;
        }
        string place = Path.Combine(root, $"{settings?.Place ?? "data/gameconfig"}.json");
        if (string.IsNullOrEmpty(keyText)) throw new ContentException(place, 1, "TableKeyText is missing: the tables are encrypted with it");
        using var cipher = SignedFile.CipherOf(keyText);
        foreach ((string name, Table table) in tables)
        {
            string file = $"{name}_TableData";
            var json = new JsonObject { ["TableName"] = file, ["Datas"] = new JsonArray([.. table.Rows.Values]) };
            shelf.Add(Piece.Of("tables", AssetKind.Data, [file], SignedFile.Seal(JsonSerializer.SerializeToUtf8Bytes(json), cipher, key)));
        }
        shelf.Add(Piece.Of("tables", AssetKind.Data, "PublicKey", key.PublicXml));
    }

    Table? Find(string name)
    {
        if (tables.TryGetValue(name, out Table? table)) return table;
        return GameClasses.Game!.GetType($"Hedgerow.{name}") is { } row
            && name.StartsWith("Config", StringComparison.Ordinal) ? tables[name] = new Table(row) : null;
    }

    /// <summary>Rows by their keys, in the order in which they were written.</summary>
    sealed class Table(Type rowClass)
    {
        readonly HashSet<string> written = [];

        public OrderedDictionary<string, JsonObject> Rows { get; } = [];

        public FieldInfo Field(string column, LineReader line) => rowClass.GetField(column)
            ?? throw line.Error($"{rowClass.Name} has no column '{column}' (it has {string.Join(", ", rowClass.GetFields().Select(field => field.Name))})");

        /// <summary>The row of a key. What is written for a row that the build made adds to it; what is written twice is a mistake.</summary>
        public JsonObject Row(string key, LineReader? line)
        {
            if (line is not null && !written.Add(key)) throw line.Error($"'{key}' stands in this table twice");
            if (!Rows.TryGetValue(key, out JsonObject? row)) Rows.Add(key, row = []);
            return row;
        }
    }
}
