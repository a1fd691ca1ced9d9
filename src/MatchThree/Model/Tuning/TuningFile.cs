/*
 * Turns a YAML tuning text into static configuration values. The constructor checks the length and
 * the nesting of the text before it builds the node tree, and keeps the top-level mapping in root.
 * Apply then goes through the attributed fields of MatchConfig by reflection and refills the lists
 * and tables that don't fit a single field. Find and As do the lookups for both steps of Apply: a
 * missing key or a wrong kind of node throws InvalidDataException with a line, while a malformed
 * number only logs a warning.
 */
using System.Globalization;
using System.Reflection;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;
using YamlDotNet.RepresentationModel;

namespace MatchThree;

/// <summary>The key of a value at the top level of the tuning file.</summary>
[AttributeUsage(AttributeTargets.Field)]
class KeyAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>The key of a value in the section of the selected game model.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class RuleAttribute(string name) : KeyAttribute(name)
{
    /// <summary>
    /// Unless model A is selected, Apply skips such a field before looking up its key, so the
    /// section of model B may omit it and the field keeps its value.
    /// </summary>
    public bool OnlyInModelA { get; set; }
}

/// <summary>Reads the tuning file into <see cref="MatchConfig"/>.</summary>
sealed class TuningFile
{
    const string FileName = "MatchThreeConfig";

    // The file is a flat list of values with a few nested lists. Deeper nesting or aliases could crash the parser.
    const int MaxTextLength = 256 * 1024;
    /// <summary>
    /// The top-level mapping counts as level 1, which leaves nine levels below it.
    /// </summary>
    const int DeepestNesting = 10;

    readonly YamlMappingNode root;

    public TuningFile(TextReader input)
    {
        string text = input.ReadToEnd();
        if (text.Length > MaxTextLength) throw new InvalidDataException($"{FileName}: {text.Length} characters; a tuning text has at most {MaxTextLength}");
        try
        {
            // Must run before Load, which builds the whole tree at once. The InvalidDataException
            // it throws passes both catch blocks unchanged, while syntax errors met here are
            // wrapped like those from Load.
            checkShape(text);
            YamlStream stream = [];
            stream.Load(new StringReader(text));
            // An empty text has no document, and a top-level list or single value isn't a mapping;
            // both are rejected. Only the first document is read.
            root = stream.Documents.Count > 0 && stream.Documents[0].RootNode is YamlMappingNode mapping
                ? mapping
                : throw new InvalidDataException($"{FileName}: expected keys with values");
        }
        catch (YamlException error)
        {
            throw new InvalidDataException($"{FileName}({error.Start.Line}): invalid YAML: {error.Message}", error);
        }
        catch (InvalidOperationException error)
        {
            // The parser throws this for some damaged texts.
            throw new InvalidDataException($"{FileName}: invalid YAML: {error.Message}", error);
        }
    }

