using MatchThree;

namespace Hedgerow;

/// <summary>Places on the page of a level that effects fly from and to.</summary>
public sealed class BattleUIData
{
    /// <summary>Counters of the goals.</summary>
    public Dictionary<MissionTypeEnum, Node> MissionDic { get; } = [];

    /// <summary>Order of the page.</summary>
    public int SortingOrder { get; set; }

    /// <summary>The moves left.</summary>
    public Node? StepObj { get; set; }

    /// <summary>Where pieces for the helper go.</summary>
    public Node? SkillCollectionPosObj { get; set; }

    /// <summary>The helper.</summary>
    public Node? MascotObj { get; set; }

    public Node? GetMissionObj(MissionTypeEnum mission)
    {
        if (MissionDic.TryGetValue(mission, out Node? node)) return node;
        LogUtil.LogError($"The page of the level has no counter for the goal {mission}");
        return null;
    }
}
