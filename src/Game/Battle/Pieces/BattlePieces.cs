using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Shows one piece, or one element that is a single picture, in all its states.</summary>
public sealed class BattlePieces : Component
{
    [Node("Common")] Node common = null!;
    [Node("Common")] MotionPlayer commonPlayer = null!;
    [Node("Common/Glow")] Picture glow = null!;
    [Node("Common/Pieces")] Picture pieces = null!;
    [Node("Common/Fish")] Picture fish = null!;
    [Node("Common/Line")] Picture line = null!;
    [Node("Common/Bomb")] Picture bomb = null!;
    [Node("Common/Color")] Picture color = null!;
    [Node("Common/Outline")] Picture outline = null!;
    [Node("Common/Shell")] Node shell = null!;

    EPiecesCommonAnimationType lastType;
    Node? giftBoxIdleEffect, shellSpine;

    public PieceFall Fall { get; } = new();

    /// <summary>The piece that it shows, if any.</summary>
    public Pieces? Pieces { get; private set; }

    /// <summary>The element that it shows, if any.</summary>
    public ItemBase? Item { get; private set; }

    /// <summary>Root of all that is drawn; the motions of the whole view play on it.</summary>
    public Node CommonObj => common;

    /// <summary>What keeps the view at a part of a figure, if anything does.</summary>
    public PartFollower? PiecesParentBone => Node.Get<PartFollower>();

    public Picture PiecesSprite => pieces;
    public Picture PiecesGlowSprite => glow;
    public Picture FishSprite => fish;
    public Picture LineSprite => line;
    public Picture BombSprite => bomb;
    public Picture ColorSprite => color;

    /// <summary>The picture that is shown now.</summary>
    public Picture ShownSprite { get; private set; } = null!;

    /// <summary>Binds it to a piece. An order of -1 leaves the orders alone.</summary>
    public void LoadPiecesInfo(Pieces target, int order, bool setDefaultPos, bool playIdle, bool setDefaultParent)
    {
        ResetData();
        Pieces = target;
        ShowLook(target);
        if (playIdle) PlayPiecesIdleAnimation();
        if (setDefaultParent) Node.SetParent(BattleManager.instance.ElementRootObject, keepPlace: false);
        if (setDefaultPos) BattleHelper.SetPos(Node, target.Column, target.Row);
        if (order != -1) SetOrderInLayer(order);
        if (target.EffectType == PiecesEffect_Gift) LoadGiftBoxIdleEffect(target.PiecesType);
    }

    /// <summary>Binds it to an element.</summary>
    public void LoadItemInfo(ItemBase item, int order, bool loadSprite, bool setDefaultPos)
    {
        ResetData();
        Item = item;
        Show(pieces);
        if (loadSprite) LoadItemSprite(item);
        if (setDefaultPos) BattleHelper.SetPos(Node, item.Column, item.Row);
        if (order != -1) SetOrderInLayer(order);
    }

    /// <summary>Shows a plain piece of a kind, in its light, without being bound to one.</summary>
    public void LoadTempPiecesInfo(PiecesType type, Vector2 position)
    {
        ResetData();
        Show(pieces, BattleHelper.GetPiecesSpriteName(type, 0));
        if (type is >= PiecesType_A and <= PiecesType_F) ShowExtra(glow, pieces.Sprite!.Name + "_Glow");
        Node.WorldPosition = position;
    }

    public void LoadPiecesSprite(string name) => SpriteLoader.instance.LoadSprite(pieces, name);

    public void LoadItemSprite(ItemBase item)
    {
        string name = BattleHelper.GetPiecesSpriteName(item);
        if (name.Length > 0) LoadPiecesSprite(name);
    }

    public void ShowPiecesSprite() => Show(pieces);

    public void ShowFish(string sprite) => Show(fish, sprite);

    /// <summary>Special pieces breathe while they wait.</summary>
    public void PlayPiecesIdleAnimation() =>
        PlaySpecial("pieces_fish_breath_Anim", "Chess_Line_Vertical_Anim", "Chess_Line_Horizontal_Anim", "pieces_bomb_Anim");

