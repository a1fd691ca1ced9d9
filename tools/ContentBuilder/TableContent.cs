using System.Globalization;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Hedgerow;
using Levels.Text;

namespace ContentBuilder;

/// <summary>
/// Builds the configuration tables: those in content/tables, and those generated from levels and texts.
/// <code>
/// table ConfigPropStore        # then a line of columns, then one line per row; "-" is empty, "two words" are one value
/// Id  PropID  Price  BuyCount
/// 1   Prop_5  900    3
/// 2   Prop_5  1500   6         Note=…    # a column that few rows need can follow by name
/// </code>
/// </summary>
sealed class TableContent(string root, AssetIndex assets, TextContent texts, Problems problems)
{
    const string Levels = "ConfigLevel", Chapters = "ConfigChapter", Global = "ConfigGlobal", Items = "ConfigItem", Language = "ConfigLanguage";

    readonly Dictionary<string, Table> tables = [];
    readonly List<(string Text, LineReader Line)> awards = [];

    public void Read(string keyFile)
    {
        // Columns are the fields of the game's classes, so without the game there are no tables.
        if (GameClasses.Game is null) return;
        AddEmpty();
        AddLevels();
        foreach (string file in ContentFiles.Find(Path.Combine(root, "tables"), "*.txt")) problems.Try(() => ReadFile(file));
        AddTexts();
        AddLimits();
        CheckAwards();
        problems.Try(() => Seal(FileEncoder.ReadKey(keyFile)));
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
            else if (table is null) throw line.Error("a table must start with 'table ConfigName'");
            else if (columns is null)
            {
                columns = [.. Values(line)];
                foreach (string column in columns) table.Field(column, line);
            }
            else problems.Try(() => ReadRow(table, columns, line));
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
            : throw line.Error($"'{word}' is under no column: write Column=value");
    }

    /// <summary>Splits a line into values. Quoted words are a single value.</summary>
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

    /// <summary>Checks values that contain awards, or name an asset, an item or an enumeration's member, which attributes of the game's class mark.
    /// A global setting can contain anything: with a "=" it contains awards.</summary>
    void Check(FieldInfo field, string value, LineReader line)
    {
        IList<CustomAttributeData> marks = field.GetCustomAttributesData();
        if (marks.FirstOrDefault(mark => mark.AttributeType.Name == "NamesAttribute") is { } names)
        {
            string kind = (string)names.ConstructorArguments[0].Value!;
            // The table of items may not have been read yet, so they are checked later, together with awards.
            if (kind == "item") awards.Add(($"{value}=1", line));
            else if (!(kind == "text" ? texts.Words.Contains(value) : assets.Has(Enum.Parse<AssetKind>(kind, ignoreCase: true), value)))
                problems.ReportMissing(kind, value, line.File, line.Number);
        }
        else if (marks.FirstOrDefault(mark => mark.AttributeType.Name == "MemberOfAttribute") is { } members)
        {
            string[] known = ((Type)members.ConstructorArguments[0].Value!).GetEnumNames();
            if (!known.Contains(value)) throw line.Error($"{field.Name}: '{value}' is not one of {string.Join(", ", known)}");
        }
        else if (marks.Any(mark => mark.AttributeType.Name == "AwardsAttribute") || (field.DeclaringType!.Name == "ConfigGlobal" && value.Contains('=')))
            awards.Add((value, line));
    }

    /// <summary>Adds every table that the game has a property for, so that those without rows can be read too.</summary>
    void AddEmpty()
    {
        foreach (PropertyInfo table in GameClasses.Game!.GetType("Hedgerow.ConfigUtil")?.GetProperties() ?? [])
            Find(table.PropertyType.GenericTypeArguments[1].Name);
    }

    /// <summary>Generates the level table from the level files.</summary>
    void AddLevels()
    {
        Table table = Find(Levels)!;
        foreach ((string name, LevelInfo info) in texts.Levels)
        {
            if (!int.TryParse(name.AsSpan(name.LastIndexOf('_') + 1), out int id)) continue;
            JsonObject row = table.Row(id.ToString(CultureInfo.InvariantCulture), null);
            row["Id"] = id;
            for (int i = 0; i < info.Stars.Count; i++) row[$"Score_star{i + 1}"] = info.Stars[i];
            if (info.IsHard) row["LevelType"] = 1;
            if (info.HelperCells.Length > 0) row["ReleasePropInfo"] = info.HelperCells;
            if (info.Skill is not { } skill) continue;
            row["SkillType"] = (int)skill.Type;
            row["CollectPiecesType"] = (int)skill.Colour;
            row["CollectPiecesAmount"] = skill.Count;
        }
    }

