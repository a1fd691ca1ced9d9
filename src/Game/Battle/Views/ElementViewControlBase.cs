using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>What the views of all obstacles share: figures and pictures that step down from level to level, crumbs, sounds, and reports to the goals.</summary>
public abstract class ElementViewControlBase : BattleElementControlBase
{
    /// <summary>A thing that counts for a goal lifts off a little smaller than it stood.</summary>
    protected const float FlightScale = 0.8f;

    protected static BattleManager Battle => BattleManager.instance;
    protected static BattlePoolManager Pool => BattlePoolManager.instance;

    protected static Node? ViewOf(ItemBase? item) => item is null ? null : Battle.GetElementObject(item.ObjUUID);

    /// <summary>A figure from the pool, in its place in the order.</summary>
    protected static Node? SpawnFigure(EBattleSpineType type, EBattleOrderInLayer order)
    {
        if (Pool.SpawnSpine(type) is not { } figure) return null;
        BattleHelper.SetRendererSortingOrder(figure, (int)order);
        return figure;
    }

    /// <summary>A view that shows the picture of an item at its level.</summary>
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

    /// <summary>Plays a last motion, then gives the view back.</summary>
    protected static void PlayOut(Node? view, string motion, bool isElement = true)
    {
        Play(view, motion, then: Return(view, isElement));
    }

    /// <summary>What gives a view back later, if it is still in the same use by then.</summary>
    protected static Action Return(Node? view, bool isElement = true) => Pool.Returning(view, isElement);

    /// <summary>Calls an action after some seconds, unless the attempt is over by then.</summary>
    protected static void After(float seconds, Action action) => Tween.Delay(Battle.Attempt, seconds, action);

    protected static Node? Burst(Node? view, EBattleParticleType type) => view is null ? null : Battle.PlayParticles(view.WorldPosition, type);

    protected static void Sound(string name) => GameManager.instance.Audio.PlayAudio(name);

    /// <summary>Reports one less to the goal, without a flight.</summary>
    protected void CountDown() => Report(DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY);

    /// <summary>The obstacle has grown: that is one more for a goal that wants all of them.</summary>
    protected void CountUp()
    {
        if (GameDirector.getInstance().isAllWanted(MissionType)) Report(DispatcherName.BATTLE_SINGLE_MISSION_ADD);
    }

    /// <summary>Lets a picture of the thing fly to its goal.</summary>
    protected void FlyPicture(ItemBase item, string sprite, float targetScale)
    {
        if (!IsMission()) return;
        BattlePieces copy = SpawnPicture(item, EBattleOrderInLayer.Pieces, loadSprite: false);
        copy.LoadPiecesSprite(sprite);
        copy.Node.Scale = new Vector2(FlightScale);
        FlyToGoal(copy.Node, targetScale);
    }

    /// <summary>Lets a node fly to its goal and return to the pool there; where no counter waits for it, it goes at once.</summary>
    protected void FlyToGoal(Node node, float targetScale)
    {
        if (BattleHelper.GetMissionNode(MissionType) is not null) PiecesMatchControl.instance.HandlePieceFlyToMission(node, MissionType, targetScale);
        else Pool.DespawnGameObject(node, isElement: true);
    }

    /// <summary>The middle of a block of two by two cells, from its upper left one.</summary>
    protected static Vector2 BlockCenter(ItemBase anchor) =>
        BattleHelper.GetPos(anchor.Column, anchor.Row) + new Vector2(Cof_TileWidth, -Cof_TileHeight) / 2;

    /// <summary>Whether an item is the part of a large one that has its view.</summary>
    protected static bool IsAnchor(ItemBase item) => item is not ItemMultiLink { RealityObject: not null };

    /// <summary>The part of a large item that has its view.</summary>
    protected static ItemBase Anchor(ItemBase item) => item is ItemMultiLink { RealityObject: { } anchor } ? anchor : item;

    void Report(string message)
    {
        if (IsMission()) MessageDispatcher.SendMessage(this, message, MissionType);
    }
}
