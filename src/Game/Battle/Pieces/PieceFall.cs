using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Shows the fall of a piece more smoothly than the rules calculate it. In the rules, the pieces of a column start one after another, at speed, and
/// stop in the centre of each cell on their way. On screen, the column sinks as a whole, accelerates and then moves evenly.</summary>
public sealed class PieceFall
{
    /// <summary>Fraction of its distance from the position in the rules by which a view is pulled back in each step.</summary>
    const float Tie = 0.12f;

    /// <summary>Fraction of the missing speed that a view gains in each step: after the rules have released its piece, and before.</summary>
    const float FallStart = 0.5f, SinkStart = 0.3f;

    /// <summary>Largest gap between pieces that sink together.</summary>
    const float WidestGap = 0.3f;

    /// <summary>A view that is less than this fraction of a cell beyond its landing place jumps there without being noticed.</summary>
    const float Unseen = 0.1f;

    static readonly Vector2 nowhere = new(float.MaxValue);

    /// <summary>World units per second.</summary>
    float speed;

    /// <summary>Position of the piece in the rules, in the last step.</summary>
    Vector2 lastPlace = nowhere;

    public bool IsMoving => speed > 0;

    public void Reset() => (speed, lastPlace) = (0, nowhere);

    /// <summary>Moves the view of a falling piece by one step. Returns whether it lands in this step.</summary>
    /// <param name="ahead">The view of the next piece in the direction of the fall, if any. Behind it, this view may be ahead of the rules.</param>
    /// <param name="end">Centre of the last cell that the piece can reach.</param>
    public bool Follow(Pieces pieces, Node view, BattlePieces? ahead, Vector2 end)
    {
        var place = new Vector2(pieces.CurrentPos.x, pieces.CurrentPos.y);
        // A piece that comes from above the board or out of a portal is already falling at full speed.
        if (MathF.Min(Vector2.Distance(place, lastPlace), Vector2.Distance(place, view.Position)) > Cof_TileWidth / 2)
            (view.Position, speed) = (place, pieces.MoveSpeed);
        lastPlace = place;
        bool wasFalling = speed > 0;
        // A piece inside a portal is shown exactly where the rules have it. So is a piece that has landed, unless something stopped it on its way.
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

        // The view may be ahead of the rules, but neither behind them nor beside its path.
        Vector2 lead = view.Position - place;
        view.Position -= (lead - way * MathF.Max(0, Vector2.Dot(lead, way))) * Tie;

        if (step < free || ahead?.Fall.speed > 0) return false;
        speed = 0;
        return wasFalling;
    }

    /// <summary>Lets a resting piece sink behind a falling one, ahead of the rules. All pieces that follow share the gap, so that no hole is visible.</summary>
    /// <param name="followers">Number of resting pieces behind this one that will follow.</param>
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