    /// <summary>Adds every key with its texts in all languages that have one.</summary>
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

    /// <summary>Ends the game with the last existing level and the chapter that contains it.</summary>
    void AddLimits()
    {
        int last = 0;
        while (Find(Levels)!.Rows.ContainsKey((last + 1).ToString(CultureInfo.InvariantCulture))) last++;
        // A chapter without an end includes all levels that are added later.
        if (Find(Chapters)!.Rows.Values.LastOrDefault() is { } newest && newest["EndLevel"] is null) newest["EndLevel"] = last;
        JsonObject? chapter = Find(Chapters)!.Rows.Values.FirstOrDefault(row => (int?)row["StartLevel"] <= last && last <= (int?)row["EndLevel"]);
        if (chapter is null && last > 0) problems.Add(Path.Combine(root, "tables"), 1, $"level {last} is in no chapter of {Chapters}");
        foreach ((string id, int value) in new[] { ("MaxLevelId", last), ("MaxChapterId", (int?)chapter?["Id"] ?? 0) })
        {
            JsonObject row = Find(Global)!.Row(id, null);
            (row["Id"], row["Value"]) = (id, value.ToString(CultureInfo.InvariantCulture));
        }
    }

    /// <summary>Parses all awards in the same way as the game.</summary>
    void CheckAwards()
    {
        foreach ((string text, LineReader line) in awards)
        {
            ProtocolLog.Receiver = mistake => problems.Add(line.File, line.Number, mistake);
            AwardText.Read(text, item =>
            {
                if (!Find(Items)!.Rows.ContainsKey(item)) problems.ReportMissing("item", item, line.File, line.Number, $" in {Items}");
                return true;
            });
        }
    }

    /// <summary>Encrypts and signs every table, and adds the public key with which the game verifies them.</summary>
    void Seal(RsaKey key)
    {
        Piece? settings = assets.Find(AssetKind.Data, "gameconfig");
        string? keyText;
        try
        {
            keyText = settings is null ? null : (string?)JsonNode.Parse(settings.Data(), documentOptions: TextContent.Json)?["TableKeyText"];
        }
        catch (JsonException)
        {
            // This error has been reported already, with its location.
            return;
        }
        string place = Path.Combine(root, $"{settings?.Place ?? "data/gameconfig"}.json");
        if (string.IsNullOrEmpty(keyText)) throw new ContentException(place, 1, "TableKeyText is missing: the tables are encrypted with it");
        using var cipher = SignedFile.CipherOf(keyText);
        FileEncoder.Use(key, cipher);
        foreach ((string name, Table table) in tables)
        {
            string file = $"{name}_TableData";
            var json = new JsonObject { ["TableName"] = file, ["Datas"] = new JsonArray([.. table.Rows.Values]) };
            assets.Add(Piece.Of("tables", AssetKind.Data, [file], FileEncoder.Encode(JsonSerializer.SerializeToUtf8Bytes(json))!));
        }
        assets.Add(Piece.Of("tables", AssetKind.Data, "PublicKey", key.PublicXml));
    }

    Table? Find(string name)
    {
        if (tables.TryGetValue(name, out Table? table)) return table;
        return GameClasses.Game!.GetType($"Hedgerow.{name}") is { } row
            && name.StartsWith("Config", StringComparison.Ordinal) ? tables[name] = new Table(row) : null;
    }

    /// <summary>Rows by key, in the order in which they were written.</summary>
    sealed class Table(Type rowClass)
    {
        readonly HashSet<string> written = [];

        public OrderedDictionary<string, JsonObject> Rows { get; } = [];

        public FieldInfo Field(string column, LineReader line) => rowClass.GetField(column)
            ?? throw line.Error($"{rowClass.Name} has no column '{column}' (it has {string.Join(", ", rowClass.GetFields().Select(field => field.Name))})");

        /// <summary>Returns the row with a key. A written row can extend a generated one, but writing a row twice is an error.</summary>
        public JsonObject Row(string key, LineReader? line)
        {
            if (line is not null && !written.Add(key)) throw line.Error($"duplicate row '{key}' in this table");
            if (!Rows.TryGetValue(key, out JsonObject? row)) Rows.Add(key, row = []);
            return row;
        }
    }
}
