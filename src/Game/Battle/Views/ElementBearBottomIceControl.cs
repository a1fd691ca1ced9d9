/*
 * Shows a bear lying under the ice and its way to the mission counter. DoCreate places a still
 * picture, scaled and turned to fit the cells it holds. On Clear, Play puts an animated bear in
 * the same place and the picture returns to the pool. The routine DoCollectionAni then waits for
 * the bear to float up, flies it to the counter and reports the mission only on arrival.
 */
using System.Collections;
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A bear that sleeps under the ice. When all ice above it is gone, it floats up and flies to its goal.</summary>
public sealed class ElementBearBottomIceControl : ElementViewControlBase
{
    /// <summary>Level at which the picture has its original size, three by six cells.</summary>
    const float PictureLevel = 3;

    /// <summary>
    /// The flight really lasts FlightTime, but FloatTime is only an estimate: the end of the
    /// animation decides when the flight starts. Keep it in line with that animation.
    /// </summary>
    const float FloatTime = 0.6f, FlightTime = 0.8f;

    /// <summary>Extra seconds, because the animation and the flight each start one step late.</summary>
    const float Margin = 0.05f;

    const float WaterTime = 3;

    public override ItemTypeEnum ItemType => ItemType_BearBottomIce;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        var bear = (ItemBearBottomIce)item;
        Node view = SpawnPicture(item, EBattleOrderInLayer.BearBottomIce).Node;
        // Level 1 gives a scale of 1/3, so the picture covers one by two cells.
        view.Scale = new Vector2(item.ItemLevel / PictureLevel);
        view.Rotation = bear.Rotate ? 90 : 0;
        view.SetParent(Battle.ElementRootObject, keepPlace: false);
        // Moves from the upper left cell to the centre of the held block. With 2 columns and 4
        // rows, that is half a cell to the right and one and a half cells down.
        view.Position = BattleHelper.GetPos(item.Column, item.Row)
            + new Vector2((bear.holdColumn - 1) * Cof_TileWidth, (1 - bear.holdRow) * Cof_TileHeight) / 2;
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        if (ViewOf(msg.matchItem) is not { } view) return;
        // Play copies position, scale and rotation from the view, so it must come before the view
        // is returned.
        Play(view, EBattleAnimatorType.Ani_BearBottomIce);
        Pool.DespawnGameObject(view, isElement: true);
    }

    void Play(Node view, EBattleAnimatorType type)
    {
        if (Pool.SpawnAnimator(type) is not { } bear) return;
        int order = Battle.CurrentBattleUIData.SortingOrder;
        bear.WorldPosition = view.WorldPosition;
        bear.Scale = view.Scale;
        bear.Rotation = view.Rotation;
        BattleHelper.SetRendererSortingOrder(bear, order + 10, multiply: false);
        Sound("sfx_bearbottomFloat");
        if (Pool.SpawnParticle(EBattleParticleType.Effect_BearButtomIce) is { } water)
        {
            water.SetParent(bear, keepPlace: false);
            BattleHelper.SetParticleSortingOrder(water, order + 11, multiply: false);
            Util.PlayParticleSystem(water);
            After(WaterTime, Return(water, isElement: false));
        }
        bool isUpright = view.Rotation == 0;
        bear.World.Routines.Start(Battle.Attempt, DoCollectionAni(bear, isUpright ? "penguin_y_start" : "penguin_x_start"));
    }

    IEnumerator DoCollectionAni(Node bear, string floatUp)
    {
        Action leave = Return(bear, isElement: false);
        bool isUp = false;
        // Announces 0.6 + 0.8 + 0.05 = 1.45 seconds before the first wait, so the whole way is
        // covered from the start.
        Battle.Flights.Expect(FloatTime + FlightTime + Margin);
        Util.PlayAnimation(bear, floatUp, () => isUp = true);
        yield return Wait.Until(() => isUp);

        Sound("sfx_bearbottomFly");
        Util.PlayAnimation(bear, "penguin_collect");
        if (BattleHelper.GetMissionNode(MissionType) is not { } goal)
        {
            LogUtil.LogError("The level page has no counter for the bear under the ice");
            // Without a goal the bear goes back to the pool here, and no mission update is sent.
            leave();
            yield break;
        }
        yield return bear.MoveToWorld(goal.WorldPosition, FlightTime).Ease(Eases.InOutSine);
        if (IsMission()) MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SINGLE_MISSION_UPDATE, MissionType);
        Pool.DespawnAnimatorOnComplete(bear.Get<MotionPlayer>()!);
    }
}
