/*
 * Draws a curtain over a block of cells and follows it from setup to removal. Init fits the rail,
 * cloth, chain and label to an ItemCurtain and must run before pieces arrive, since it sets the
 * count. OnPiecesCollect lowers that count and plays the chain's "score" motion, whose callbacks
 * check whether zero is reached. ReadyToClearCurtain then plays "explosion", whose event starts
 * ClearCurtain: it shortens the cloth, tells GameDirector and returns the node to the pool.
 * Because the node is pooled, ResetData runs both at the start of Init and before that return.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A curtain on its rail, locked by a padlock that counts the pieces still needed. At zero, the chain breaks and the cloth rolls up.</summary>
public sealed class BattleCurtain : BattlePiecesBase
{
    const float RollTime = 0.37f;
    const float FadeTime = 0.5f;

    /// <summary>Canvas units per world unit. The size of a stretched picture is given in canvas units.</summary>
    const float UnitsInWorld = 100;

    /// <summary>Height of the cloth when it is rolled up, and how much larger its shade is.</summary>
    const float RolledHeight = 0.4f;
    static readonly Vector2 ShadeEdge = new(0.2f, 0.1f);

    [Node("Cloth")] readonly Node Bg_Back = null!;
    [Node("Shade")] readonly Picture Bg_Back_Shade = null!;
    [Node("Top")] readonly Node Bg_Top = null!;
    [Node("Chain")] readonly Node SpineParent = null!;
    [Node("Count")] readonly Label CountText = null!;

    ItemCurtain? _curtain;
    /// <summary>
    /// Pieces still needed. Surplus pieces can push it below zero, so the check accepts zero or
    /// less and the label shows at least 0.
    /// </summary>
    int _leftCount;
    Figure? _skeletonChain;
    /// <summary>
    /// True from the moment the chain starts to break, which keeps a later callback from starting
    /// the break again.
    /// </summary>
    bool _isCleared;

    /// <summary>
    /// The label follows a bone of the chain, so this target moves with the chain's motion.
    /// </summary>
    public override Vector2 PiecesFlyTargetPos => CountText.Node.WorldPosition;
    public override float PieceScale => 1;
    public override PiecesCollectMove Move => PiecesCollectMove.ToCurtain;

    static BattlePoolManager Pool => BattlePoolManager.instance;

    public void Init(ItemCurtain curtain)
    {
        ResetData();
        _curtain = curtain;
        _leftCount = curtain.CollectCount;
        var size = new Vector2(curtain.Width * Cof_TileWidth, curtain.Height * Cof_TileHeight);
        // Puts the node at the middle of the curtain's top edge. The item's cell is the upper left
        // one, so a width of 3 shifts the node one cell to the right, and half a cell height lifts
        // it to the edge.
        Node.WorldPosition = BattleHelper.GetPos(curtain.Column, curtain.Row) + new Vector2(size.X - Cof_TileWidth, Cof_TileHeight) / 2;
        SetColumns(Bg_Back, "curtain_cloth", curtain.Width);
        SetColumns(Bg_Top, "curtain_rail", curtain.Width);
        SetClothSize(size);
        LoadCurtainChainInfo(curtain, size.Y);
        LoadLeftCountTextInfo();
        SetOrders();
    }

    /// <summary>Called when a collected piece arrives.</summary>
    public override void OnPiecesCollect()
    {
        _leftCount--;
        LoadLeftCountTextInfo();
        GameManager.instance.Audio.PlayAudio("sfx_curtain_collect");
        BattleManager.instance.PlayParticles(PiecesFlyTargetPos, EBattleParticleType.Effect_Curtain_Score);
        // Pieces that land after the break has begun are counted and heard, but must not replace
        // the "explosion" motion, whose event clears the curtain.
        if (_isCleared) return;
        // The count is checked at the "change" event and again at the end, because another piece
        // may land between the two. Idle breathing resumes only if neither check started the
        // break.
        PlayChainSpine("score", "change", ClearWhenDone, () =>
        {
            ClearWhenDone();
            if (!_isCleared) PlayChainSpine("breath", loop: true);
        });
    }

    void ResetData()
    {
        _isCleared = false;
        _curtain = null;
        CountText.Node.Alpha = 1;
        // Detaches the label from the chain's bone before the reference to the chain is dropped.
        Util.SetBoneFollower(CountText.Node, null, "");
        _skeletonChain = null;
    }

    void ClearWhenDone()
    {
        if (_leftCount <= 0) ReadyToClearCurtain();
    }

    void ReadyToClearCurtain()
    {
        if (_isCleared) return;
        _isCleared = true;
        BattleManager battle = BattleManager.instance;
        Node? burst = battle.PlayParticles(PiecesFlyTargetPos, EBattleParticleType.Effect_Curtain_Clear_Score);
        Util.SetBoneFollower(burst, _skeletonChain, "control_bomb_center", followRotation: false);
        GameManager.instance.Audio.PlayAudio("sfx_curtain_chain_break");
        CountText.Node.FadeTo(0, FadeTime);
        PlayChainSpine("explosion", "explosion", () =>
        {
            battle.PlayParticles(Node.WorldPosition, GetCurtainChainClearEffectType());
            ClearCurtain();
        });
    }

    /// <summary>Rolls up the cloth, then reports to the rules that the cells are free.</summary>
    void ClearCurtain()
    {
        // The tween's callbacks use this local copy, because ResetData sets the field to null.
        if (_curtain is not { } curtain) return;
        float width = curtain.Width * Cof_TileWidth;
        Tween.Value(Node, curtain.Height * Cof_TileHeight, RolledHeight, RollTime,
            height => SetClothSize(new Vector2(width, height))).Ease(Eases.InQuad).OnDone(() =>
            {
                // The rules hear of the free cells only after the cloth is up. ResetData comes
                // before the return to the pool, so the node goes back with its label opaque and
                // detached.
                PlayCurtainTopClearEffect(curtain);
                GameDirector.getInstance().completeCurtainDestroy(curtain.ObjUUID);
                ResetData();
                Pool.DespawnGameObject(Node, isElement: true);
            });
    }

    static void PlayCurtainTopClearEffect(ItemCurtain curtain)
    {
        for (int i = 0; i < curtain.Width; i++)
        {
            Vector2 top = BattleHelper.GetPos(curtain.Column + i, curtain.Row) + new Vector2(0, Cof_TileHeight / 2);
            BattleManager.instance.PlayParticles(top, EBattleParticleType.Effect_Curtain_Clear_Top);
        }
    }

    void LoadLeftCountTextInfo() => CountText.Text = Math.Max(_leftCount, 0).ToString();

    void LoadCurtainChainInfo(ItemCurtain curtain, float height)
    {
        // Heights 3 to 9 have their own chain, and any other height takes the one for 2. The sum
        // needs consecutive enum values: height 5 gives Spine_Chess_Curtain_2 + 3.
        int tall = curtain.Height is >= 3 and <= 9 ? curtain.Height : 2;
        _skeletonChain = Pool.SpawnSpine(EBattleSpineType.Spine_Chess_Curtain_2 + (tall - 2))?.Get<Figure>();
        if (_skeletonChain is null) return;
        _skeletonChain.Node.SetParent(SpineParent, keepPlace: false);
        SpineParent.Position = new Vector2(0, -height / 2);
        Util.SetSkeletonAnimationSkin(_skeletonChain, GetCurtainSkinName(curtain.CollectType));
        Util.SetBoneFollower(CountText.Node, _skeletonChain, "control_bomb_center");
        PlayChainSpine("breath", loop: true);
    }

    /// <summary>Plays a motion of the chain. If it is already playing, it continues: pieces often arrive faster than it ends.</summary>
    void PlayChainSpine(string motion, string? eventName = null, Action? onEvent = null, Action? onComplete = null, bool loop = false)
    {
        if (_skeletonChain is not null) Util.PlaySpine(_skeletonChain, motion, loop, onComplete, skipIfSame: true, eventName: eventName, onEvent: onEvent);
    }

    /// <summary>Shows one picture for each column, side by side.</summary>
    static void SetColumns(Node row, string sprite, int count)
    {
        while (row.Children.Count < count) SpriteLoader.instance.LoadSprite(new Node(sprite, row).Add<Picture>(), sprite);
        // A reused row may hold more pictures than this curtain has columns, so the surplus is
        // hidden, not removed. Positions are centred on the row: 3 columns lie at -1, 0 and 1 cell
        // widths, 4 columns at -1.5 to 1.5.
        for (int i = 0; i < row.Children.Count; i++)
        {
            row.Children[i].IsActive = i < count;
            row.Children[i].Position = new Vector2((i - (count - 1) / 2f) * Cof_TileWidth, 0);
        }
    }

    /// <summary>
    /// Keeps the upper edge at the node's origin by moving the middle to half the height below it.
    /// When the height shrinks from 4 to 0.4, the middle rises from -2 to -0.2, so the cloth seems
    /// to roll upwards. The strips must already exist, so SetColumns runs first.
    /// </summary>
    void SetClothSize(Vector2 size)
    {
        var middle = new Vector2(0, -size.Y / 2);
        foreach (Node strip in Bg_Back.Children) strip.Get<Picture>()!.Size = new Vector2(Cof_TileWidth, size.Y) * UnitsInWorld;
        Bg_Back.Position = middle;
        Bg_Back_Shade.Size = (size + ShadeEdge) * UnitsInWorld;
        Bg_Back_Shade.Node.Position = middle;
    }

    /// <summary>
    /// Runs last in Init, when the strips and the chain are already children of the nodes that get
    /// an order.
    /// </summary>
    void SetOrders()
    {
        BattleHelper.SetRendererSortingOrder(Bg_Back_Shade.Node, (int)EBattleOrderInLayer.Curtain_Background_Shade);
        BattleHelper.SetRendererSortingOrder(Bg_Back, (int)EBattleOrderInLayer.Curtain_Background);
        BattleHelper.SetRendererSortingOrder(SpineParent, (int)EBattleOrderInLayer.Curtain_Chain);
        BattleHelper.SetRendererSortingOrder(CountText.Node, (int)EBattleOrderInLayer.Curtain_Words);
        BattleHelper.SetRendererSortingOrder(Bg_Top, (int)EBattleOrderInLayer.Curtain_Top);
    }

    /// <summary>
    /// Follows the same height rule as the chain itself, so both must change together. It reads the
    /// curtain, so it must be called before ResetData.
    /// </summary>
    EBattleParticleType GetCurtainChainClearEffectType() =>
        EBattleParticleType.Effect_Curtain_Clear_Chain_2 + (_curtain!.Height is >= 3 and <= 9 ? _curtain.Height - 2 : 0);

    /// <summary>
    /// Turns the colour into a letter by its distance from PiecesType_A, so two places further
    /// gives "C". A colour outside A to F is logged and gets skin "A".
    /// </summary>
    static string GetCurtainSkinName(PiecesType colour)
    {
        if (colour is >= PiecesType_A and <= PiecesType_F) return ((char)('A' + (colour - PiecesType_A))).ToString();
        LogUtil.LogError($"There is no curtain of the colour {colour}");
        return "A";
    }
}
