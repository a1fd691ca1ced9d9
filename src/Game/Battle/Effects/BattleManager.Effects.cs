using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleParticleType;

namespace Hedgerow;

/// <summary>Effects that all controls of a level can use.</summary>
public sealed partial class BattleManager
{
    const float SkillFlyTime = 0.5f, SkillLightTime = 1;
    const float NoticeTime = 1;

    readonly Dictionary<(int Column, int Row), Notice> _noticeParticles = [];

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
        if (_noticeParticles.TryGetValue((column, row), out Notice lit) && lit.Node.Uses == lit.Uses && lit.Node.IsActiveInTree)
        {
            lit.End.Kill();
            Util.PlayParticleSystem(lit.Node);
        }
        else if (PlayParticles(BattleHelper.GetPos(column, row), Effect_Notice_Board, autoDespawn: false) is { } node)
        {
            BattleHelper.SetParticleSortingOrder(node, (int)EBattleOrderInLayer.WhiteBoard);
            lit = new Notice(node, node.Uses, null!);
        }
        else return;
        _noticeParticles[(column, row)] = lit with { End = DespawnLater(lit.Node, NoticeTime, null) };
    }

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

    /// <summary>The light on a cell, and the delayed call that removes it.</summary>
    readonly record struct Notice(Node Node, int Uses, Tween End);
}
