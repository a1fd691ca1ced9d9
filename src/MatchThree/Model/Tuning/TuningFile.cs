using System.Reflection;
using YamlDotNet.RepresentationModel;

namespace MatchThree;

/// <summary>The name of a tuning value at the top of the tuning text.</summary>
[AttributeUsage(AttributeTargets.Field)]
class KeyAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>The name of a tuning value inside the chosen game model.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class RuleAttribute(string name) : KeyAttribute(name)
{
    public bool OnlyInModelA { get; set; }
}

/// <summary>The tuning text, and how it fills <see cref="MatchConfig"/>.</summary>
sealed class TuningFile
{
    const string FileName = "MatchThreeConfig";

    readonly YamlMappingNode root;

    public TuningFile(TextReader input)
    {
        YamlStream stream = [];
        stream.Load(input);
        root = stream.Documents.Count > 0 && stream.Documents[0].RootNode is YamlMappingNode mapping
            ? mapping
            : throw new InvalidDataException($"{FileName}: expected a list of keys with values");
    }

    public void Apply()
    {
        bool isModelA = intParse(Scalar(root, "Option_GameModel")) == 1;
        YamlMappingNode model = Find<YamlMappingNode>(root, isModelA ? "Option_Model_A" : "Option_Model_B");

        foreach (FieldInfo field in typeof(MatchConfig).GetFields().OrderBy(field => field.MetadataToken))
        {
            if (field.GetCustomAttribute<KeyAttribute>() is not { } key) continue;
            if (key is RuleAttribute { OnlyInModelA: true } && !isModelA) continue;

            string? text = Scalar(key is RuleAttribute ? model : root, key.Name);
            field.SetValue(null, Type.GetTypeCode(field.FieldType) switch
            {
                TypeCode.Int32 => intParse(text),
                TypeCode.Single => floatParse(text),
                _ => boolParse(text),
            });
        }

        Fill(Cof_ExcludePiecesType, "ExcludePiecesType");
        Fill(Cof_Match_Bomb_Range, "Match_Bomb_Range");
        Fill(Cof_Match_BombWithBomb_Range, "Match_BombWithBomb_Range");

        Cof_CompleteMissionDelayTimeInfo.Clear();
        foreach ((YamlNode goal, YamlNode delay) in Find<YamlMappingNode>(root, "CompleteMissionDelayTimeInfo"))
        {
            Cof_CompleteMissionDelayTimeInfo.Add(intParse(goal.ToString()), floatParse(delay.ToString()));
        }

        Cof_StepToEffectWeight.Clear();
        Cof_StepToEffectWeight.Add(1, Cof_StepToEffectFish);
        Cof_StepToEffectWeight.Add(2, Cof_StepToEffectVertical);
        Cof_StepToEffectWeight.Add(3, Cof_StepToEffectHorizontal);
        Cof_StepToEffectWeight.Add(4, Cof_StepToEffectBomb);
    }

    void Fill(List<int> list, string key)
    {
        list.Clear();
        list.AddRange(Find<YamlSequenceNode>(root, key).Select(item => intParse(item.ToString())));
    }

    static string? Scalar(YamlMappingNode parent, string key) => Find<YamlScalarNode>(parent, key).Value;

    static T Find<T>(YamlMappingNode parent, string key) where T : YamlNode
    {
        if (!parent.Children.TryGetValue(key, out YamlNode? node))
        {
            throw new InvalidDataException($"{FileName}({parent.Start.Line}): the key \"{key}\" is missing");
        }

        return node as T ?? throw new InvalidDataException(
            $"{FileName}({node.Start.Line}): \"{key}\" is a {node.NodeType.ToString().ToLowerInvariant()}, which does not fit here");
    }
}
