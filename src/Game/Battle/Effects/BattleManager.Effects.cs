using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleParticleType;

namespace Hedgerow;

/// <summary>Effects that all controls of a level can use.</summary>
public sealed partial class BattleManager
{
    const float SkillFlyTime = 0.5f, SkillLightTime = 1;
    const float NoticeTime = 1;

    readonly Dictionary<(int Column, int Row), BattleNoticeData> _noticeParticles = [];

    PlaneSprite? _planeSprite;

    /// <summary>Collected items that are still flying to their counters.</summary>
    public Flights Flights { get; private set; } = new();

    /// <summary>Plays a particle effect. It returns to the pool when its last particle is gone, after a given time, or when the caller returns it.</summary>
    public Node? PlayParticles(Vector2 position, EBattleParticleType type, Action? onComplete = null, bool autoDespawn = true, float despawnTime = 0)
    {
        if (type == None)
        {
            LogUtil.LogError("Can't play an effect without a name");
            return null;
        }
        if (BattlePoolManager.instance.SpawnParticle(type) is not { } node) return null;
        node.WorldPosition = position;
        BattleHelper.SetParticleSortingOrder(node, BattleHelper.GetOrderInLayer(type));
        Util.PlayParticleSystem(node);
        if (autoDespawn) DespawnParticleOnComplete(node, onComplete);
        else if (despawnTime > 0) DespawnLater(node, despawnTime, null);
        return node;
    }

    /// <summary>Returns an effect to the pool when its last particle is gone. Endless effects stay.</summary>
    public void DespawnParticleOnComplete(Node? node, Action? onComplete)
    {
        if (!node.Exists())
        {
            LogUtil.LogError("Can't return a destroyed effect to its pool");
            return;
        }
        float duration = Util.GetParticleSystemDuration(node);
        if (duration >= 0) DespawnLater(node, duration, onComplete);
    }

    /// <summary>Makes the mascot throw a star at a piece that has become special.</summary>
    public void PlaySkillEffect(Pieces pieces)
    {
        if (CurrentBattleUIData.MascotObj is not { } mascot || BattlePoolManager.instance.SpawnParticle(Effect_CharacterSkill_Bullet) is not { } bullet) return;
        BattleHelper.SetParticleSortingOrder(bullet, CurrentBattleUIData.SortingOrder + 2, multiply: false);
        bullet.WorldPosition = mascot.WorldPosition;
        Util.PlayParticleSystem(bullet);
        Vector2 target = BattleHelper.GetPos(pieces.Column, pieces.Row);
        bullet.MoveToWorld(target, SkillFlyTime).Ease(Eases.InOutSine).OnDone(() =>
        {
            PlayParticles(target, Effect_Skill_UpdatePieces);
            UpdatePiecesSprite(pieces);
            DespawnLater(bullet, SkillLightTime, null);
        });
    }

    public void PlayNoticeParticle(List<CoordinateInt> cells)
    {
        foreach (CoordinateInt cell in cells) PlaySingleNoticeParticle(cell.column, cell.row);
    }

    public void PlayNoticeParticle(List<Pieces> pieces)
    {
        foreach (Pieces piece in pieces) PlaySingleNoticeParticle(piece.Column, piece.Row);
    }

    /// <summary>Lights up a cell for a second. If it is already lit, the second starts again.</summary>
    public void PlaySingleNoticeParticle(int column, int row)
    {
        if (_noticeParticles.TryGetValue((column, row), out BattleNoticeData? lit) && lit.EffectObj.Uses == lit.Uses && lit.EffectObj.IsActiveInTree)
        {
            lit.TargetTween.Kill();
            Util.PlayParticleSystem(lit.EffectObj);
            _noticeParticles[(column, row)] = lit with { TargetTween = DespawnLater(lit.EffectObj, NoticeTime, null) };
        }
        else if (PlayParticles(BattleHelper.GetPos(column, row), Effect_Notice_Board, autoDespawn: false) is { } node)
        {
            BattleHelper.SetParticleSortingOrder(node, (int)EBattleOrderInLayer.WhiteBoard);
            _noticeParticles[(column, row)] = new BattleNoticeData(column, row, node, DespawnLater(node, NoticeTime, null)) { Uses = node.Uses };
        }
    }

    /// <summary>Plays the idle animation of a colour piece on its view.</summary>
    public static void PlayColorIdleEffect(Node view) => Util.PlayAnimation(view.Get<BattlePieces>()!.ColorSprite.Node, "pieces_color_breath_Anim");

    /// <summary>Plays the idle animation of a line piece on its view, in the direction in which it will fire.</summary>
    public static void PlayLineIdleEffect(Node view, Pieces pieces) => view.Get<BattlePieces>()!.PlayLineAnimation(
        pieces.EffectType == PiecesEffect_Vertical ? "Chess_Line_Vertical_Anim" : "Chess_Line_Horizontal_Anim");

    /// <summary>Plays the idle animation of a fish on its view.</summary>
    public static void PlayFishIdleEffect(Node view) => view.Get<BattlePieces>()!.PlayFishAnimation("pieces_fish_breath_Anim");

    /// <summary>Makes the plane of a win streak fly in with its props.</summary>
    public PlaneSprite PlayContinuousPlaneIntoAni(IReadOnlyList<string> props)
    {
        _planeSprite = World.Assets.Create("PlaneSprite", World.Camera.Node)!.Get<PlaneSprite>()!;
        _planeSprite.InitProps(props);
        return _planeSprite;
    }

    /// <summary>Gives the plane the pieces onto which it drops its props.</summary>
    public void PlayContinuousPlaneOutAni(List<Pieces> pieces) => _planeSprite?.InitPieces(pieces);

    /// <summary>Returns an effect to the pool after some seconds, unless the pool has already reused it.</summary>
    public Tween DespawnLater(Node node, float seconds, Action? onComplete)
    {
        Action leave = BattlePoolManager.instance.CreateReturnAction(node);
        return Tween.Delay(Attempt, seconds, () =>
        {
            leave();
            onComplete?.Invoke();
        });
    }
}

/// <summary>The light on a cell, and the delayed call that removes it.</summary>
sealed record BattleNoticeData(int Column, int Row, Node EffectObj, Tween TargetTween)
{
    /// <summary>The use of the node in its pool for which the light was made.</summary>
    public int Uses { get; init; }
}
