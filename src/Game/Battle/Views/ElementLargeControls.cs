/*
 * Shows items that cover two by two cells with one view each. DoCreate returns a view for the
 * anchor cell only, and Clear leads a hit on any cell back to that anchor. The safe box, the dish
 * and the jelly bomb then go by the anchor's level, while the potions and the cake hand on the
 * cell that was hit. The cake and the jelly bomb end with a message of their own, not with their
 * last hit. Only the jelly bomb keeps state here, which a restart empties.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A strong box over two by two cells that opens lock by lock.</summary>
public sealed class ElementSafeBoxControl : ElementViewControlBase
{
    /// <summary>
    /// The index is the level left: entry 0 is the step from 1 to 0, and entry 4 the step from 5 to
    /// 4. The order must stay as it is.
    /// </summary>
    static readonly EBattleParticleType[] Breaks =
    [
        EBattleParticleType.Effect_SafeBox_1_0, EBattleParticleType.Effect_SafeBox_2_1, EBattleParticleType.Effect_SafeBox_3_2,
        EBattleParticleType.Effect_SafeBox_4_3, EBattleParticleType.Effect_SafeBox_5_4,
    ];

    public override ItemTypeEnum ItemType => ItemType_SafeBox;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        // Null for the other three cells keeps the box from being drawn four times.
        if (!IsAnchor(item) || SpawnFigure(EBattleSpineType.Spine_Chess_SafeBox, EBattleOrderInLayer.SafeBox) is not { } view) return null;
        view.Name = "SafeBox";
        view.WorldPosition = BlockCenter(item);
        Play(view, $"lv{item.ItemLevel}_breath");
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase box = Anchor(msg.matchItem!);
        int left = box.ItemLevel;
        if (ViewOf(box) is not { } view) return;
        Action leave = Return(view);
        // The level is already lowered, so a hit that leaves 2 plays "lv3_lv2". The box is
        // returned and counted only when its last motion ends, so it stays visible until then. The
        // callback uses the copy in left, so a later hit can't change what this one decides.
        Play(view, $"lv{left + 1}_lv{left}", then: () =>
        {
            if (left > 0) return;
            leave();
            CountDown();
        });
        // A level without an entry in Breaks gives None instead of an index outside the array.
        Burst(view, left >= 0 && left < Breaks.Length ? Breaks[left] : EBattleParticleType.None);
    }
}

/// <summary>A dish with bottles of fruit juice over two by two cells; every hit takes one.</summary>
public sealed class ElementFruitDishControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_FruitDish;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.FruitDish)?.Get<FruitDishView>() is not { } view) return null;
        view.SortingRenderers((int)EBattleOrderInLayer.FruitDish);
        // The view comes from a pool and may have served another dish, so it is reset before use.
        view.Reset();
        view.Node.WorldPosition = BlockCenter(item);
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase dish = Anchor(msg.matchItem!);
        Sound("sfx_fruitdish_disappear");
        if (ViewOf(dish)?.Get<FruitDishView>() is not { } view) return;
        // The last hit hands over the action that returns the view, so the dish can finish its
        // animation first.
        if (dish.ItemLevel <= 0) view.PlayClearAnimation(Return(view.Node));
        else view.PlayMatchAnimation(dish.ItemLevel);
        // The level left is also the number of the bottle just taken: a hit that leaves 3 asks for
        // bottle 3. Nothing flies when the dish is no mission.
        if (IsMission() && view.GetBottle(dish.ItemLevel) is { } bottle) FlyBottle(bottle.WorldPosition);
    }

    void FlyBottle(Vector2 place)
    {
        // The flying bottle is a piece of its own under the root of the elements, so it doesn't
        // depend on the dish, which may be leaving.
        BattlePieces bottle = Pool.SpawnBattlePieces();
        bottle.LoadPiecesSprite("Item_FruitDish_4");
        bottle.ShowPiecesSprite();
        bottle.Node.SetParent(Battle.ElementRootObject, keepPlace: false);
        // The place is set after SetParent, which doesn't keep it, so the bottle starts where it
        // stood in the dish.
        bottle.Node.WorldPosition = place;
        FlyToGoal(bottle.Node, 1, EBattleFlyType.MailFly);
    }
}

/// <summary>Bottles of many colours in a case over two by two cells.</summary>
public sealed class ElementPotionControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Potion;
    protected override bool IsSetDefaultPos => false;

    public override void OnClick(ItemBase item) => ViewOf(Anchor(item))?.Get<ElementPotion>()?.OnClick();

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.ElementPotion)?.Get<ElementPotion>() is not { } view) return null;
        view.InitData((ItemPotion)item);
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        // The anchor only serves to find the view; the view itself needs the cell that was hit.
        // The count below drops with every hit, not just with the last one.
        ViewOf(Anchor(msg.matchItem!))?.Get<ElementPotion>()?.Clear((ItemPotion)msg.matchItem!);
        CountDown();
    }
}

/// <summary>A cake of eight pieces over two by two cells.</summary>
public sealed class ElementJellyCakeControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_JellyCake;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.JellyCake)?.Get<JellyCakeData>() is not { } view) return null;
        view.Node.Name = "JellyCake";
        view.ResetData();
        view.SetOrderInLayer();
        view.Node.WorldPosition = BlockCenter(item);
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        var part = (ItemJellyCake)msg.matchItem!;
        // Corner and level are read from the hit cell, since each quarter loses its pieces
        // separately.
        ViewOf(Anchor(part))?.Get<JellyCakeData>()?.Clear(GetIndex(part));
        PlayAudio();
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_JellyCakeBombStart) return;
        // The view gets the action that returns it along with the order to go off, so it isn't
        // returned directly here.
        if (ViewOf(((MsgJellyCakeBombStart)msg).realityJellyCake)?.Get<JellyCakeData>() is { } view) view.Bomb(Return(view.Node));
    }

    /// <summary>Every quarter of the cake is two of its eight pieces.</summary>
    static int GetIndex(ItemJellyCake part)
    {
        // The corner not named here starts at 0, so the four corners share out the indices 0 to 7
        // in pairs.
        int first = part.CornerType switch
        {
            SquareCorner_LeftTop => 2,
            SquareCorner_RightBottom => 6,
            SquareCorner_LeftBottom => 4,
            _ => 0,
        };
        // For the right bottom corner, a hit that leaves level 1 gives 6 and one that leaves 0
        // gives 7.
        int index = first + (part.ItemLevel == 0 ? 1 : 0);
        LogUtil.LogFormat("GetIndex---{0}--{1}--{2}", part.CornerType, part.ItemLevel, index);
        return index;
    }
}

/// <summary>A round jelly over two by two cells that loses its slices and then goes off.</summary>
public sealed class ElementJellyBombControl : ElementViewControlBase
{
    const int Slices = 8;
    const float SliceAngle = -45;

    /// <summary>
    /// Holds the slices by the ObjUUID of their jelly, so that a hit can find the ones to remove.
    /// </summary>
    readonly Dictionary<ulong, SortedDictionary<int, JellyBombData>> pieces = [];

    public override ItemTypeEnum ItemType => ItemType_JellyBomb;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnAnimator(EBattleAnimatorType.Ani_Element_JellyBomb) is not { } view) return null;
        view.Name = "JellyBomb";
        view.WorldPosition = BlockCenter(item);
        SpriteLoader.instance.LoadSprite(view, "Item_JellyCake");
        BattleHelper.SetRendererSortingOrder(view, (int)EBattleOrderInLayer.JellyBomb);
        var slices = new SortedDictionary<int, JellyBombData>();
        // Numbers start at 1 to match levels: a jelly of level 8 gets slices 1 to 8, and slice k
        // stays as long as the level is at least k.
        for (int k = 1; k <= item.ItemLevel; k++)
        {
            slices[k] = new JellyBombData(
                CreateSlice(view, "Item_JellyCake_1", $"Item_JellyCake-pi-{k}", k, EBattleOrderInLayer.JellyBomb_Sprite),
                CreateSlice(view, "Item_JellyCake_2", $"Item_JellyCake-shade-{k}", k, EBattleOrderInLayer.JellyBomb_Sprite_Shade));
        }
        pieces[item.ObjUUID] = slices;
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase jelly = Anchor(msg.matchItem!);
        LoadSprite(jelly);
        if (ViewOf(jelly) is { } view)
        {
            if (Pool.SpawnSpine(EBattleSpineType.Spine_JellyBomb) is { } slice)
            {
                slice.SetParent(view, keepPlace: false);
                slice.Position = default;
                BattleHelper.SetRendererSortingOrder(slice, (int)EBattleOrderInLayer.Effect_JellyBombBomb);
                // Counts the slices lost so far: with 6 left, the motion is "cake_2".
                PlayOut(slice, $"cake_{Slices - jelly.ItemLevel}", isElement: false);
            }
            Util.PlayAnimation(view, "Jellybomb_Anim");
        }
        PlayAudio();
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_JellyBombBombStart || ViewOf(((MsgJellyBombBombStart)msg).realityJellyBomb) is not { } view) return;
        Sound("sfx_JellyBombFinal");
        if (SpawnFigure(EBattleSpineType.Spine_JellyBomb, EBattleOrderInLayer.Effect_JellyBombBomb) is { } dish)
        {
            dish.WorldPosition = view.WorldPosition;
            PlayOut(dish, "dish", isElement: false);
        }
        // The burst needs the view, so it comes before the view goes back to the pool.
        Burst(view, EBattleParticleType.Effect_JellyBombBomb);
        Pool.DespawnGameObject(view, true);
    }

    protected override void DoGameRestart() => pieces.Clear();

    static Node CreateSlice(Node parent, string sprite, string name, int number, EBattleOrderInLayer order)
    {
        Node slice = Pool.SpawnSprite();
        slice.SetParent(parent, keepPlace: false);
        slice.Position = default;
        slice.Name = name;
        // Eight steps of -45 degrees make a full circle, so slice 3 stands at -135.
        slice.Rotation = SliceAngle * number;
        SpriteLoader.instance.LoadSprite(slice, sprite);
        BattleHelper.SetRendererSortingOrder(slice, (int)order);
        return slice;
    }

    /// <summary>Takes away the slices that the item has lost.</summary>
    void LoadSprite(ItemBase item)
    {
        if (!pieces.TryGetValue(item.ObjUUID, out SortedDictionary<int, JellyBombData>? slices))
        {
            LogUtil.LogError($"加载jellybomb图片失败!{item.ObjUUID}");
            return;
        }
        // The keys are copied because a SortedDictionary can't be changed while it is enumerated.
        // One hit may cost several slices: going from 8 to 6 removes 7 and 8, each with its shade.
        foreach (int number in slices.Keys.Where(number => number > item.ItemLevel).ToArray())
        {
            Pool.DespawnGameObject(slices[number].Block, false);
            Pool.DespawnGameObject(slices[number].Shade, false);
            slices.Remove(number);
        }
    }

    /// <summary>One slice and its shade.</summary>
    sealed record JellyBombData(Node Block, Node Shade);
}