    /// <summary>Special pieces call for attention when a hint names them.</summary>
    public void PlayPiecesNoticeAnimation() =>
        PlaySpecial("pieces_fish_remind_Anim", "Chess_Line_Vertical_remind_Anim", "Chess_Line_remind_Horizontal_Anim", "pieces_bomb_remind_Anim");

    public void PlayFishAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(fish.Node, name, onComplete);

    public void StopFishAnimation() => fish.Node.Get<MotionPlayer>()?.Reset();

    public void PlayBombAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(bomb.Node, name, onComplete);

    public void PlayLineAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(line.Node, name, onComplete);

    /// <summary>Leans into a turn while falling, and squashes on landing.</summary>
    public void PlayCommonAnimation(CoordinateInt direction, bool isDropEnd)
    {
        EPiecesCommonAnimationType type = PieceFallMotions.TypeOf(direction, isDropEnd);
        if (type == EPiecesCommonAnimationType.None || type == lastType) return;
        Util.PlayAnimation(commonPlayer, PieceFallMotions.NameOf(type, lastType));
        lastType = isDropEnd ? EPiecesCommonAnimationType.None : type;
    }

    public void PlayCommonAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(commonPlayer, name, onComplete);

    public void StopCommonAnimation() => commonPlayer.Reset();

    public void ResetLastCommonAnimationType() => lastType = EPiecesCommonAnimationType.None;

    public void PlayShakeAnimation()
    {
        PlayCommonAnimation("pieces_shake");
        StopFishAnimation();
    }

    public void PlayShellBreathState(int level)
    {
        if (shellSpine is not null) Util.PlaySpine(shellSpine, level switch { 3 => "breath_3", 2 => "breath_2", _ => "breath_1" }, loop: true);
    }

    /// <summary>Shows a hit on a shell; the level is what is left of it. At 0 the view goes back to the pool.</summary>
    public void PlayShellMatchAnimation(int level)
    {
        if (shellSpine is null) return;
        Util.PlaySpine(shellSpine, level switch { 0 => "out", 1 => "lv_2_1", _ => "lv_3_2" }, onComplete: () =>
        {
            if (level > 0) PlayShellBreathState(level);
            else BattlePoolManager.instance.DespawnGameObject(Node, isElement: true);
        });
    }

    public void ShowPiecesGlow()
    {
        if (Pieces is null)
        {
            LogUtil.LogError($"'{Node.Path}' can't glow: it shows no piece");
            return;
        }
        ShowExtra(glow, BattleHelper.GetPiecesGlowSpriteName(Pieces));
    }

    public void HidePiecesGlow() => glow.Node.IsActive = false;

    public void ShowEfffectPiecesOutline()
    {
        if (Pieces is null)
        {
            LogUtil.LogError($"'{Node.Path}' can't have an outline: it shows no piece");
            return;
        }
        ShowExtra(outline, BattleHelper.GetPiecesOutlineSpriteName(Pieces));
    }

    public void HideOutline() => outline.Node.IsActive = false;

    /// <summary>Puts all that is drawn into one layer of the board.</summary>
    public void SetOrderInLayer(int order, bool multiply = true) => BattleHelper.SetRendererSortingOrder(common, order, multiply);

    public void SetRandomEulerAngles() => Node.Rotation = Util.Random.NextSingle() * 180;

    /// <summary>Back to an empty view.</summary>
    public void ResetData()
    {
        lastType = EPiecesCommonAnimationType.None;
        Fall.Reset();
        commonPlayer.Reset();
        foreach (Node part in common.Children)
        {
            // A box of ice hangs here too, and stays.
            if (part.Get<BattlePieces>() is not null) continue;
            part.Get<MotionPlayer>()?.Reset();
            part.IsActive = false;
            part.Alpha = 1;
            // A fish that was in a swarm has turned in its picture.
            part.Rotation = 0;
        }
        Node.Rotation = common.Rotation = 0;
        Node.Scale = common.Scale = Vector2.One;
        Node.Alpha = common.Alpha = 1;
        common.Position = Vector2.Zero;
        Pieces = null;
        Item = null;
        Util.ResetBoneFlower(PiecesParentBone);
        Drop(ref giftBoxIdleEffect);
        Drop(ref shellSpine);
    }

