using System.Numerics;
using MatchThree;

namespace Hedgerow;

public enum EBattleFlyType { MissionFly = 0, CollectionFly = 1, MailFly = 2, CurtainFly = 3, DrillFly = 4 }

/// <summary>One thing on its way to where it is counted.</summary>
public sealed class BattlePiecesFlyData
{
    public EBattleFlyType BattleFlyType { get; init; }
    public required Node FlyObj { get; init; }
    public Vector2 TargetPos { get; init; }

    /// <summary>Seconds before it leaves.</summary>
    public float Delay { get; init; }

    /// <summary>Called when it has arrived.</summary>
    public Action? OnComplete { get; init; }

    public float TargetScale { get; init; } = 0.8f;
    public bool SetSortingOrder { get; init; } = true;

    /// <summary>Whether it goes back to the pool when it arrives.</summary>
    public bool Despwan { get; init; } = true;

    public int SortingOrderOffset { get; init; }
    public MissionTypeEnum MissionType { get; init; }
    public Pieces? Pieces { get; init; }

    public override string ToString() =>
        $"BattleFlyType = {BattleFlyType},TargetScale = {TargetScale},FlyObj = {FlyObj.Name},SetSortingOrder = {SetSortingOrder}";
}
