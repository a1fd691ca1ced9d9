/*
 * Draws a jelly as one body with its slices attached, and keeps those slices by the jelly's id.
 * DoCreate builds one slice and shade per level, Clear drops the ones above the level left, and a
 * separate message sets off the explosion and takes the body away. A hit on any cell is led to the
 * anchor, which has the view and the level that count.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A round jelly of two by two cells. Every hit removes a slice; when none are left, it explodes.</summary>
public sealed class ElementJellyBombControl : ElementViewControlBase
{
    const int Slices = 8;
    const float SliceAngle = -45;

    /// <summary>
    /// Maps a jelly's ObjUUID to its slices, which are numbered from 1 up to the level it was
    /// created with.
    /// </summary>
    readonly Dictionary<ulong, SortedDictionary<int, JellyBombData>> pieces = [];

    public override ItemTypeEnum ItemType => ItemType_JellyBomb;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        // Cells other than the anchor return null, so four cells share a single view.
        if (!IsAnchor(item) || Pool.SpawnAnimator(EBattleAnimatorType.Ani_Element_JellyBomb) is not { } view) return null;
        view.Name = "JellyBomb";
        view.WorldPosition = BlockCenter(item);
        SpriteLoader.instance.LoadSprite(view, "Item_JellyCake");
        BattleHelper.SetRendererSortingOrder(view, (int)EBattleOrderInLayer.JellyBomb);
        var slices = new SortedDictionary<int, JellyBombData>();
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
                // The level is already lowered, so the first hit on a full jelly leaves 7 and
                // plays "cake_1".
                PlayOut(slice, $"cake_{Slices - jelly.ItemLevel}", isElement: false);
            }
            Util.PlayAnimation(view, "Jellybomb_Anim");
        }
        PlayAudio();
    }

    /// <summary>
    /// Clear leaves the body in place even at level 0, and this message removes it. The position is
    /// read before the body goes back to the pool, and the dish is not attached to the body, as the
    /// slice in Clear is.
    /// </summary>
    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_JellyBombBombStart || ViewOf(((MsgJellyBombBombStart)msg).realityJellyBomb) is not { } view) return;
        Sound("sfx_JellyBombFinal");
        if (SpawnFigure(EBattleSpineType.Spine_JellyBomb, EBattleOrderInLayer.Effect_JellyBombBomb) is { } dish)
        {
            dish.WorldPosition = view.WorldPosition;
            PlayOut(dish, "dish", isElement: false);
        }
        JellyCakeData.Burst(view.WorldPosition, EBattleParticleType.Effect_JellyBombBomb);
        Pool.DespawnGameObject(view, isElement: true);
    }

    protected override void DoGameRestart() => pieces.Clear();

    static Node CreateSlice(Node parent, string sprite, string name, int number, EBattleOrderInLayer order)
    {
        Node slice = Pool.SpawnSprite();
        slice.SetParent(parent, keepPlace: false);
        slice.Position = default;
        slice.Name = name;
        // Slice 1 is turned by -45 degrees, slice 2 by -90, and slice 8 by a full turn.
        slice.Rotation = SliceAngle * number;
        SpriteLoader.instance.LoadSprite(slice, sprite);
        BattleHelper.SetRendererSortingOrder(slice, (int)order);
        return slice;
    }

    /// <summary>Removes the slices that the jelly has lost.</summary>
    void LoadSprite(ItemBase item)
    {
        if (!pieces.TryGetValue(item.ObjUUID, out SortedDictionary<int, JellyBombData>? slices))
        {
            LogUtil.LogError($"The jelly bomb {item.ObjUUID} has no slices on the board");
            return;
        }
        // ToArray copies the keys first, because removing from a SortedDictionary while
        // enumerating it throws. With level 5 left of 8, slices 6, 7 and 8 go.
        foreach (int number in slices.Keys.Where(number => number > item.ItemLevel).ToArray())
        {
            Pool.DespawnGameObject(slices[number].Block);
            Pool.DespawnGameObject(slices[number].Shade);
            slices.Remove(number);
        }
    }

    /// <summary>One slice and its shade.</summary>
    sealed record JellyBombData(Node Block, Node Shade);
}
