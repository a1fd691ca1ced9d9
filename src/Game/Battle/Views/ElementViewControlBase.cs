using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Base class of controls that show obstacles, with helpers for figures, pictures, effects, sounds and goals.</summary>
public abstract class ElementViewControlBase : BattleElementControlBase
{
    /// <summary>Scale at which an item starts its flight to a goal, a little smaller than on the board.</summary>
    protected const float FlightScale = 0.8f;

    protected static BattleManager Battle => BattleManager.instance;
    protected static BattlePoolManager Pool => BattlePoolManager.instance;

    protected static Node? ViewOf(ItemBase? item) => item is null ? null : Battle.GetElementObject(item.ObjUUID);

    /// <summary>Takes a figure from the pool and sets its sorting order.</summary>
    protected static Node? SpawnFigure(EBattleSpineType type, EBattleOrderInLayer order)
    {
        if (Pool.SpawnSpine(type) is not { } figure) return null;
        BattleHelper.SetRendererSortingOrder(figure, (int)order);
        return figure;
    }

    /// <summary>Creates a view that shows the picture of an item at its level.</summary>
    protected static BattlePieces SpawnPicture(ItemBase item, EBattleOrderInLayer order, bool loadSprite = true)
    {
        BattlePieces view = Pool.SpawnBattlePieces();
        view.LoadItemInfo(item, (int)order, loadSprite, setDefaultPos: true);
        return view;
    }

    protected static void Play(Node? view, string motion, bool loop = false, Action? then = null)
    {
        if (view is not null) Util.PlaySpine(view, motion, loop, then);
    }

    /// <summary>Plays a last animation, then returns the view to the pool.</summary>
    protected static void PlayOut(Node? view, string motion, bool isElement = true)
    {
        Play(view, motion, then: Return(view, isElement));
    }

    /// <summary>Gets an action that returns a view to the pool later, unless it has been reused by then.</summary>
    protected static Action Return(Node? view, bool isElement = true) => Pool.CreateReturnAction(view, isElement);

    /// <summary>Calls an action after some seconds, unless the attempt is over by then.</summary>
    protected static void After(float seconds, Action action) => Tween.Delay(Battle.Attempt, seconds, action);

    protected static Node? Burst(Node? view, EBattleParticleType type) => view is null ? null : Battle.PlayParticles(view.WorldPosition, type);

    protected static void Sound(string name) => GameManager.instance.Audio.PlayAudio(name);

    /// <summary>Lowers the count of the goal by one, without a flight.</summary>
    protected void CountDown() => Report(DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY);

    /// <summary>Adds one to the count of the goal, because the obstacle has grown. Only for goals that require all of them, and not after a win.</summary>
    protected void CountUp()
    {
        GameDirector director = GameDirector.getInstance();
        if (director.isClearAllGoal(MissionType) && !director.checkAllMissionComplete()) Report(DispatcherName.BATTLE_SINGLE_MISSION_ADD);
    }

    /// <summary>Makes a picture of an item fly to its goal, with an additional trail if one is given.</summary>
    protected void FlyPicture(ItemBase item, string sprite, float targetScale, EBattleParticleType trail = EBattleParticleType.None)
    {
        if (!IsMission()) return;
        BattlePieces copy = SpawnPicture(item, EBattleOrderInLayer.Pieces, loadSprite: false);
        copy.LoadPiecesSprite(sprite);
        copy.Node.Scale = new Vector2(FlightScale);
        if (trail != EBattleParticleType.None) Battle.PlayParticles(copy.Node.WorldPosition, trail, autoDespawn: false)?.SetParent(copy.Node);
        FlyToGoal(copy.Node, targetScale);
    }

    /// <summary>Makes a node fly to its goal, where it returns to the pool. If there is no counter for it, it returns at once.</summary>
    protected void FlyToGoal(Node node, float targetScale)
    {
        if (BattleHelper.GetMissionNode(MissionType) is not null) PiecesMatchControl.instance.HandlePieceFlyToMission(node, MissionType, targetScale);
        else Pool.DespawnGameObject(node, isElement: true);
    }

    /// <summary>Gets the centre of a block of two by two cells from its upper left cell.</summary>
    protected static Vector2 BlockCenter(ItemBase anchor) =>
        BattleHelper.GetPos(anchor.Column, anchor.Row) + new Vector2(Cof_TileWidth, -Cof_TileHeight) / 2;

    /// <summary>Whether an item is the part of a large item that has the view.</summary>
    protected static bool IsAnchor(ItemBase item) => item is not ItemMultiLink { RealityObject: not null };

    /// <summary>Gets the part of a large item that has the view.</summary>
    protected static ItemBase Anchor(ItemBase item) => item is ItemMultiLink { RealityObject: { } anchor } ? anchor : item;

    void Report(string message)
    {
        if (IsMission()) MessageDispatcher.SendMessage(this, message, MissionType);
    }
}
