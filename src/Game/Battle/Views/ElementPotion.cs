using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The view of a potion: a case with four bottles, each broken by pieces of its colour.</summary>
public sealed class ElementPotion : Component
{
    [Node("Back")] readonly Figure _background = null!;
    [Node("Middle")] readonly Figure _middle = null!;
    [Node("Front")] readonly Figure _front = null!;
    [Node("0")] readonly Figure first = null!;
    [Node("1")] readonly Figure second = null!;
    [Node("2")] readonly Figure third = null!;
    [Node("3")] readonly Figure fourth = null!;

    /// <summary>Colour of each bottle. <see cref="PiecesType_None"/> stands for a broken one.</summary>
    PiecesType[] _piecesTypes = [];

    Figure[] PotionList => [first, second, third, fourth];

    public void InitData(ItemPotion item)
    {
        ResetData();
        LoadPositionInfo(item);
        LoadPotionList(item.getPotionTypeList());
        LoadBgSpineState();
        SetSortingOrder((int)EBattleOrderInLayer.Potion);
    }

    /// <summary>Forgets the bottles of the last potion that this view has shown.</summary>
    public void ResetData() => _piecesTypes = [];

    /// <summary>Places the view in the middle of its four cells.</summary>
    public void LoadPositionInfo(ItemPotion item) =>
        Node.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + new Vector2(Cof_TileWidth, -Cof_TileHeight) / 2;

    public void LoadBgSpineState() => PlayCase("breath", loop: true);

    /// <summary>Draws the bottles between the back of the case and its front.</summary>
    public void SetSortingOrder(int order, bool multiply = true) => BattleHelper.StackRenderers(Node, order, multiply);

    public void OnClick()
    {
        PlayCase("click");
        foreach (Figure bottle in PotionList)
            if (bottle.Node.IsActive) Util.PlaySpine(bottle, "click");
    }

    /// <summary>Shows a hit: broken bottles disappear, the others clink.</summary>
    public void Clear(ItemPotion item)
    {
        PiecesType[] left = item.getPotionTypeList();
        for (int i = 0; i < _piecesTypes.Length; i++)
        {
            if (_piecesTypes[i] == PiecesType_None) continue;
            if (left[i] != PiecesType_None) Util.PlaySpine(PotionList[i], "click");
            else Break(i);
        }
        if (item.ItemLevel > 0)
        {
            PlayCase("eliminate");
            GameManager.instance.Audio.PlayAudio("sfx_potion_bottle_break");
            return;
        }
        PlayCase("out", onComplete: BattlePoolManager.instance.CreateReturnAction(Node, isElement: true));
        GameManager.instance.Audio.PlayAudio("sfx_box_break1");
        BattleManager.instance.PlayParticles(Node.WorldPosition, EBattleParticleType.Effect_Potion_Break);
    }

    /// <summary>Plays an animation on all layers of the case.</summary>
    void PlayCase(string name, bool loop = false, Action? onComplete = null)
    {
        Util.PlaySpine(_middle, name, loop);
        Util.PlaySpine(_front, name, loop);
        Util.PlaySpine(_background, name, loop, onComplete: onComplete);
    }

    void LoadPotionList(PiecesType[] colours)
    {
        Figure[] bottles = PotionList;
        for (int i = 0; i < bottles.Length; i++)
        {
            bool isFull = i < colours.Length && colours[i] != PiecesType_None;
            bottles[i].Node.IsActive = isFull;
            if (!isFull) continue;
            Util.SetSkeletonAnimationSkin(bottles[i], SkinOf(colours[i]));
            Util.PlaySpine(bottles[i], "breath", loop: true);
        }
        _piecesTypes = [.. colours];
    }

    void Break(int index)
    {
        Figure bottle = PotionList[index];
        PiecesType colour = _piecesTypes[index];
        _piecesTypes[index] = PiecesType_None;
        Util.PlaySpine(bottle, "eliminate", onComplete: () => bottle.Node.IsActive = false);
        int letter = colour is >= PiecesType_A and <= PiecesType_F ? colour - PiecesType_A : 0;
        BattleManager.instance.PlayParticles(bottle.Node.WorldPosition, EBattleParticleType.Effect_Potion_A + letter);
    }

    static string SkinOf(PiecesType colour)
    {
        if (colour is >= PiecesType_A and <= PiecesType_F) return ((char)('A' + (colour - PiecesType_A))).ToString();
        LogUtil.LogError($"There is no bottle of the colour {colour}");
        return "";
    }
}
