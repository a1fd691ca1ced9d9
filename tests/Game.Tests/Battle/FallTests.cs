using System.Numerics;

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
}
