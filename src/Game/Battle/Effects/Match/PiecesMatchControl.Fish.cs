/*
 * Shows fish that fly from one cell to their targets. The start message plays one take-off effect
 * and sound for the whole group, then gives each fish a view of its own from the pool, a mark on
 * its target and two trails. FishAnimation_Plane moves the view and receives Land as its callback.
 * Land undoes the setup: it frees the trails, plays the hit, and returns the mark and the fish to
 * the pool.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Flights of fish, from take-off to landing.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>
    /// A group of at least FishAnimation_Plane.SwarmSize fish prepares for 10 frames instead of 15.
    /// </summary>
    const float PrepareTime = FRAME_TIME * 15, SwarmPrepareTime = FRAME_TIME * 10;

    /// <summary>Seconds after take-off during which a pair of fish still chase each other, before a swarm appears in their place.</summary>
    const float ChaseTime = 0.24f;

    /// <summary>A flying fish looks larger, because it is closer than the board.</summary>
    const float FlyingScale = 1.3f;

    /// <summary>Seconds that the trail of a fish stays after landing.</summary>
    const float TrailTime = 0.16f;

    void HandleFishStartFly(MsgFishStartFly msg)
    {
        if (msg.fishList.Count == 0) return;
        // The first fish decides the start cell, the effect and the sound for the group, so the
        // fish in a message are expected to share their start and their mix type.
        FishFlyInfo first = msg.fishList[0];
        Vector2 start = BattleHelper.GetPos(first.startColumn, first.startRow);
        bool isPair = first.fishMixType == FishMix_FishFish;
        Battle.PlayParticles(start, isPair ? EBattleParticleType.Effect_Fish_With_Fish : EBattleParticleType.Effect_Fish);
        Sound(isPair ? "sfx_fish+fish" : "sfx_fish_start");
        for (int i = 0; i < msg.fishList.Count; i++) PlaySingleFishAnimation(msg.fishList[i], i, msg.fishList.Count, start);
    }

    static void PlaySingleFishAnimation(FishFlyInfo fish, int index, int count, Vector2 start)
    {
        Vector2 target = BattleHelper.GetPos(fish.targetColumn, fish.targetRow);
        BattlePieces view = CreateFish(fish, start);
        Node node = view.Node;
        Node? notice = MarkTarget(target);

        // The take-off animation, the growth to FlyingScale and the flight all get this same time,
        // which keeps them in step.
        float prepareTime = count < FishAnimation_Plane.SwarmSize ? PrepareTime : SwarmPrepareTime;
        view.PlayFishAnimation("pieces_fish_fly_Anim");
        Tween.Delay(node, prepareTime, view.StopFishAnimation).GameTime();
        node.ScaleTo(FlyingScale, prepareTime);
        if (fish.fishMixType == FishMix_FishFish)
        {
            // The two fish of the pair still chase each other.
            node.Alpha = 0;
            Tween.Delay(node, ChaseTime, () => node.Alpha = 1).GameTime();
        }

        Node?[] trails =
        [
            Battle.PlayParticles(start, EBattleParticleType.Effect_Fish_Trail),
            Battle.PlayParticles(start, EBattleParticleType.Effect_Fish_Trail_1, autoDespawn: false),
        ];
        // A changed count in Land means that the trail has gone back to the pool and may serve
        // another effect, so it is left alone. The 0 for a missing trail is never compared,
        // because Land checks for null first.
        int[] uses = [trails[0]?.Uses ?? 0, trails[1]?.Uses ?? 0];
        foreach (Node? trail in trails) trail?.SetParent(node);

        FishAnimation_Plane flight = view.FishAnimation;
        flight.IsEnabled = true;
        flight.Move(fish, index, count, Land, prepareTime);

        void Land()
        {
            flight.IsEnabled = false;
            for (int i = 0; i < trails.Length; i++)
            {
                if (trails[i] is not { } trail || trail.Uses != uses[i]) continue;
                // The trail must leave the fish before the fish is despawned below, so that it can
                // stay behind for TrailTime.
                trail.SetParent(Battle.ElementRootObject);
                Battle.DespawnLater(trail, TrailTime, null);
            }
            // A fish that flew alone or from a pair of fish dives into its target. With another
            // mix type, it ends in a bomb effect instead.
            if (fish.fishMixType is FishMix_None or FishMix_FishFish)
            {
                // The dive takes over the angle of the fish, which is the sum of the turns of its
                // node and its sprite. It has to be read before the node returns to the pool.
                if (PlayOnce(EBattleSpineType.Spine_Fish_Hit, "hit", target, EBattleOrderInLayer.Effect_Fish_Fly) is { } dive)
                    dive.Rotation = node.Rotation + view.FishSprite.Node.Rotation;
            }
            else PlayOnce(EBattleSpineType.Spine_Fish_Bomb, "bomb", target, EBattleOrderInLayer.Effect_Fish_Fly);
            Pool.DespawnGameObject(notice);
            Pool.DespawnGameObject(node);
            Battle.PlayParticles(target, EBattleParticleType.Effect_Fish_Target_Hit);
            Sound("sfx_fish_bomb");
        }
    }

    static BattlePieces CreateFish(FishFlyInfo fish, Vector2 place)
    {
        BattlePieces view = Pool.SpawnBattlePieces();
        view.ShowFish();
        view.LoadFishSprite(BattleHelper.GetPiecesOutlineSpriteName(fish));
        view.SetOrderInLayer(Battle.CurrentBattleUIData.SortingOrder + 1, multiply: false);
        // The parent is set before the position, because Position is relative to the parent.
        view.Node.SetParent(Battle.ElementRootObject, keepPlace: false);
        view.Node.Position = place;
        return view;
    }

    /// <summary>Marks the cell at which a fish will land.</summary>
    static Node? MarkTarget(Vector2 target)
    {
        if (Pool.SpawnSpine(EBattleSpineType.Spine_Fish_Target_Notice) is not { } notice) return null;
        notice.WorldPosition = target;
        BattleHelper.SetRendererSortingOrder(notice, (int)EBattleOrderInLayer.Effect_Fish_Target_Notice);
        // The mark loops until Land returns it to the pool.
        Util.PlaySpine(notice, "target", loop: true);
        return notice;
    }
}
