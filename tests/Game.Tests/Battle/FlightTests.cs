/*
 * Checks the pure calculations of flights by calling them directly, without starting a game. They
 * decide which of two pieces leaves first, which pieces share a queue, how a path bends and how
 * fish travel round their ring. The tests share nothing but the tolerance, so they can run in any
 * order. AssertClose is used where rounding may creep in; the other comparisons are exact.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>The calculations behind everything that flies over the board.</summary>
public sealed class FlightTests
{
    const float Tolerance = 0.0001f;

    /// <summary>
    /// The second piece flies first when isReversed is true: from (0, 0) and (1, 0) the right one
    /// is the second. Y points up, so of (0, 1) and (0, 0) the second is the lower one.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0, true, true)]
    [InlineData(1, 0, 0, 0, true, false)]
    [InlineData(0, 1, 0, 0, false, true)]
    [InlineData(0, 0, 0, 1, false, false)]
    [InlineData(0, 0.4, 0.4, 0, false, false)]
    public void The_right_and_the_lower_piece_fly_first(float x1, float y1, float x2, float y2, bool isHorizontal, bool isReversed) =>
        Assert.Equal((isHorizontal, isReversed), CollectFlight.Arrange(new Vector2(x1, y1), new Vector2(x2, y2)));

    [Fact]
    public void All_pieces_of_a_goal_share_a_queue_although_its_counter_moves()
    {
        // Equality has to ignore the position, because a counter can move while pieces are on
        // their way to it.
        var target = new MissionCounterTarget(Mission_ColorA, Vector2.Zero);
        Assert.Equal(target, new MissionCounterTarget(Mission_ColorA, Vector2.One));
        Assert.NotEqual(target, new MissionCounterTarget(Mission_ColorB, Vector2.Zero));
        Assert.NotEqual<FlightTarget>(target, new SkillBarTarget(Vector2.Zero));
    }

    [Fact]
    public void Later_pieces_bend_further_down_and_large_objects_less()
    {
        // At index 0 the bend has Y -5.13, so index 1 gets -5.13 - 0.9 = -6.03 and a large object
        // -5.13 + 3 = -2.13.
        Vector2 first = PiecesCollectMove.ToPage.Bend(Vector2.Zero, Vector2.Zero, 0, isRow: true);
        AssertClose(new Vector2(-0.32f, -0.9f), PiecesCollectMove.ToPage.Bend(Vector2.Zero, Vector2.Zero, 1, isRow: true) - first);
        AssertClose(new Vector2(0, 3), PiecesCollectMove.LargeToPage.Bend(Vector2.Zero, Vector2.Zero, 0, isRow: true) - first);
        Assert.Equal(-5.13f, first.Y);
    }

    [Fact]
    public void Curves_begin_after_their_start_and_finish_at_their_end()
    {
        // Four steps sample the curve at 1/4, 2/4, 3/4 and 1, leaving out the start.
        Vector2[] points = BezierUtils.GetCubicBeizerList(Vector2.Zero, new Vector2(2, 0), new Vector2(4, 0), 4);
        Assert.Equal([new Vector2(1, 0), new Vector2(2, 0), new Vector2(3, 0), new Vector2(4, 0)], points);
        Assert.Equal(new Vector2(1, 2), BezierHelper.GetBezierPoint([Vector2.Zero, new Vector2(2, 4)], 0.5f));
    }

    [Fact]
    public void A_swarm_enters_its_ring_from_all_sides_and_circles()
    {
        var way = new Vector2(0, 5);
        Assert.Equal(new Vector2(0, -FishRing.Radius), FishRing.GetOutCirclePos(way));
        (float Entry, float Sweep)[] rounds = [.. Enumerable.Range(0, 4).Select(index => FishRing.Round(index, 4, way))];
        Assert.Equal([0, 90, 180, 270], rounds.Select(round => round.Entry));
        Assert.All(rounds, round => Assert.InRange(round.Sweep, 45, 405));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1.12f, 0)]
    [InlineData(-9, 9)]
    public void Fish_reach_every_target(float x, float y)
    {
        // An offset of zero has no direction, which could turn into NaN; hence the check for
        // finite points.
        Vector2 target = new Vector2(1, 1) + new Vector2(x, y);
        Vector2[] path = FishRing.Path(new Vector2(1, 1), target, 1, 3);
        Assert.Equal(67, path.Length);
        Assert.All(path, point => Assert.True(float.IsFinite(point.X) && float.IsFinite(point.Y)));
        AssertClose(target, path[^1]);
    }

    static void AssertClose(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < Tolerance, $"{actual} is not {expected}");
}
