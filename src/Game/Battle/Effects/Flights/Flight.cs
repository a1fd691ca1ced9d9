using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>One thing on its way to where it is counted.</summary>
public sealed record Flight(Node Thing, FlightGoal Goal)
{
    /// <summary>Its size when it arrives.</summary>
    public float Scale { get; init; } = Goal.Scale;

    /// <summary>Seconds before it may leave; it is not seen until then.</summary>
    public float Delay { get; init; }

    /// <summary>What leaves the board at a side moves out of it first.</summary>
    public Vector2 Nudge { get; init; }

    /// <summary>Whether the thing is lifted over the board, and then over the page.</summary>
    public bool IsLifted { get; init; } = true;

    /// <summary>What becomes of it when it has arrived; else it goes back to the pool.</summary>
    public Action? OnArrive { get; init; }
}

/// <summary>A place that counts what arrives there. Equal ones share one queue.</summary>
public abstract record FlightGoal(Vector2 Place, CollectMove Move, float Scale)
{
    /// <summary>Something has arrived.</summary>
    public abstract void Count();
}

/// <summary>The counter of a goal on the page of the level.</summary>
public sealed record MissionGoal(MissionTypeEnum Mission, Vector2 Place)
    : FlightGoal(Place, Mission is Mission_Mail or Mission_BearInHoney ? CollectMove.LargeToPage : CollectMove.ToPage, 0.8f)
{
    public override void Count() => Tell(Mission, hasFlown: true);

    /// <summary>Coins add up; of everything else there is one less to go.</summary>
    public static void Tell(MissionTypeEnum mission, bool hasFlown) => MessageDispatcher.SendMessage(null, mission == Mission_Coin
        ? DispatcherName.BATTLE_SINGLE_MISSION_ADD
        : hasFlown ? DispatcherName.BATTLE_SINGLE_MISSION_UPDATE : DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, mission);
}

/// <summary>The bar of the hedgehog, who helps when it is full.</summary>
public sealed record SkillGoal(Vector2 Place) : FlightGoal(Place, CollectMove.ToPage, 0.7f)
{
    public override void Count() => MessageDispatcher.SendMessage(null, DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE, BattleManager.instance.SkillTurnCount);
}

/// <summary>Something on the board that asks for pieces.</summary>
public sealed record CollectorGoal(IPiecesCollector Collector, Node View, int Uses)
    : FlightGoal(Collector.PiecesFlyTargetPos, Collector.Move, Collector.PieceScale)
{
    public override void Count()
    {
        if (View.Uses == Uses) Collector.OnPiecesCollect();
    }
}

/// <summary>What a curtain or the like must tell and hear, so that pieces can fly into it.</summary>
public interface IPiecesCollector
{
    Vector2 PiecesFlyTargetPos { get; }

    /// <summary>How large pieces are when they are in it.</summary>
    float PieceScale { get; }

    /// <summary>How pieces fly there.</summary>
    CollectMove Move { get; }

    /// <summary>A piece has arrived.</summary>
    void OnPiecesCollect();
}
