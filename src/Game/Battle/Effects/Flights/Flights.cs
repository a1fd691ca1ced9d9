using System.Numerics;

namespace Hedgerow;

/// <summary>All flights during one attempt at a level. Items with the same target leave one after another, so that its counter changes evenly.</summary>
public sealed class Flights
{
    /// <summary>Seconds between two items that leave for the same target.</summary>
    const float Gap = 0.04f;

    /// <summary>Seconds of waiting at which the gap is halved, so that the pieces of a large explosion are soon counted.</summary>
    const float LongWait = 0.6f;

    /// <summary>Seconds until an item has left the board and is drawn above the page.</summary>
    const float LeaveBoardTime = 0.144f;

    /// <summary>Seconds that the last sparks of a trail stay after the landing.</summary>
    const float TrailTime = 0.45f;

    const int OverPageOrder = 10;
    const float NudgeTime = 0.16f;

    /// <summary>Items that leave from one cell or column fan out over this many curves. Otherwise they would overlap where they turn.</summary>
    const int FanWidth = 4;

    const float FanStep = 2.4f;

    readonly Dictionary<FlightTarget, double> nextStarts = [];
    int flying;
    double lastArrival;

    /// <summary>Whether any item is still flying.</summary>
    public bool IsAnyFlying => flying > 0;

    /// <summary>Seconds until all flying items have arrived.</summary>
    public float TimeLeft => MathF.Max(0, (float)(lastArrival - World.Current.RealTime));

    /// <summary>Starts the flights of items that were collected at the same moment.</summary>
    public void Start(IEnumerable<BattlePiecesFlyData> taken)
    {
        foreach (IGrouping<FlightTarget, BattlePiecesFlyData> group in taken.GroupBy(flight => flight.Target)) StartTogether(group.Key, [.. group]);
    }

    /// <summary>Makes the end of the level wait for an arrival in some seconds. Items that are moved by other code must be announced here too.</summary>
    public void Expect(float seconds) => lastArrival = Math.Max(lastArrival, World.Current.RealTime + seconds);

    void StartTogether(FlightTarget target, List<BattlePiecesFlyData> flights)
    {
        (bool isRow, bool isReversed) = flights.Count < 2 ? default : CollectFlight.Arrange(flights[0].FlyObj.WorldPosition, flights[1].FlyObj.WorldPosition);
        if (isReversed) flights.Reverse();
        Vector2 first = flights[0].FlyObj.WorldPosition;
        for (int i = 0; i < flights.Count; i++)
        {
            double now = World.Current.RealTime, start = Math.Max(now + flights[i].Delay, nextStarts.GetValueOrDefault(target));
            nextStarts[target] = start + Gap / (1 + (start - now) / LongWait);
            Vector2 bend = target.Move.Bend(first, target.Place, i, isRow);
            if (!isRow && flights.Count > 1) bend.X += (i % FanWidth - (FanWidth - 1) / 2f) * FanStep;
            Launch(flights[i], i, bend, (float)(start - now));
        }
    }

    void Launch(BattlePiecesFlyData flight, int index, Vector2 bend, float wait)
    {
        Node item = flight.FlyObj;
        flying++;
        Node? trail = flight.SetSortingOrder && item.Get<BattlePieces>() is not null ? AddTrail(item) : null;
        if (flight.SetSortingOrder) Lift(item, index);
        if (flight.Delay > 0)
        {
            // Until it leaves, the item would cover its cell.
            item.IsActive = false;
            Tween.Delay(item, wait, () => item.IsActive = true);
        }
        Vector2 start = item.WorldPosition + flight.Nudge, target = flight.Target.Place;
        float seconds = flight.Target.Move.Duration(index, Vector2.Distance(start, target));

        var way = new Sequence(item);
        if (flight.Nudge != Vector2.Zero) way.Append(item.MoveBy(flight.Nudge, NudgeTime).Ease(NudgeCurveOf(item)));
        // With linear progress, the item is slowest where the curve turns, but never stops.
        way.Append(Tween.Value(item, 0, 1, seconds, share => item.WorldPosition = BezierUtils.CalculateCubicBezierPoint(share, start, bend, target))
            .Ease(Eases.Linear));
        way.Join(item.ScaleTo(flight.TargetScale, seconds).Ease(Eases.InQuad));
        way.After(wait).OnDone(() => Arrive(flight, trail));
        Expect(wait + way.Duration);
    }

    void Arrive(BattlePiecesFlyData flight, Node? trail)
    {
        flying--;
        if (trail?.Parent == flight.FlyObj)
        {
            // The last sparks fade out where they are.
            trail.SetParent(BattleManager.instance.ElementRootObject);
            Util.StopParticleSystem(trail);
            BattleManager.instance.DespawnLater(trail, TrailTime, null);
        }
        if (flight.OnComplete is null) BattlePoolManager.instance.DespawnGameObject(flight.FlyObj);
        flight.Target.Count();
        flight.OnComplete?.Invoke();
    }

    /// <summary>Gets the easing of the movement out of a side exit. Only pieces leave through one.</summary>
    static Ease NudgeCurveOf(Node piece) =>
        piece.Get<SelfAnimationCurve>()!.AnimationCurveInfos.Find(static curve => curve.name == "StartCollectionPiecesCurve").AnimationCurve;

    /// <summary>Adds a trail of sparks, so that the flying piece stands out from those on the board.</summary>
    static Node? AddTrail(Node piece)
    {
        Node? trail = BattleManager.instance.PlayParticles(piece.WorldPosition, EBattleParticleType.Effect_Goal_Trail, autoDespawn: false);
        trail?.SetParent(piece);
        return trail;
    }

    /// <summary>Makes an item jump off its cell. It is drawn above the board first, and then above the page.</summary>
    static void Lift(Node item, int index)
    {
        item.Get<BattlePieces>()?.PlayCommonAnimation("Ani_Pieces_Lift");
        BattleHelper.SetRendererSortingOrder(item, (int)EBattleOrderInLayer.Pieces_StartFly * 10 + index, multiply: false);
        Tween.Delay(item, LeaveBoardTime, () =>
            BattleHelper.SetRendererSortingOrder(item, BattleManager.instance.CurrentBattleUIData.SortingOrder + index + OverPageOrder, multiply: false));
    }
}
