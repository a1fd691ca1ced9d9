/*
 * Reads the settings of a level file line by line, partly into fields and partly straight into the
 * JSON object given to the constructor. Read must run before Info, Drops and Places are used: it
 * passes each line to the method that Readers holds for its first word, notes which line wrote
 * which property, and finally looks for missing lines and for goals that the board can't meet. The
 * flags in Drops are gathered by several of these methods. The board must be complete beforehand,
 * because goals are compared with its contents.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Levels.Text;

/// <summary>Parses the lines of a level file that aren't part of a picture: moves, goals, colours, drops and so on.</summary>
sealed class LevelSettings
{
    /// <summary>The default win rate, in percent.</summary>
    const int DefaultWins = 80;

    /// <summary>Examples of the lines that every level needs.</summary>
    static readonly string[] Required = ["colours A B C D", "goals 20 A", "stars 4000 9000 14000"];

    /// <summary>The keys in the level data for pieces that spawners keep on the board.</summary>
    static readonly Dictionary<DropElementTypeEnum, (string Prefix, string LevelPrefix, int Levels)> PacedDrops = new()
    {
        [DropElementType_Liquorice] = ("liq", "", 0),
        [DropElementType_Walnut] = ("wal", "walPro_", 3),
        [DropElementType_IceBox] = ("iBox", "iBoxPro_", 2),
        [DropElementType_Coin] = ("coin", "", 0),
    };

    /// <summary>All settings, with the methods that parse the rest of their lines.</summary>
    public static readonly Dictionary<string, Action<LevelSettings, WordReader>> Readers = new()
    {
        ["moves"] = static (level, reader) => level.moves = reader.Int("a number of moves", least: 1),
        ["seconds"] = static (level, reader) => level.seconds = reader.Int("a number of seconds", least: 1),
        ["stars"] = static (level, reader) => level.ReadStars(reader),
        ["hard"] = static (level, _) => level.isHard = true,
        ["wins"] = static (level, reader) => level.wins = reader.Int("the percentage of first tries that should be won"),
        ["skill"] = static (level, reader) => level.ReadSkill(reader),
        ["goals"] = static (level, reader) => level.ReadGoals(reader),
        ["colours"] = static (level, reader) => level.ReadColours(reader),
        ["odds"] = static (level, reader) => level.ReadOdds(reader),
        ["drops"] = static (level, reader) => level.ReadDrops(reader),
        ["specials"] = static (level, reader) => level.ReadSpecials(reader),
        ["gifts"] = static (level, reader) => level.ReadGifts(reader),
        ["collect"] = static (level, reader) => level.ReadCollect(reader),
        ["chameleons"] = static (level, reader) => level.ReadChameleons(reader),
        ["spawners"] = static (level, reader) => level.ReadSpawners(reader),
        ["json"] = static (level, reader) => level.ReadJson(reader),
    };

    readonly LevelSource source;
    readonly BoardPicture board;
    readonly JsonObject json;
    readonly List<(Token Place, GoalWord Goal, int Count)> goals = [];

    /// <summary>
    /// Zero means that the line is absent, as its reader asks for at least 1. Read accepts a level
    /// with moves, seconds or both.
    /// </summary>
    int seconds;
    int moves;
    readonly int[] stars = new int[3];
    bool isHard;
    LevelSkill? skill;
    int wins = DefaultWins;

    public LevelSettings(LevelSource source, BoardPicture board, JsonObject json)
    {
        this.source = source;
        this.board = board;
        this.json = json;
    }

    /// <summary>What the board's spawners may drop, or none if the level disables them.</summary>
    public DropElementTypeEnum Drops { get; private set; } = DropElementType_Pieces;

    public LevelInfo Info => new("", moves, stars, isHard, skill, wins, board.HelperCells);

    /// <summary>The names of the settings that have written each property of the level data.</summary>
    public Dictionary<string, Token> Places { get; } = [];

    public void Read()
    {
        HashSet<string> seen = [];
        foreach (List<Token> line in source.Settings)
        {
            Token name = line[0];
            // Add runs first, so repeatable names are recorded too. A second 'odds' line adds a
            // row and a second 'json' line adds properties, while other settings would overwrite
            // their first value.
            if (!seen.Add(name.Text) && name.Text is not ("json" or "odds")) throw source.Error(name, $"'{name.Text}' is set twice");
            WordReader reader = new(source, line[1..], name);
            Readers[name.Text](this, reader);
            reader.End();
            // A property belongs to the first line after which it exists: TryAdd keeps that name
            // even if a later line replaces the value.
            foreach ((string key, _) in json) Places.TryAdd(key, name);
        }

        // Reports one missing line at a time. If moves and colours are given but no goals, the
        // message shows 'goals 20 A'.
        string? missing = moves == 0 && seconds == 0 ? "moves 20" : Array.Find(Required, line => !seen.Contains(line.Split(' ')[0]));
        if (missing != null) throw new LevelTextException(source.File, 1, 1, $"add a line like '{missing}'");

        // Gifts and properties of the level data can add obstacles during the game.
        if (!seen.Contains("gifts") && !seen.Contains("json")) CheckGoals();
        // Written last, so it replaces a missionLimit from a 'json' line. 'moves 20' with 'stars
        // 4000 9000 14000' gives [0, 20, 4000, 9000, 14000].
        json["missionLimit"] = new JsonArray(seconds, moves, stars[0], stars[1], stars[2]);
    }

    void ReadStars(WordReader reader)
    {
        for (int i = 0; i < 3; i++)
        {
            stars[i] = reader.Int("three scores");
            if (i > 0 && stars[i] <= stars[i - 1]) throw reader.Error("every star needs a higher score than the one before");
        }
    }

    void ReadColours(WordReader reader)
    {
        int[] enabled = new int[Words.Colours.Count];
        while (!reader.AtEnd)
        {
            PiecesType colour = reader.Name(Words.Colours, "a colour");
            // A colour's slot is its value less 1, except for the balloon, which has slot 6.
            // Colours that aren't named stay 0, and naming one twice changes nothing.
            enabled[colour == PiecesType_Balloon ? 6 : (int)colour - 1] = 1;
        }

        json["colorEnable"] = Numbers(enabled);
    }

    void ReadGoals(WordReader reader)
    {
        if (!reader.TryTake("none"))
        {
            reader.Each(() =>
            {
                Token start = reader.Here;
                bool isAll = reader.TryTake("all");
                int count = isAll ? 0 : reader.Int("how many, or 'all'");
                GoalWord goal = reader.Name(Words.Goals, "a goal");
                if (isAll) count = CountAll(goal) ?? throw reader.Error(goal.PerElement > 0
                    ? $"no obstacle counts for {goal.Mission}: add it to ItemGoal"
                    : "write a number; 'all' only counts what is on the board");
                if (count == 0) throw isAll ? TooFew(start, goal, 0) : source.Error(start, "a goal needs at least 1");
                if (goals.Exists(other => other.Goal == goal)) throw source.Error(start, "this goal is set twice");

                goals.Add((start, goal, count));
                // A goal of this kind lets the spawners drop what is to be collected, without a
                // separate line for it.
                if (goal.Mission is Mission_CollectA or Mission_CollectB) Drops |= DropElementType_Collect;
            });
        }

        json["mission"] = Numbers(goals.SelectMany(goal => new[] { (int)goal.Goal.Mission, goal.Count }));
    }

    /// <summary>
    /// Runs after all lines because a 'gifts' or 'json' line may stand below the goals, and either
    /// one turns the check off. Goals that CountAll can't count pass.
    /// </summary>
    void CheckGoals()
    {
        foreach ((Token place, GoalWord goal, int count) in goals)
        {
            if (CountAll(goal) is { } there && there < count) throw TooFew(place, goal, there);
        }
    }

    LevelTextException TooFew(Token place, GoalWord goal, int count) =>
        source.Error(place, $"the level contains {(count == 0 ? "no" : $"only {count}")} {Words.Goals.First(entry => entry.Value == goal).Key}");

    /// <summary>
    /// Returns how much of a goal the board holds, or null if the board can't tell. Five elements
    /// that count 2 each give 10. With 999, numbers for chocolate and marshmallow pass the check up
    /// to that limit, and 'all' asks for 999.
    /// </summary>
    int? CountAll(GoalWord goal) => goal.Mission switch
    {
        // The rules count these themselves because they spread.
        Mission_Chocolate or Mission_Marshmallow => 999,
        _ when goal.PerElement > 0 && GoalElement.Of(goal.Mission) is { } wanted => board.Count(wanted.Element) * goal.PerElement,
        _ => null,
    };

    void ReadOdds(WordReader reader)
    {
        // Slot 0 holds the number after 'after', or 0 without it. This moves the colours one slot
        // up compared with ReadColours: each sits at its own value, the balloon at 7. Colours left
        // out weigh 0.
        int[] row = new int[1 + Words.Colours.Count];
        if (reader.TryTake("after"))
        {
            row[0] = reader.Int("a number of moves");
            reader.TryTake("moves");
            reader.TryTake(",");
        }

        reader.Each(() =>
        {
            int weight = reader.Int("a weight");
            PiecesType colour = reader.Name(Words.Colours, "a colour");
            row[colour == PiecesType_Balloon ? 7 : (int)colour] = weight;
        });
        // The first 'odds' line creates the array, and later ones append their rows in file order.
        if (json["colorProbability"] is not JsonArray rows) json["colorProbability"] = rows = [];
        rows.Add((JsonNode)Numbers(row));
    }

    /// <summary>Parses lines such as "drops 3 liquorice every 4-8, 2 walnut levels 60 30 10".</summary>
    void ReadDrops(WordReader reader) => reader.Each(() =>
    {
        int count = reader.Int("how many the board should contain");
        DropElementTypeEnum drop = reader.Name(Words.Drops, "something that drops");
        if (!PacedDrops.TryGetValue(drop, out (string Prefix, string LevelPrefix, int Levels) keys))
        {
            throw reader.Error("only liquorice, walnut, ice box and coin can be kept on the board");
        }

        Drops |= drop;
        json[keys.Prefix + "MinCount"] = count;
        if (reader.TryTake("every"))
        {
            // '4-8' gives 4 and 8. A single '5' is both the first and the last part, so the gap
            // runs from 5 to 5.
            string[] gap = reader.Here.Text.Split('-');
            if (!int.TryParse(gap[0], out int from) || !int.TryParse(gap[^1], out int to)) throw reader.Error("expected a range like 4-8");
            reader.TryTake(reader.Here.Text);
            json[keys.Prefix + "MinGap"] = from;
            json[keys.Prefix + "MaxGap"] = to;
        }

        bool hasWeights = reader.TryTake("levels");
        for (int i = 1; i <= keys.Levels; i++)
        {
            // Without 'levels', level 1 gets 100 and the others 0. With it, missing weights are 0:
            // 'levels 60 30' for walnut gives 60, 30 and 0. Liquorice and coin have no levels and
            // skip the loop.
            int weight = hasWeights && reader.TryInt(out int number) ? number : hasWeights || i > 1 ? 0 : 100;
            json[keys.LevelPrefix + i] = weight;
        }
    });

    void ReadSpecials(WordReader reader)
    {
        List<int> specials = [];
        reader.Each(() =>
        {
            int count = reader.Int("how many");
            // The line gives the count first, but the data has the piece before its count.
            specials.Add((int)reader.Name(Words.SpecialPieces, "a special piece"));
            specials.Add(count);
        });
        json["randomElement"] = Numbers(specials);
    }

    /// <summary>Parses lines such as "gifts 10 bomb, 5 snow 2": the weight, the content and its level.</summary>
    void ReadGifts(WordReader reader)
    {
        List<int> gifts = [];
        reader.Each(() =>
        {
            int weight = reader.Int("how likely it is");
            Token name = reader.Here;
            MyElement element = reader.TryName(Words.SpecialPieces, out MyElement special)
                ? special
                : reader.Name(Words.Elements, "an element").Id;
            if (weight > 0 && !LevelLimits.CanComeFromGift(element))
                throw source.Error(name, "a gift can't turn into this; only pieces and obstacles of one cell are possible");
            // The data has another order than the line: '5 snow 2' becomes the id of snow, 2, 5.
            // The level is 1 if it is left out.
            gifts.AddRange([(int)element, reader.TryInt(out int level) ? level : 1, weight]);
        });
        json["giftRandomEle"] = Numbers(gifts);
    }

    /// <summary>Parses lines such as "collect keep 2, due 0 5 10": how many stay on the board, and the moves at which more appear.</summary>
    void ReadCollect(WordReader reader)
    {
        // Applies to a line with only 'due'. One with only 'keep' writes an empty list of moves.
        int keep = 1;
        List<int> due = [];
        reader.Each(() =>
        {
            if (reader.TryTake("keep")) keep = reader.Int("how many");
            else if (reader.TryTake("due")) while (reader.TryInt(out int move)) due.Add(move);
            else throw reader.Error("expected 'keep' or 'due'");
        });
        json["collectMin"] = keep;
        json["collectExpect"] = Numbers(due);
    }

    void ReadChameleons(WordReader reader)
    {
        int count = reader.Int("how many");
        if (!reader.TryTake("every")) throw reader.Error("expected 'every' and a number of moves");
        // The interval is read last but stored first: 'chameleons 2 every 5 moves' gives [5, 2].
        json["chameleon"] = new JsonArray(reader.Int("a number of moves"), count);
        reader.TryTake("moves");
        Drops |= DropElementType_ChameleonPieces;
    }

    /// <summary>Parses lines such as "skill fish after 15 C".</summary>
    void ReadSkill(WordReader reader)
    {
        SkillTypeEnum type = reader.Name(Words.Skills, "a special piece");
        if (!reader.TryTake("after")) throw reader.Error("expected 'after' and the pieces that charge it: 'skill fish after 15 C'");
        int count = reader.Int("a number of pieces");
        skill = new LevelSkill(type, reader.Name(Words.Colours, "a colour"), count);
    }

    void ReadSpawners(WordReader reader)
    {
        if (!reader.TryTake("none")) throw reader.Error("expected 'none'; draw a picture 'spawner' to place them yourself");
        // Replaces the flags instead of adding one: it clears those from lines above, while lines
        // below can still add theirs.
        Drops = DropElementType_None;
    }

    /// <summary>Copies a property into the level data unchanged, for rare ones that have no setting of their own.</summary>
    void ReadJson(WordReader reader)
    {
        Token start = reader.Here;
        string text = "";
        while (!reader.AtEnd)
        {
            // Joins the words without spaces; the braces added below turn a bare "key": value into
            // an object. A line without words gives an empty object and changes nothing.
            text += reader.Here.Text;
            reader.TryTake(reader.Here.Text);
        }

        try
        {
            // The copy is needed because the value still belongs to the parsed object, and a node
            // can't have two parents. An existing property of the same name is overwritten.
            foreach ((string key, JsonNode? value) in JsonNode.Parse($"{{{text}}}")!.AsObject()) json[key] = value?.DeepClone();
        }
        catch (JsonException error)
        {
            throw source.Error(start, $"expected \"key\": value ({error.Message})");
        }
    }

    static JsonArray Numbers(IEnumerable<int> numbers) => [.. numbers.Select(number => (JsonNode)number)];
}
