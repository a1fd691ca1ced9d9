using MatchThree;

namespace Hedgerow;

/// <summary>Places on the page of a level that effects fly from and to.</summary>
public sealed class BattleUIData
{
    /// <summary>Counters of the goals.</summary>
    public Dictionary<MissionTypeEnum, Node> MissionDic { get; } = [];

    /// <summary>Order of the page.</summary>
    public int SortingOrder { get; set; }

    /// <summary>The counter of the moves left.</summary>
    public Node? StepObj { get; set; }

    /// <summary>The bar of the hedgehog, where the pieces go for which he helps.</summary>
    public Node? SkillCollectionPosObj { get; set; }

    /// <summary>The hedgehog, who watches the level and helps.</summary>
    public Node? MascotObj { get; set; }

    /// <summary>The helpers at the foot of the board.</summary>
    public List<Sol_Prop_BattleMain> LevelProps { get; init; } = [];

    public Node? GetMissionObj(MissionTypeEnum mission)
    {
        if (MissionDic.TryGetValue(mission, out Node? node)) return node;
        LogUtil.LogError($"The page of the level has no counter for the goal {mission}");
        return null;
    }
}
