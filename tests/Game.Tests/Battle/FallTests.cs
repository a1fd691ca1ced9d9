using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

public sealed class FallTests
{
    /// <summary>Steps may be shorter by this share without the eye noticing.</summary>
    const float Unseen = 0.25f;

    [Fact]
    public void Falling_pieces_gather_speed_and_never_falter_on_their_way()
    {
        using var game = new LevelGame(10);
        var before = new Dictionary<ulong, (Vector2 Place, float Step)>();
        // A column is seen landing as one; the rules take a little longer.
        var landed = new HashSet<ulong>();
        int seen = 0;
        for (int move = 0; move < 5; move++)
        {
            Assert.True(game.PlayHint());
            for (int step = 0; step < 200; step++)
            {
                game.Run(0);
                foreach ((ulong id, Node view) in LevelGame.Battle.ElementObjects)
                {
                    if (view.Get<BattlePieces>()?.Pieces is not { DropState: DropState_Dropping, MoveDirection: { column: 0, row: -1 } })
                    {
                        before.Remove(id);
                        landed.Remove(id);
                        continue;
                    }
                    if (!before.TryGetValue(id, out var last))
                    {
                        before[id] = (view.Position, 0);
                        continue;
                    }
                    float way = last.Place.Y - view.Position.Y;
                    Assert.False(way > 0.01f && landed.Contains(id), $"{view.Name} slowed down on its way and goes on by {way} a step");
                    if (way < last.Step * (1 - Unseen)) landed.Add(id);
                    before[id] = (view.Position, way);
                    seen++;
                }
            }
            game.Settle();
        }
        Assert.True(seen > 500);
    }

    [Fact]
    public void Pieces_sink_into_a_portal_as_they_come_out_of_the_other()
    {
        using var game = new LevelGame(34);
        int seen = 0;
        for (int move = 0; move < 3; move++)
        {
            Assert.True(game.PlayHint());
            game.RunUntil(() =>
            {
                foreach (Pieces copy in LevelGame.Rules._level.transmitCopyList.OfType<Pieces>())
                {
                    Assert.Equal(new Vector2(copy.CurrentPos.x, copy.CurrentPos.y), LevelGame.Battle.GetElementObject(copy.ObjUUID)!.Position);
                    seen++;
                }
                return LevelGame.Rules.isWaitingForSwap();
            });
        }
        Assert.True(seen > 20);
    }

    [Fact]
    public void Ladybirds_stay_on_their_pieces()
    {
        using var game = new LevelGame(54);
        int seen = 0;
        for (int move = 0; move < 6 && game.PlayHint(); move++)
        {
            game.RunUntil(() =>
            {
                foreach (ItemFly fly in LevelGame.Rules._level.getElementList(Ele_Fly)!.OfType<ItemFly>())
                {
                    if (fly.AttachPieces is not { } pieces || !fly.isMatchStateNone() || !pieces.isMatchStateNone()) continue;
                    Vector2 place = LevelGame.Battle.GetElementObject(pieces.ObjUUID)!.Position;
                    if (place == BattleHelper.GetPos(pieces.Column, pieces.Row)) continue;
                    Assert.InRange(Vector2.Distance(place, LevelGame.Battle.GetElementObject(fly.ObjUUID)!.Position), 0, 0.01f);
                    seen++;
                }
                return LevelGame.Rules.isWaitingForSwap();
            });
        }
        Assert.True(seen > 20);
    }

    [Fact]
    public void A_column_closes_up_without_a_hole()
    {
        using var game = new LevelGame("""
            moves 20
            goals 90 A
            colours A B C D E
            stars 4000 9000 14000
            board:
              D E C A B
              E A B C D
              B D A E C
              C B D A E
              D C E B A
              E A B D C
              B D C E B
              C E A D D
              A A C E D
            """);
        float column = BattleHelper.GetPos(0, 0).X;
        List<Node> resting = [.. LevelGame.Battle.ElementObjects.Values
            .Where(view => view.Position.X == column && view.Get<BattlePieces>()?.Pieces is { Row: > 0 })
            .OrderBy(view => view.Position.Y)];
        Assert.True(LevelGame.Rules.trySwapPieces(2, 0, 2, 1));
        float widest = 0;
        game.RunUntil(() =>
        {
            foreach ((Node upper, Node lower) in resting.Skip(1).Zip(resting))
                widest = MathF.Max(widest, (upper.Position.Y - lower.Position.Y) / Cof_TileHeight - 1);
            return LevelGame.Rules.isWaitingForSwap() && resting[0].Position == BattleHelper.GetPos(0, 0);
        });
        Assert.InRange(widest, 0.05f, 0.5f);
    }
}
