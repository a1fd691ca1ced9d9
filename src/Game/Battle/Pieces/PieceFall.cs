using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>How the fall of a piece is seen. The rules let the pieces of a column go one after another, start them at speed and halt them on the middle of
/// every cell that they pass. The player sees the column sink as one, gather speed and run on evenly.</summary>
public sealed class PieceFall
{
    /// <summary>How fast a piece is brought back to where the rules have it, as a share a step.</summary>
    const float Tie = 0.12f;

    /// <summary>The share of its speed that a piece gains a step, once the rules let it go and before.</summary>
    const float FallStart = 0.5f, SinkStart = 0.3f;

    /// <summary>Pieces that sink together never part further than this.</summary>
    const float WidestGap = 0.3f;

    /// <summary>Who lands ahead of its place by less than this share of a cell jumps there unseen.</summary>
    const float Unseen = 0.1f;

    static readonly Vector2 nowhere = new(float.MaxValue);

    /// <summary>Units a second.</summary>
    float speed;

    /// <summary>Where the rules had the piece in the last step.</summary>
    Vector2 lastPlace = nowhere;

    public void Reset() => (speed, lastPlace) = (0, nowhere);

    /// <summary>Brings the view of a falling piece a step on, and says whether it lands now.</summary>
    /// <param name="ahead">The view of the piece that it falls towards, if any. Behind that, it may be seen ahead of the rules.</param>
    /// <param name="end">The last cell that it can reach.</param>
    public bool Follow(Pieces pieces, Node view, BattlePieces? ahead, Vector2 end)
    {
        var place = new Vector2(pieces.CurrentPos.x, pieces.CurrentPos.y);
        // What comes from above the board or out of a portal is in full fall.
        if (MathF.Min(Vector2.Distance(place, lastPlace), Vector2.Distance(place, view.Position)) > Cof_TileWidth / 2)
            (view.Position, speed) = (place, pieces.MoveSpeed);
        lastPlace = place;
        bool wasFalling = speed > 0;
        // What a portal shows of a piece on its way is nowhere but in its place, and so is what has landed, unless something halted it on its way.
        if (pieces.MoveSpeed <= 0)
        {
            speed = 0;
            bool isHalted = pieces.DropState == DropState_None
                && Vector2.Dot(view.Position - place, Way(pieces.LastMoveDirection)) > Cof_TileWidth * Unseen;
            if (!isHalted) view.Position = place;
            return wasFalling && !isHalted;
        }

        Vector2 way = Way(pieces.MoveDirection);
        float free = Vector2.Dot((ahead is null ? end : ahead.Node.Position - way * Cof_TileWidth) - view.Position, way);
        speed += (pieces.MoveSpeed - speed) * FallStart;
        float step = speed * World.Current.Delta;
        view.Position += way * MathF.Min(step, MathF.Max(free, Vector2.Dot(place - view.Position, way)));

        // It may be ahead of the rules, but neither behind them nor beside its way.
        Vector2 lead = view.Position - place;
        view.Position -= (lead - way * MathF.Max(0, Vector2.Dot(lead, way))) * Tie;

        if (step < free || ahead?.Fall.speed > 0) return false;
        speed = 0;
        return wasFalling;
    }

    /// <summary>Lets a resting piece sink behind one that falls, before the rules let it go, too. All that follow share the gap: no hole is seen.</summary>
    /// <param name="followers">How many pieces rest behind it and will follow.</param>
    public void Sink(Node view, Vector2 home, CoordinateInt direction, BattlePieces ahead, int followers)
    {
        Vector2 way = Way(direction);
        float room = MathF.Max(0, Vector2.Dot(ahead.Node.Position - home, way) - Cof_TileWidth);
        float left = room - MathF.Min(room / (followers + 2), WidestGap) - Vector2.Dot(view.Position - home, way);
        float fastest = (speed + (Cof_VerticalDropSpeedStart - speed) * SinkStart) * World.Current.Delta;
        float step = Math.Clamp(left, -fastest, fastest);
        view.Position += way * step;
        speed = MathF.Max(0, step) / World.Current.Delta;
        lastPlace = home;
    }

    static Vector2 Way(CoordinateInt direction) => Vector2.Normalize(new Vector2(direction.column, direction.row));
}
