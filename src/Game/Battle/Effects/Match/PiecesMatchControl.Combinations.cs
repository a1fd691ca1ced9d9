/*
 * Plays the effects for two special pieces that were swapped with each other. Pairs with a line
 * piece fire rockets: a burst shows at once, and the rockets leave RocketWait seconds later with
 * the ids that the message gave for each direction. Two bombs explode immediately in one large
 * effect. Pairs with a fish go through TakeOffTogether, which is driven by the step in the message
 * and first joins the two pieces, then removes them. In the end, each handler passes both swapped
 * pieces to HandlePiecesMatch.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Swaps of two special pieces.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>The step in which a fish and its partner take off. In the steps before, they are only joined.</summary>
    const int TakeOffStep = 2;

    /// <summary>
    /// The sound of a bomb with a line piece plays twice, after 0.1 and after 0.7 seconds.
    /// </summary>
    const float CrossSoundWait = 0.1f, CrossSoundGap = 0.6f;

    void HandleLineWithLineMatch(MsgLineWithLineMatch msg)
    {
        // The place of the piece in the centre cell is preferred; the position of the cell itself
        // serves when no piece is there.
        Vector2 centre = GameDirector.getInstance().piecesAtColumnRow(msg.centerColumn, msg.centerRow) is { } pieces
            ? PlaceOf(pieces)
            : BattleHelper.GetPos(msg.centerColumn, msg.centerRow);
        PlayLineBurst(centre, ElineFlyDirection.Top);
        (ulong top, ulong bottom, ulong left, ulong right) = (msg.top_id, msg.bottom_id, msg.left_id, msg.right_id);
        // The ids were copied from the message above, so the delayed call doesn't depend on it.
        After(RocketWait, () =>
        {
            Shake(2);
            PlayVerticalOrHorizontalAni(top, centre, ElineFlyDirection.Top);
            PlayVerticalOrHorizontalAni(bottom, centre, ElineFlyDirection.Bottom);
            PlayVerticalOrHorizontalAni(left, centre, ElineFlyDirection.Left);
            PlayVerticalOrHorizontalAni(right, centre, ElineFlyDirection.Right);
        });
        HandlePiecesMatch(msg.piecesA, 0);
        HandlePiecesMatch(msg.piecesB, 0);
        Sound("sfx_hv+hv");
    }

    /// <summary>Fires along three rows, then along three columns.</summary>
    void HandleBombWithLineMatch(MsgBombWithLineMatch msg)
    {
        Vector2 centre = PlaceOf(msg.centerPieces ?? msg.bombPieces);
        Vector2 up = new(0, Cof_TileHeight), right = new(Cof_TileWidth, 0);
        // The order of the places must match the order of the ids: left_1_id and right_1_id start
        // one tile height below centre on the Y axis, the second pair at centre, the third above
        // it.
        FireThree([centre - up, centre, centre + up],
            ElineFlyDirection.Left, [msg.left_1_id, msg.left_2_id, msg.left_3_id],
            ElineFlyDirection.Right, [msg.right_1_id, msg.right_2_id, msg.right_3_id]);

        ulong[] top = [msg.top_1_id, msg.top_2_id, msg.top_3_id], bottom = [msg.bottom_1_id, msg.bottom_2_id, msg.bottom_3_id];
        // FireThree waits again before its rockets leave, so the column rockets start
        // Cof_BombWithLineWaitTime_2 + RocketWait seconds from now, while the row rockets start
        // after RocketWait alone.
        After(Cof_BombWithLineWaitTime_2, () =>
            FireThree([centre - right, centre, centre + right], ElineFlyDirection.Top, top, ElineFlyDirection.Bottom, bottom));
        After(RocketWait, () => Battle.PlayParticles(centre, EBattleParticleType.Effect_Bomb_With_H_O_V));
        After(CrossSoundWait, () => Sound("sfx_hv+boom_1"));
        After(CrossSoundWait + CrossSoundGap, () => Sound("sfx_hv+boom_1"));
        HandlePiecesMatch(msg.bombPieces, 0);
        HandlePiecesMatch(msg.linePieces, 0);
    }

    /// <summary>
    /// Fires two rockets in opposite directions from each of three places. The arrays run in
    /// parallel: oneIds[i] and otherIds[i] belong to places[i], so both need at least as many
    /// entries as places. One burst per place, turned along the first direction, serves both
    /// rockets.
    /// </summary>
    void FireThree(Vector2[] places, ElineFlyDirection one, ulong[] oneIds, ElineFlyDirection other, ulong[] otherIds)
    {
        foreach (Vector2 place in places) PlayLineBurst(place, one);
        After(RocketWait, () =>
        {
            Shake(3);
            for (int i = 0; i < places.Length; i++) PlayVerticalOrHorizontalAni(oneIds[i], places[i], one);
            for (int i = 0; i < places.Length; i++) PlayVerticalOrHorizontalAni(otherIds[i], places[i], other);
        });
    }

    void HandleBombWithBombMatch(MsgBombWithBombMatch msg)
    {
        Shake(3);
        Battle.PlayParticles(BattleHelper.GetPos(msg.centerColumn, msg.centerRow), EBattleParticleType.Effect_BombWithBomb);
        Sound("sfx_bomb+bomb");
        HandlePiecesMatch(msg.piecesA, 0);
        HandlePiecesMatch(msg.piecesB, 0);
    }

    /// <summary>
    /// The second argument is the strength of the shake at take-off: 1 with a line piece, 2 with a
    /// bomb, and 0, which means no shake, for two fish.
    /// </summary>
    void HandleFishWithLineMatch(MsgFishWithLineMatch msg) => TakeOffTogether(msg.matchStep, 1, msg.fishPieces, msg.linePieces);

    void HandleFishWithBombMatch(MsgFishWithBombMatch msg) => TakeOffTogether(msg.matchStep, 2, msg.fishPieces, msg.bombPieces);

    void HandleFishWithFishMatch(MsgFishWithFishMatch msg) => TakeOffTogether(msg.matchStep, 0, msg.fishPiecesA, msg.fishPiecesB);

    /// <summary>Joins a fish with its partner, then removes both from the board. Their flight has a message of its own.</summary>
    void TakeOffTogether(int step, int shake, Pieces fish, Pieces partner)
    {
        // Any step other than 2 only plays the joining animation and leaves both pieces on the
        // board.
        if (step != TakeOffStep)
        {
            if (partner.EffectType == PiecesEffect_Fish) Chase(fish, partner);
            else Mount(fish, partner);
            return;
        }
        if (shake > 0) Shake(shake);
        HandlePiecesMatch(fish, 0);
        HandlePiecesMatch(partner, 0);
    }

    /// <summary>Makes two fish chase each other until the swarm appears.</summary>
    static void Chase(Pieces one, Pieces other)
    {
        // Both views are needed before either is hidden; otherwise one fish would vanish with no
        // chase in its place.
        if (BattleManager.ViewOf(one) is not { } view || BattleManager.ViewOf(other) is not { } second) return;
        // One animation at the place of the first fish shows both, so their own views are made
        // invisible but stay where they are.
        view.Node.Alpha = second.Node.Alpha = 0;
        PlayOnce(EBattleSpineType.Spine_Fish_With_Fish, "start", view.Node.WorldPosition, EBattleOrderInLayer.Effect_Fish_Fly);
    }

    /// <summary>
    /// Plays the carrying animation on the fish and the riding one on its partner. Each works
    /// without the other, so a missing view on one side doesn't stop the other side.
    /// </summary>
    static void Mount(Pieces fish, Pieces partner)
    {
        BattleManager.ViewOf(fish)?.PlayCommonAnimation("Ani_Pieces_Carry");
        if (BattleManager.ViewOf(partner) is not { } rider) return;
        rider.SetOrderInLayer((int)EBattleOrderInLayer.PiecesCombine);
        rider.PlayCommonAnimation("Ani_Pieces_Mount");
    }
}
