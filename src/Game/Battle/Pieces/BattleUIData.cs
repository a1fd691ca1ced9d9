using MatchThree;

namespace Hedgerow;

/// <summary>Positions on the level page that effects fly from and to.</summary>
public sealed class BattleUIData
{
    /// <summary>Counters of the goals.</summary>
    public Dictionary<MissionTypeEnum, Node> MissionDic { get; } = [];

    /// <summary>Sorting order of the page.</summary>
    public int SortingOrder { get; set; }

    /// <summary>The counter of the remaining moves.</summary>
    public Node? StepObj { get; set; }

    /// <summary>The skill bar of the hedgehog, which the collected pieces fly to.</summary>
    public Node? SkillCollectionPosObj { get; set; }

    /// <summary>The hedgehog beside the board, which throws special pieces when the skill bar is full.</summary>
    public Node? MascotObj { get; set; }

    /// <summary>The props below the board.</summary>
    public List<Sol_Prop_BattleMain> LevelProps { get; init; } = [];

    public Node? GetMissionObj(MissionTypeEnum mission)
    {
        if (MissionDic.TryGetValue(mission, out Node? node)) return node;
        LogUtil.LogError($"The page of the level has no counter for the goal {mission}");
        return null;
    }
}
