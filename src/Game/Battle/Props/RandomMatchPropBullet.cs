using System.Numerics;

namespace Hedgerow;

/// <summary>One of the four small rockets of a prop, which hit the most useful cells.</summary>
public sealed class RandomMatchPropBullet : BezierRandomMatchPropBullet
{
    /// <summary>Seconds that the last smoke stays after the hit.</summary>
    public const float SmokeTime = 0.3f;

    [Node("Icon")] readonly Picture spriteRenderer = null!;
    [Node("Flame")] readonly Particles flame = null!;

    /// <summary>Where the rocket starts: the button of the prop.</summary>
    public Vector2 BulletStartPosition { get; set; }

    public override void Setup(int bulletIndex, int column, int row)
    {
        base.Setup(bulletIndex, column, row);
        spriteRenderer.Node.IsActive = true;
        SpriteLoader.instance.LoadSprite(spriteRenderer, $"icon_random_{bulletIndex + 1}");
        Node.WorldPosition = BulletStartPosition;
        Face(TargetPosition - BulletStartPosition);
        BattleHelper.SetParticleSortingOrder(Node, BattleHelper.GetOrderInLayer(EBattleParticleType.Effect_random_prop_bullet), multiply: false);
    }

    /// <summary>Hides the rocket. Its smoke disappears a little later.</summary>
    public override void OnHitTarget()
    {
        flame.Stop();
        Tween.Delay(Node, World.StepTime, () => spriteRenderer.Node.IsActive = false);
        Tween.Delay(Node, SmokeTime, () => Node.IsActive = false);
    }
}
