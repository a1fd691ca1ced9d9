using System.Numerics;

namespace Hedgerow;

/// <summary>The goldfish prop: a fish crosses the screen and splits in two. For the rest of the game, every fish piece launches two fish.</summary>
public sealed partial class BattlePropUseControl
{
    /// <summary>Seconds after the split until the game continues. By then, the player has seen both fish.</summary>
    const float PartedTime = 0.4f;

    const float FlightTime = 1, LightTime = 4;

    /// <summary>Sorting orders, relative to the level page.</summary>
    const int TrailOrder = 9, FishOrder = 10, FlashOrder = 11, LightOrder = 12;

    static readonly Vector2 middle = new(1, 1.5f);
    static readonly Vector2[] comes = [new(-9.2f, -10.8f), new(-5.4f, -10.5f), new(0.7f, -6.6f), middle];
    static readonly Vector2[] leavesRight = [middle, new(6.19f, 3.55f), new(5.36f, 10.38f), new(-0.75f, 10.38f)];
    static readonly Vector2[] leavesLeft = [middle, new(0.35f, 6.97f), new(-4.45f, 8.47f), new(-7.95f, 5.16f)];

    /// <summary>The time at which the fish of this game have left the screen, even if the player has skipped them.</summary>
    double fishGoneAt;

    /// <summary>Seconds until the fish have left the screen.</summary>
    public float FishTimeLeft => MathF.Max((float)(fishGoneAt - World.Current.RealTime), 0);

    static int PageOrder => Battle.CurrentBattleUIData.SortingOrder;

    void UseFlyProp(Action? onComplete)
    {
        Play("sfx_prop_doubleFish");
        fishGoneAt = World.Current.RealTime + FlightTime * 2;
        Battle.EnableTouchAndClick(false);
        ContinueAfterProps(FlightTime + PartedTime, () =>
        {
            Battle.EnableTouchAndClick(true);
            onComplete?.Invoke();
        });
        DoSingleFlyMove(comes, Eases.OutQuad, () =>
        {
            Play("sfx_Prop_Fish_Divide");
            Flash();
            Play("sfx_Prop_Fish_Fly_1");
            DoSingleFlyMove(leavesRight, Eases.Linear, null);
            Play("sfx_Prop_Fish_Fly_2");
            DoSingleFlyMove(leavesLeft, Eases.Linear, null);
        });
    }

    /// <summary>Flies a fish along a curve in front of the camera, which can be anywhere over a large board.</summary>
    static void DoSingleFlyMove(Vector2[] curve, Ease ease, Action? onComplete)
    {
        BattlePieces view = BattlePoolManager.instance.SpawnBattlePieces();
        Node fish = view.Node;
        fish.SetParent(World.Current.Camera.Node, keepPlace: false);
        fish.Position = curve[0];
        view.ShowFish();
        view.LoadFishSprite("Effect_Fish");
        view.FishAnimation.StartAutoMoveForSingleFly();
        view.FishSprite.Node.Rotation = FishAnimation_Plane.UprightPicture;
        BattleHelper.SetRendererSortingOrder(fish, PageOrder + FishOrder, multiply: false);
        Action[] returns = [Follow(fish, EBattleParticleType.Effect_Fish_Trail, TrailOrder),
            Follow(fish, EBattleParticleType.Effect_Fish_Trail_1, FishOrder), BattlePoolManager.instance.CreateReturnAction(fish)];
        Tween.Value(Battle.Attempt, 0, 1, FlightTime, share => fish.Position = BezierHelper.GetBezierPoint(curve, share)).Ease(ease).OnDone(() =>
        {
            foreach (Action leave in returns) leave();
            onComplete?.Invoke();
        });
    }

    /// <summary>Attaches a trail to a fish.</summary>
    /// <returns>An action that returns the trail to the pool.</returns>
    static Action Follow(Node fish, EBattleParticleType type, int order)
    {
        if (Battle.PlayParticles(fish.WorldPosition, type, autoDespawn: false) is not { } trail) return static () => { };
        trail.SetParent(fish, keepPlace: false);
        trail.Position = Vector2.Zero;
        BattleHelper.SetParticleSortingOrder(trail, PageOrder + order, multiply: false);
        return BattlePoolManager.instance.CreateReturnAction(trail);
    }

    static void Flash()
    {
        Node camera = World.Current.Camera.Node;
        if (BattlePoolManager.instance.SpawnSpine(EBattleSpineType.Spine_Chess_Hit_Light) is { } light)
        {
            light.SetParent(camera, keepPlace: false);
            light.Position = middle;
            BattleHelper.SetRendererSortingOrder(light, PageOrder + FlashOrder, multiply: false);
            Util.PlaySpine(light, "hit", onComplete: BattlePoolManager.instance.CreateReturnAction(light));
        }
        ResourceManager.instance.LoadEffect("fx_double_fish_solo", camera, PageOrder + LightOrder, middle)?.Destroy(LightTime);
    }

    static void Play(string sound) => GameManager.instance.Audio.PlayAudio(sound);
}
