using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Explosions of line pieces, bombs and balloons.</summary>
public sealed partial class PiecesMatchControl
{
    const float RocketWait = FRAME_TIME * LINE_BOMB_WAITFPS;
    const float BombCharge = 0.2f, BalloonSoundWait = 0.45f;

    void HandleHorizontalMatch(MsgHorizontalMatch msg) => FireLine(
        BattleHelper.GetPos(msg.centerColumn, msg.centerRow), ElineFlyDirection.Left, msg.left_id, ElineFlyDirection.Right, msg.right_id);

    void HandleVerticalMatch(MsgVerticalMatch msg) => FireLine(
        BattleHelper.GetPos(msg.centerColumn, msg.centerRow), ElineFlyDirection.Top, msg.top_id, ElineFlyDirection.Bottom, msg.bottom_id);

    void FireLine(Vector2 centre, ElineFlyDirection one, ulong oneId, ElineFlyDirection other, ulong otherId)
    {
        PlayLineBurst(centre, one);
        After(RocketWait, () =>
        {
            Shake(1);
            PlayVerticalOrHorizontalAni(oneId, centre, one);
            PlayVerticalOrHorizontalAni(otherId, centre, other);
        });
        Sound("sfx_hv");
    }

    void HandleBombMatch(MsgBombMatch msg)
    {
        Vector2 centre = BattleHelper.GetPos(msg.centerColumn, msg.centerRow);
        PlayOnce(EBattleSpineType.Spine_Chess_Bomb, "animation", centre, EBattleOrderInLayer.Effect_Bomb_Small_Spine);
        After(BombCharge, () =>
        {
            Shake(2);
            Battle.PlayParticles(centre, EBattleParticleType.Effect_Bomb_Small);
        });
        Sound("sfx_bomb");
    }

    void HandleBalloonBombMatch(MsgBalloonBombMatch msg)
    {
        var place = new Vector2(msg.posX, msg.posY);
        After(BalloonSoundWait, () => Sound("sfx_balloon_bomb"));
        Battle.PlayParticles(place, EBattleParticleType.Effect_Balloon_Boom);
        PlayOnce(EBattleSpineType.Spine_Balloon, "disappear", place, EBattleOrderInLayer.Effect_Balloon_Spine);
    }

    /// <summary>Makes a line piece spin and vanish in a flash, in the direction in which it lay on the board.</summary>
    static void PlayLineBurst(Vector2 centre, ElineFlyDirection lying)
    {
        if (PlayOnce(EBattleSpineType.Spine_Chess_Line_Boom, "start", centre, EBattleOrderInLayer.Spine_Chess_Line_Boom) is { } burst)
            burst.Rotation = AngleOf(lying);
    }

    /// <summary>Sends a rocket to an edge of the board. Until it is gone, it can be stopped by its ID.</summary>
    static void PlayVerticalOrHorizontalAni(ulong lineId, Vector2 position, ElineFlyDirection direction)
    {
        LineFlyObject? flight = null;
        if (Battle.PlayParticles(position, EBattleParticleType.Effect_Line_Fly, () =>
        {
            // The ID may belong to a later rocket by now.
            if (Battle.GetLineFlyObject(lineId) == flight) Battle.RemoveLineFlyObject(lineId);
        }) is not { } rocket) return;
        rocket.Rotation = AngleOf(direction);
        Battle.AddLineFlyObject(lineId, flight = new LineFlyObject(rocket, direction));
    }

    /// <summary>Stops a rocket that was blocked in front of a cell.</summary>
    static void HandleLineWithMatchBroken(MsgLineMatchBroken msg)
    {
        Vector2 hit = BattleHelper.GetPos(msg.column, msg.row);
        if (Battle.GetLineFlyObject(msg.matchId) is { } flight)
        {
            flight.End();
            hit += -Step(flight.Dir) * Cof_TileWidth / 2;
        }
        Battle.RemoveLineFlyObject(msg.matchId);
        PlayOnce(EBattleSpineType.Spine_Chess_Hit_Light, "hit", hit, EBattleOrderInLayer.Spine_Chess_Hit_Light);
    }

    /// <summary>Gets the rotation of a rocket, which is drawn flying left.</summary>
    static float AngleOf(ElineFlyDirection direction) => direction switch
    {
        ElineFlyDirection.Top => -90,
        ElineFlyDirection.Bottom => 90,
        ElineFlyDirection.Right => 180,
        _ => 0,
    };

    static Vector2 Step(ElineFlyDirection direction) => direction switch
    {
        ElineFlyDirection.Top => Vector2.UnitY,
        ElineFlyDirection.Bottom => -Vector2.UnitY,
        ElineFlyDirection.Left => -Vector2.UnitX,
        _ => Vector2.UnitX,
    };
}