    static void Drop(ref Node? effect)
    {
        if (effect is not null) BattlePoolManager.instance?.DespawnGameObject(effect);
        effect = null;
    }

    void ShowLook(Pieces target)
    {
        switch (target.EffectType)
        {
            case PiecesEffect_Fish: Show(fish, "Effect_Fish"); break;
            case PiecesEffect_Vertical or PiecesEffect_Horizontal: Show(line, "Effect_Vertical"); break;
            case PiecesEffect_Bomb: Show(bomb, "Effect_Bomb"); break;
            case PiecesEffect_Color: Show(color, "Effect_Color"); break;
            case PiecesEffect_None when target.PiecesType == PiecesType_Shell: ShowShell(target.ItemLevel); break;
            default: Show(pieces, BattleHelper.GetPiecesSpriteName(target)); break;
        }
    }

    void Show(Picture picture, string? sprite = null)
    {
        ShownSprite = picture;
        picture.Node.IsActive = true;
        if (!string.IsNullOrEmpty(sprite)) SpriteLoader.instance.LoadSprite(picture, sprite);
    }

    void ShowExtra(Picture picture, string sprite)
    {
        picture.Node.IsActive = sprite.Length > 0;
        if (sprite.Length > 0) SpriteLoader.instance.LoadSprite(picture, sprite);
    }

    void ShowShell(int level)
    {
        ShownSprite = pieces;
        shell.IsActive = true;
        if (shellSpine is not null || BattlePoolManager.instance.SpawnSpine(EBattleSpineType.Spine_Chess_Shell) is not { } spine) return;
        spine.SetParent(shell, keepPlace: false);
        shellSpine = spine;
        PlayShellBreathState(level);
    }

    void PlaySpecial(string fishMotion, string verticalMotion, string horizontalMotion, string bombMotion)
    {
        switch (Pieces?.EffectType)
        {
            case null: LogUtil.LogError($"'{Node.Path}' can't move: it shows no piece"); break;
            case PiecesEffect_Fish: PlayFishAnimation(fishMotion); break;
            case PiecesEffect_Vertical: PlayLineAnimation(verticalMotion); break;
            case PiecesEffect_Horizontal: PlayLineAnimation(horizontalMotion); break;
            case PiecesEffect_Bomb: PlayBombAnimation(bombMotion); break;
            case PiecesEffect_Color: Util.PlayAnimation(color.Node, "pieces_color_breath_Anim"); break;
        }
    }

    /// <summary>The glow of a gift has the colour of its ribbon, which is not always that of its letter.</summary>
    void LoadGiftBoxIdleEffect(PiecesType type)
    {
        EBattleParticleType idle = type switch
        {
            PiecesType_B => EBattleParticleType.Effect_Giftbox_C_Idle,
            PiecesType_C => EBattleParticleType.Effect_Giftbox_F_Idle,
            PiecesType_D => EBattleParticleType.Effect_Giftbox_D_Idle,
            PiecesType_E => EBattleParticleType.Effect_Giftbox_E_Idle,
            PiecesType_F => EBattleParticleType.Effect_Giftbox_B_Idle,
            _ => EBattleParticleType.Effect_Giftbox_A_Idle,
        };
        Drop(ref giftBoxIdleEffect);
        if (BattlePoolManager.instance.SpawnParticle(idle) is not { } effect) return;
        effect.SetParent(Node, keepPlace: false);
        BattleHelper.SetParticleSortingOrder(effect, (int)EBattleOrderInLayer.Effect_Giftbox_Idle);
        Util.PlayParticleSystem(effect);
        giftBoxIdleEffect = effect;
    }
}
