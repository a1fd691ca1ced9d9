using System.Numerics;

namespace Hedgerow;

/// <summary>All that flies in one attempt at a level. What goes to one place leaves one after the other, so that its counter runs evenly.</summary>
public sealed class Flights
{
    /// <summary>Seconds between two things that leave for one place.</summary>
    const float Gap = 0.04f;

    /// <summary>When a thing has left the board and may pass over the page.</summary>
    const float LeaveBoardTime = 0.144f;

    const int OverPageOrder = 10;
    const float NudgeTime = 0.16f;

    /// <summary>What leaves from one place or column spreads like a fan, or it would lie in a pile where it turns.</summary>
    const int FanWidth = 4;

    const float FanStep = 2.4f;

    readonly Dictionary<FlightGoal, double> nextStarts = [];
    int flying;
    double lastArrival;

    /// <summary>Whether anything is still on its way.</summary>
    public bool IsAnyFlying => flying > 0;

    /// <summary>Seconds until everything that is on its way has arrived.</summary>
    public float TimeLeft => MathF.Max(0, (float)(lastArrival - World.Current.RealTime));

    /// <summary>Sends off what was taken at the same moment.</summary>
    public void Start(IEnumerable<Flight> taken)
    {
        foreach (IGrouping<FlightGoal, Flight> together in taken.GroupBy(flight => flight.Goal)) StartTogether(together.Key, [.. together]);
    }

    /// <summary>Something arrives after some seconds. What flies by itself tells it too, so that the end of the level waits for it.</summary>
    public void Expect(float seconds) => lastArrival = Math.Max(lastArrival, World.Current.RealTime + seconds);

    void StartTogether(FlightGoal goal, List<Flight> flights)
    {
        (bool isRow, bool isReversed) = flights.Count < 2 ? default : CollectFlight.Arrange(flights[0].Thing.WorldPosition, flights[1].Thing.WorldPosition);
        if (isReversed) flights.Reverse();
        Vector2 first = flights[0].Thing.WorldPosition;
        for (int i = 0; i < flights.Count; i++)
        {
            double now = World.Current.RealTime, start = Math.Max(now + flights[i].Delay, nextStarts.GetValueOrDefault(goal));
            nextStarts[goal] = start + Gap;
            Vector2 bend = goal.Move.Bend(first, goal.Place, i, isRow);
            if (!isRow && flights.Count > 1) bend.X += (i % FanWidth - (FanWidth - 1) / 2f) * FanStep;
            Launch(flights[i], i, bend, (float)(start - now));
        }
    }

    void Launch(Flight flight, int index, Vector2 bend, float wait)
    {
        Node thing = flight.Thing;
        flying++;
        Node? trail = flight.IsLifted && thing.Get<BattlePieces>() is not null ? Lighten(thing) : null;
        if (flight.IsLifted) Lift(thing, index);
        if (flight.Delay > 0)
        {
            // What comes later would hide the place that it flies from.
            thing.IsActive = false;
            Tween.Delay(thing, wait, () => thing.IsActive = true);
        }
        Vector2 start = thing.WorldPosition + flight.Nudge, target = flight.Goal.Place;
        float seconds = flight.Goal.Move.Duration(index, Vector2.Distance(start, target));

        var way = new Sequence(thing);
        if (flight.Nudge != Vector2.Zero) way.Append(thing.MoveBy(flight.Nudge, NudgeTime).Ease(Eases.InQuad));
        // Swung like this, it is slowest where it turns, and never halts.
        way.Append(Tween.Value(thing, 0, 1, seconds, share => thing.WorldPosition = BezierUtils.CalculateCubicBezierPoint(share, start, bend, target))
            .Ease(Eases.Linear));
        way.Join(thing.ScaleTo(flight.Scale, seconds).Ease(Eases.InQuad));
        way.After(wait).OnDone(() => Arrive(flight, trail));
        Expect(wait + way.Duration);
    }

    void Arrive(Flight flight, Node? trail)
    {
        flying--;
        // Its last sparks fade where they are.
        if (trail?.Parent == flight.Thing) trail.SetParent(BattleManager.instance.ElementRootObject);
        if (flight.OnArrive is null) BattlePoolManager.instance.DespawnGameObject(flight.Thing);
        flight.Goal.Count();
        flight.OnArrive?.Invoke();
    }

    /// <summary>Sparks behind a piece tell it from those that lie on the board.</summary>
    static Node? Lighten(Node piece)
    {
        Node? trail = BattleManager.instance.PlayParticles(piece.WorldPosition, EBattleParticleType.Effect_Goal_Trail);
        trail?.SetParent(piece);
        return trail;
    }

    /// <summary>A thing jumps off its cell before it sinks, over the board at first and then over the page.</summary>
    static void Lift(Node thing, int index)
    {
        thing.Get<BattlePieces>()?.PlayCommonAnimation("Ani_Pieces_Lift");
        BattleHelper.SetRendererSortingOrder(thing, (int)EBattleOrderInLayer.Pieces_StartFly * 10 + index, multiply: false);
        Tween.Delay(thing, LeaveBoardTime, () =>
            BattleHelper.SetRendererSortingOrder(thing, BattleManager.instance.CurrentBattleUIData.SortingOrder + index + OverPageOrder, multiply: false));
    }
}
