using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>An item that flies to the place where it is counted.</summary>
public sealed record BattlePiecesFlyData(Node FlyObj, FlightTarget Target)
{
    /// <summary>Scale of the item when it arrives.</summary>
    public float TargetScale { get; init; } = Target.Scale;

    /// <summary>Seconds before the item may start. It is hidden until then.</summary>
    public float Delay { get; init; }

    /// <summary>Movement before the flight, for pieces that leave the board at the side.</summary>
    public Vector2 Nudge { get; init; }

    /// <summary>Whether the item jumps off the board, and is drawn above the board and then above the page.</summary>
    public bool SetSortingOrder { get; init; } = true;

    /// <summary>Called when the item arrives. Without it, the item returns to the pool.</summary>
    public Action? OnComplete { get; init; }
}

/// <summary>A target that counts arriving items. Equal targets share one queue.</summary>
public abstract record FlightTarget(Vector2 Place, PiecesCollectMove Move, float Scale)
{
    /// <summary>Called when an item arrives.</summary>
    public abstract void Count();

    /// <summary>Ignores the place, because a counter moves a little whenever an item arrives. Derived records also compare their own properties.</summary>
    public virtual bool Equals(FlightTarget? other) => EqualityContract == other?.EqualityContract;

    public override int GetHashCode() => EqualityContract.GetHashCode();
}

/// <summary>The counter of a goal on the level page.</summary>
public sealed record MissionCounterTarget(MissionTypeEnum Mission, Vector2 Place)
    : FlightTarget(Place, Mission is Mission_Mail or Mission_BearInHoney ? PiecesCollectMove.LargeToPage : PiecesCollectMove.ToPage, 0.8f)
{
    public override void Count() => Report(Mission, hasFlown: true);

    /// <summary>Reports progress on a goal. Coins are counted up, everything else is counted down.</summary>
    public static void Report(MissionTypeEnum mission, bool hasFlown) => MessageDispatcher.SendMessage(null, mission == Mission_Coin
        ? DispatcherName.BATTLE_SINGLE_MISSION_ADD
        : hasFlown ? DispatcherName.BATTLE_SINGLE_MISSION_UPDATE : DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, mission);
}

/// <summary>The hedgehog's skill bar. The hedgehog helps when it is full.</summary>
public sealed record SkillBarTarget(Vector2 Place) : FlightTarget(Place, PiecesCollectMove.ToPage, 0.7f)
{
    public override void Count() => MessageDispatcher.SendMessage(null, DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE, BattleManager.instance.SkillTurnCount);
}

/// <summary>An element on the board that collects pieces.</summary>
public sealed record CollectorTarget(BattlePiecesBase Collector, Node View, int Uses)
    : FlightTarget(Collector.PiecesFlyTargetPos, Collector.Move, Collector.PieceScale)
{
    public override void Count()
    {
        if (View.Uses == Uses) Collector.OnPiecesCollect();
    }
}

/// <summary>The view of an element that pieces can fly into, such as a curtain.</summary>
public abstract class BattlePiecesBase : Component
{
    public abstract Vector2 PiecesFlyTargetPos { get; }

    /// <summary>Scale of the pieces when they arrive.</summary>
    public abstract float PieceScale { get; }

    /// <summary>The way in which pieces fly to this element.</summary>
    public abstract PiecesCollectMove Move { get; }

    /// <summary>Called when a piece arrives.</summary>
    public abstract void OnPiecesCollect();
}
