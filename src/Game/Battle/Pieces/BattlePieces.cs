using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The view of a piece, or of an element that is a single picture, in all its states.</summary>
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

    Node? giftBoxIdleEffect, shellSpine;

    public PieceFall Fall { get; } = new();

    /// <summary>The turn that the falling piece has taken last, if any.</summary>
    public EPiecesCommonAnimationType LastType { get; private set; }

    /// <summary>The piece that is shown, if any.</summary>
    public Pieces? Pieces { get; private set; }

    /// <summary>The element that is shown, if any.</summary>
    public ItemBase? Item { get; private set; }

    /// <summary>Root of everything that is drawn. Animations of the whole view play on this node.</summary>
    public Node CommonObj => common;

    /// <summary>The node of the view itself, which moves over the board.</summary>
    public Node PiecesParent => Node;

    /// <summary>Keeps the view attached to a part of a figure, if any.</summary>
    public PartFollower? PiecesParentBone => Node.Get<PartFollower>();

    public Picture PiecesSprite => pieces;
    public Picture PiecesGlowSprite => glow;
    public Picture FishSprite => fish;
    public Picture LineSprite => line;
    public Picture BombSprite => bomb;
    public Picture ColorSprite => color;
    public Picture OutlineSprite => outline;

    /// <summary>Parent of the figure of a shell.</summary>
    public Node ShellObj => shell;

    /// <summary>Flies the view as a fish. Only views of fish need it.</summary>
    public FishAnimation_Plane FishAnimation => Node.GetOrAdd<FishAnimation_Plane>();

    /// <summary>The picture that is currently shown.</summary>
    public Picture ShownSprite { get; private set; } = null!;

    /// <summary>Binds the view to a piece. An order of -1 leaves the sorting orders unchanged.</summary>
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
        Node.Name = $"{target.Column}_{target.Row}_{target.PiecesType}_{target.EffectType}";
    }

    /// <summary>Binds the view to an element. An order of -1 leaves the sorting orders unchanged.</summary>
    public void LoadItemInfo(ItemBase item, int order, bool loadSprite, bool setDefaultPos)
    {
        ResetData();
        Item = item;
        Show(pieces);
        if (loadSprite) LoadItemSprite(item);
        if (setDefaultPos) BattleHelper.SetPos(Node, item.Column, item.Row);
        if (order != -1) SetOrderInLayer(order);
        Node.Name = $"{item.Column}_{item.Row}_{item.ItemType}";
    }

    /// <summary>Shows a plain piece with its glow, without binding the view to a piece.</summary>
    public void LoadTempPiecesInfo(PiecesType type, Vector2 position)
    {
        ResetData();
        Show(pieces, BattleHelper.GetPiecesSpriteName(type, 0));
        if (type is >= PiecesType_A and <= PiecesType_F) ShowExtra(glow, pieces.Sprite!.Name + "_Glow");
        Node.WorldPosition = position;
    }

    public void LoadPiecesSprite(string name) => SpriteLoader.instance.LoadSprite(pieces, name);

    public void LoadFishSprite(string name) => SpriteLoader.instance.LoadSprite(fish, name);

    public void LoadLineSprite(string name) => SpriteLoader.instance.LoadSprite(line, name);

    public void LoadBombSprite(string name) => SpriteLoader.instance.LoadSprite(bomb, name);

    public void LoadColorSprite(string name) => SpriteLoader.instance.LoadSprite(color, name);

    public void LoadItemSprite(ItemBase item)
    {
        string name = BattleHelper.GetPiecesSpriteName(item);
        if (name.Length > 0) LoadPiecesSprite(name);
    }

    public void ShowPiecesSprite() => Show(pieces);

    public void ShowFish() => Show(fish);

    /// <summary>Plays the idle animation of a special piece.</summary>
    public void PlayPiecesIdleAnimation()
    {
        if (!HasPieces("play its idle animation")) return;
        switch (Pieces!.EffectType)
        {
            case PiecesEffect_Fish: BattleManager.PlayFishIdleEffect(Node); break;
            case PiecesEffect_Vertical or PiecesEffect_Horizontal: BattleManager.PlayLineIdleEffect(Node, Pieces); break;
            case PiecesEffect_Bomb: PlayBombAnimation("pieces_bomb_Anim"); break;
            case PiecesEffect_Color: BattleManager.PlayColorIdleEffect(Node); break;
        }
    }

    /// <summary>Plays the animation of a special piece that is part of a hint.</summary>
    public void PlayPiecesNoticeAnimation()
    {
        if (!HasPieces("play its hint")) return;
        switch (Pieces!.EffectType)
        {
            case PiecesEffect_Fish: PlayFishAnimation("pieces_fish_remind_Anim"); break;
            case PiecesEffect_Vertical: PlayLineAnimation("Chess_Line_Vertical_remind_Anim"); break;
            case PiecesEffect_Horizontal: PlayLineAnimation("Chess_Line_remind_Horizontal_Anim"); break;
            case PiecesEffect_Bomb: PlayBombAnimation("pieces_bomb_remind_Anim"); break;
        }
    }

    public void PlayFishAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(fish.Node, name, onComplete);

    public void StopFishAnimation() => fish.Node.Get<MotionPlayer>()?.Reset();

    public void PlayBombAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(bomb.Node, name, onComplete);

    public void PlayLineAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(line.Node, name, onComplete);

    /// <summary>Plays the animation of a falling piece: it leans into a turn, and squashes on landing.</summary>
    public void PlayCommonAnimation(CoordinateInt direction, bool isDropEnd)
    {
        EPiecesCommonAnimationType type = PieceFallMotions.TypeOf(direction, isDropEnd);
        if (type == EPiecesCommonAnimationType.None || type == LastType) return;
        Util.PlayAnimation(commonPlayer, PieceFallMotions.NameOf(type, LastType));
        LastType = isDropEnd ? EPiecesCommonAnimationType.None : type;
    }

    public void PlayCommonAnimation(string name, Action? onComplete = null) => Util.PlayAnimation(commonPlayer, name, onComplete);

    public void StopCommonAnimation() => commonPlayer.Reset();

    public void ResetLastCommonAnimationType() => LastType = EPiecesCommonAnimationType.None;

    public void PlayShakeAnimation()
    {
        PlayCommonAnimation("pieces_shake");
        StopFishAnimation();
    }

    public void PlayShellBreathState(int level)
    {
        if (shellSpine is not null) Util.PlaySpine(shellSpine, level switch { 3 => "breath_3", 2 => "breath_2", _ => "breath_1" }, loop: true);
    }

    /// <summary>Shows a hit on a shell. <paramref name="level"/> is the level that is left. At 0, the view returns to the pool.</summary>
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
        if (HasPieces("glow")) ShowExtra(glow, BattleHelper.GetPiecesGlowSpriteName(Pieces!));
    }

    public void HidePiecesGlow() => glow.Node.IsActive = false;

    /// <summary>Outlines the piece. The outline follows the shown picture, which is rotated for horizontal line pieces.</summary>
    public void ShowEfffectPiecesOutline()
    {
        if (!HasPieces("show an outline")) return;
        outline.Node.SetParent(ShownSprite.Node, keepPlace: false);
        ShowExtra(outline, BattleHelper.GetPiecesOutlineSpriteName(Pieces!));
    }

    public void HideOutline() => outline.Node.IsActive = false;

    /// <summary>Draws the whole view in one layer of the board.</summary>
    public void SetOrderInLayer(int order, bool multiply = true) => BattleHelper.SetRendererSortingOrder(common, order, multiply);

    public void SetPosition(Vector2 place) => Node.WorldPosition = place;

    public void SetLocalScale(Vector2 scale) => Node.Scale = scale;

    public void SetLocalEulerAngles(float angle) => Node.Rotation = angle;

    public void SetRandomEulerAngles() => SetLocalEulerAngles(Util.Random.NextSingle() * 180);

    /// <summary>Resets the view to its empty state.</summary>
    public void ResetData()
    {
        LastType = EPiecesCommonAnimationType.None;
        Fall.Reset();
        commonPlayer.Reset();
        outline.Node.SetParent(common, keepPlace: false);
        foreach (Node part in common.Children)
        {
            // An ice box is attached here too, and must stay.
            if (part.Get<BattlePieces>() is not null) continue;
            part.Get<MotionPlayer>()?.Reset();
            part.IsActive = false;
            part.Alpha = 1;
            // A fish that was in a swarm has a rotated picture.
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
            case PiecesEffect_Fish:
                ShowFish();
                LoadFishSprite("Effect_Fish");
                break;
            case PiecesEffect_Vertical or PiecesEffect_Horizontal:
                Show(line);
                LoadLineSprite("Effect_Vertical");
                break;
            case PiecesEffect_Bomb:
                Show(bomb);
                LoadBombSprite("Effect_Bomb");
                break;
            case PiecesEffect_Color:
                Show(color);
                LoadColorSprite("Effect_Color");
                break;
            case PiecesEffect_None when target.PiecesType == PiecesType_Shell:
                ShowShell(target.ItemLevel);
                break;
            default:
                Show(pieces, BattleHelper.GetPiecesSpriteName(target));
                break;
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

    /// <summary>Whether the view shows a piece. Logs an error if it doesn't.</summary>
    bool HasPieces(string action)
    {
        if (Pieces is null) LogUtil.LogError($"'{Node.Path}' can't {action}: it has no piece");
        return Pieces is not null;
    }

    /// <summary>Adds the glow of a gift. Its colour matches the ribbon, which doesn't always match the letter of the type.</summary>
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
