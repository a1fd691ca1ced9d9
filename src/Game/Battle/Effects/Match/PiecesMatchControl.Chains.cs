/*
 * Turns the chains of a match message into effects. Each chain goes one of three ways: its pieces
 * merge into a new special piece, slide into a balloon, or burst where they are. The first two
 * ways share DoCombineAnimation, which slides the views into one cell and then returns them to the
 * pool. For a special piece, PlayCombinedPieceAnimation runs beside that slide for the same time,
 * so the new sprite shows just as the others arrive. Pieces that count toward goals are gathered
 * in one list of flights, which starts once the list is complete.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Plain matches: pieces burst, or merge into a new special piece.</summary>
public sealed partial class PiecesMatchControl
{
    const int MaxCombo = 8;
    /// <summary>
    /// The slide of the merging pieces and the shrinking of the special piece both last this long.
    /// They must stay equal, or the new sprite appears before or after the others have arrived.
    /// </summary>
    const float CombineTime = FRAME_TIME * 10;
    const float SwollenScale = 1.2f, SmallScale = 0.8f, NewbornScale = 1.7f;

    /// <summary>Seconds between the pieces that fly to a goal when a chain has made a special piece.</summary>
    const float ChainFlyGap = 0.04f;

    /// <summary>
    /// Index 0 holds sfx_eliminate1, so PlayComboSound subtracts one after clamping: step 3 reads
    /// index 2, and step 10 is clamped to 8 and reads index 7.
    /// </summary>
    static readonly string[] eliminateSounds = [.. Enumerable.Range(1, MaxCombo).Select(combo => $"sfx_eliminate{combo}")];

    void HandleNormalMatchChain(MsgPiecesNormalMatch msg)
    {
        if (msg.normalMatchList is null) return;
        foreach (MatchChain chain in msg.normalMatchList)
        {
            HandleSingleNormalMatchChain(chain);
            PlayComboSound(chain.MatchBouns);
        }
    }

    /// <summary>Plays the sound of a combo step. Each step sounds higher than the one before.</summary>
    public static void PlayComboSound(int step) => Sound(eliminateSounds[Math.Clamp(step, 1, MaxCombo) - 1]);

    void HandleSingleNormalMatchChain(MatchChain chain)
    {
        // The special piece is tested first, so a chain that has both a special piece and a
        // balloon merges into the special piece.
        if (chain.CombineEffectPieces is { } special) CombineInto(special, chain);
        else if (chain.getTargetBalloonPieces() is { } balloon) CombineIntoBalloon(balloon, chain);
        else
        {
            List<SinglePiecesMatchData> matched = [];
            foreach (Pieces pieces in chain.getPiecesList())
                if (!pieces.isMatchStateNone())
                    matched.Add(new SinglePiecesMatchData(pieces, pieces.PiecesType, PlaceOf(pieces)) { IsFromMatchChain = true });
            // Pieces without a match state were left out above. Returning on an empty list also
            // protects the division and matched[0] below.
            if (matched.Count == 0) return;
            Vector2 middle = matched.Aggregate(Vector2.Zero, (sum, data) => sum + data.PiecesPos) / matched.Count;
            Battle.CheckCollectActivityItemAnimation(matched[0].PiecesType, PiecesEffect_None, middle, matched.Count);
            HandlePiecesMatch(matched);
        }
    }

    void CombineInto(Pieces special, MatchChain chain)
    {
        List<Pieces> pieces = chain.getPiecesList();
        Battle.PlayNoticeParticle(pieces);
        Battle.PlaySingleNoticeParticle(special.Column, special.Row);
        Sound("sfx_compose");

        // Pieces in merging slide into the special piece; pieces in counting may send copies to
        // goals. A hit piece that can be combined is in both. A piece with an effect that can't be
        // combined is only in counting, or in neither if it is hit, because HandlePiecesMatch
        // takes it over.
        List<Pieces> merging = [], counting = [];
        foreach (Pieces part in pieces)
        {
            if (part.BeColorEffectHit) DestroyColorPointEffect(part.ObjUUID);
            bool isHit = !part.isMatchStateNone();
            if (part.couldBeCombine() && isHit)
            {
                merging.Add(part);
                counting.Add(part);
            }
            else if (!part.couldBeCombine() && !part.isEffectNone())
            {
                // A special piece in the chain explodes by itself.
                if (isHit) HandlePiecesMatch(part, 0);
                else counting.Add(part);
            }
        }
        DoCombineAnimation(merging, special);
        PlayCombinedPieceAnimation(special);

        Battle.CheckCollectActivityItemAnimation(chain.ChainPiecesType, PiecesEffect_None, CellCentre(special), pieces.Count);
        Battle.CheckCollectActivityItemAnimation(special, 1);

        Vector2 mergePoint = PlaceOf(special);
        Battle.PlayParticles(mergePoint, EBattleParticleType.Effect_Pieces_Merge);
        List<BattlePiecesFlyData> flights = [];
        // The copies start at the merge point in the colour of the chain, not at each piece's own
        // cell. The delay follows the index in counting: the first piece waits 0 seconds, the
        // third 0.08. A piece for which Collect adds no flight still uses up its delay.
        for (int i = 0; i < counting.Count; i++)
            Collect(new SinglePiecesMatchData(counting[i], chain.ChainPiecesType, mergePoint) { Delay = i * ChainFlyGap }, flights);
        Battle.Flights.Start(flights);
    }

    void CombineIntoBalloon(Pieces balloon, MatchChain chain)
    {
        // No copies fly to the goal here. Each piece that counts sends its own update message at
        // once, without waiting for the slide.
        DoCombineAnimation(chain.getPiecesList(), balloon);
        foreach (Pieces pieces in chain.getPiecesList())
            if (pieces.MatchCompleteMission) MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, Mission_Balloon);
    }

    /// <summary>Makes pieces swell, slide into one cell and disappear.</summary>
    void DoCombineAnimation(List<Pieces> pieces, Pieces target)
    {
        Vector2 goal = Battle.GetElementObject(target.ObjUUID)?.Position ?? CellCentre(target);
        foreach (Pieces part in pieces)
        {
            if (part.isMatchStateNone() || BattleManager.ViewOf(part) is not { } view) continue;
            if (!GameDirector.getInstance().isCurrrentSwapPiecesEnable()) Battle.HideSelectedTag();
            ulong id = part.ObjUUID;
            Node node = view.Node;
            Action leave = Pool.CreateReturnAction(node, isElement: true);
            node.Scale = new Vector2(SwollenScale);
            view.SetOrderInLayer((int)EBattleOrderInLayer.PiecesCombine);
            node.ScaleTo(SmallScale, CombineTime);
            node.MoveTo(goal, CombineTime).OnDone(() =>
            {
                // The mark goes first, because removing it reads the position of the view and
                // stops its animation, which must happen before the view returns to the pool.
                DestroyColorPointEffect(id);
                leave();
            });
        }
    }

    /// <summary>Shrinks the piece that the others merge into, then lets it bounce as the new special piece.</summary>
    static void PlayCombinedPieceAnimation(Pieces special)
    {
        if (Battle.GetElementObject(special.ObjUUID) is not { } node) return;
        node.Scale = new Vector2(SwollenScale);
        // The sprite is swapped at the smallest size. The scale then jumps from 0.8 to 1.7 and
        // settles through 0.85 and 1.1 to 1 in 9 + 7 + 7 = 23 frames.
        node.ScaleTo(SmallScale, CombineTime).OnDone(() =>
        {
            Battle.UpdatePiecesSprite(special);
            node.Scale = new Vector2(NewbornScale);
            new Sequence(node)
                .Append(node.ScaleTo(0.85f, FRAME_TIME * 9).Ease(Eases.InOutSine))
                .Append(node.ScaleTo(1.1f, FRAME_TIME * 7))
                .Append(node.ScaleTo(1, FRAME_TIME * 7));
        });
    }
}
