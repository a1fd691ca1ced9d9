using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A dish of two by two cells with bottles of fruit juice. Every hit removes one.</summary>
public sealed class ElementFruitDishControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_FruitDish;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.FruitDish)?.Get<FruitDishView>() is not { } view) return null;
        view.SortingRenderers((int)EBattleOrderInLayer.FruitDish);
        view.Reset();
        view.Node.WorldPosition = BlockCenter(item);
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase dish = Anchor(msg.matchItem!);
        Sound("sfx_fruitdish_disappear");
        if (ViewOf(dish)?.Get<FruitDishView>() is not { } view) return;
        if (dish.ItemLevel <= 0)
        {
            // The tray is made of wood, like the case of the potions, and breaks in the same way.
            Burst(view.Node, EBattleParticleType.Effect_Potion_Break);
            view.PlayClearAnimation(Return(view.Node));
        }
        else view.PlayMatchAnimation(dish.ItemLevel);
        if (IsMission() && view.GetBottle(dish.ItemLevel) is { } bottle) FlyBottle(bottle.WorldPosition);
    }

    void FlyBottle(Vector2 place)
    {
        BattlePieces bottle = Pool.SpawnBattlePieces();
        bottle.LoadPiecesSprite("Item_FruitDish_4");
        bottle.ShowPiecesSprite();
        bottle.Node.SetParent(Battle.ElementRootObject, keepPlace: false);
        bottle.Node.WorldPosition = place;
        FlyToGoal(bottle.Node, 1);
    }
}