    public void Apply()
    {
        // The value 1 selects model A and any other number model B. Only the selected section is
        // looked up, so the other one may be missing.
        bool isModelA = intParse(Scalar(root, "Option_GameModel").Value) == 1;
        YamlMappingNode model = Find<YamlMappingNode>(root, isModelA ? "Option_Model_A" : "Option_Model_B");

        // GetFields promises no order. Sorting by token keeps it stable, so a text with several
        // errors reports the same one each time.
        foreach (FieldInfo field in typeof(MatchConfig).GetFields().OrderBy(field => field.MetadataToken))
        {
            if (field.GetCustomAttribute<KeyAttribute>() is not { } key) continue;
            if (key is RuleAttribute { OnlyInModelA: true } && !isModelA) continue;

            YamlScalarNode value = Scalar(key is RuleAttribute ? model : root, key.Name);
            // The target is null because the fields are static. Each arm must yield exactly the
            // field's type, and types other than int and float end up in boolParse, so a field of
            // a new type needs its own arm.
            field.SetValue(null, Type.GetTypeCode(field.FieldType) switch
            {
                TypeCode.Int32 => IntOf(value, key.Name),
                TypeCode.Single => FloatOf(value, key.Name),
                _ => boolParse(value.Value),
            });
        }

        Fill(Cof_ExcludePiecesType, "ExcludePiecesType");
        Fill(Cof_Match_Bomb_Range, "Match_Bomb_Range");
        Fill(Cof_Match_BombWithBomb_Range, "Match_BombWithBomb_Range");

        const string delays = "CompleteMissionDelayTimeInfo";
        Cof_CompleteMissionDelayTimeInfo.Clear();
        foreach ((YamlNode goal, YamlNode delay) in Find<YamlMappingNode>(root, delays))
        {
            // Keys that differ as text can give the same goal, such as 5 and 05, so duplicates are
            // checked after parsing.
            if (!Cof_CompleteMissionDelayTimeInfo.TryAdd(IntOf(goal, delays), FloatOf(delay, delays)))
            {
                throw new InvalidDataException($"{FileName}({goal.Start.Line}): \"{delays}\" contains the goal {goal} twice");
            }
        }

        // Reads the Cof_ values as they are now, so it has to stay behind the loop that loads the
        // fields.
        Cof_StepToEffectWeight.Clear();
        Cof_StepToEffectWeight.Add(1, Cof_StepToEffectFish);
        Cof_StepToEffectWeight.Add(2, Cof_StepToEffectVertical);
        Cof_StepToEffectWeight.Add(3, Cof_StepToEffectHorizontal);
        Cof_StepToEffectWeight.Add(4, Cof_StepToEffectBomb);
    }

    static void checkShape(string text)
    {
        Parser parser = new(new StringReader(text));
        int depth = 0;
        while (parser.MoveNext())
        {
            switch (parser.Current)
            {
                // The guard also does the counting: it runs for each start event, even when the
                // case isn't taken. Ten nested starts raise depth to 10 and pass; the eleventh
                // makes it 11 and throws.
                case MappingStart or SequenceStart when ++depth > DeepestNesting:
                    throw new InvalidDataException($"{FileName}({parser.Current.Start.Line}): lists are nested more than {DeepestNesting} deep");
                case MappingEnd or SequenceEnd:
                    depth--;
                    break;
                case AnchorAlias alias:
                    throw new InvalidDataException($"{FileName}({alias.Start.Line}): write out the value; references like *{alias.Value} are not supported");
            }
        }
    }

    void Fill(List<int> list, string key)
    {
        // Clearing first lets Apply run again without doubling the entries. The list object itself
        // stays the same.
        list.Clear();
        list.AddRange(Find<YamlSequenceNode>(root, key).Select(item => IntOf(item, key)));
    }

    /// <summary>Reads an integer. An invalid value counts as 0 and logs a warning.</summary>
    static int IntOf(YamlNode node, string key)
    {
        string? text = As<YamlScalarNode>(node, key).Value;
        // TryParse only decides about the warning, for example for 1.5 or 3000000000; the result
        // comes from intParse.
        if (!int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out _)) WarnOf(node, key, "not a whole number");
        return intParse(text);
    }

    static float FloatOf(YamlNode node, string key)
    {
        string? text = As<YamlScalarNode>(node, key).Value;
        // TryParse accepts NaN and infinity, so finiteness is checked separately.
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) || !float.IsFinite(number))
            WarnOf(node, key, "not a number");
        return floatParse(text);
    }

    static void WarnOf(YamlNode node, string key, string what) =>
        MatchLog.warn($"{FileName}({node.Start.Line}): '{node}' of \"{key}\" is {what} and counts as 0");

    static YamlScalarNode Scalar(YamlMappingNode parent, string key) => Find<YamlScalarNode>(parent, key);

    /// <summary>
    /// A missing key has no position of its own, so the error gives the line where the parent
    /// mapping starts.
    /// </summary>
    static T Find<T>(YamlMappingNode parent, string key) where T : YamlNode => parent.Children.TryGetValue(key, out YamlNode? node)
        ? As<T>(node, key)
        : throw new InvalidDataException($"{FileName}({parent.Start.Line}): the key \"{key}\" is missing");

    static T As<T>(YamlNode node, string key) where T : YamlNode => node as T ?? throw new InvalidDataException(
        $"{FileName}({node.Start.Line}): \"{key}\" is a {node.NodeType.ToString().ToLowerInvariant()}, which is not allowed here");
}
