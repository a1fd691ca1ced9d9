using System.Numerics;

namespace Hedgerow;

/// <summary>One of the four small rockets of a prop, which hit the most useful cells.</summary>
public sealed class RandomMatchPropBullet : Component
{
    /// <summary>The rockets fan out before they turn to their targets.</summary>
    const float Spread = 2.4f, Rise = 4;

    const float MinStep = 0.0001f;

    [Node("Icon")] readonly Picture icon = null!;

    Vector2 last, target;
    int index;

    /// <summary>Places the rocket at its start.</summary>
    /// <param name="bulletIndex">Number of the rocket, from 0 to 3. It selects the picture and the path.</param>
    public void Setup(int bulletIndex, Vector2 start, int column, int row)
    {
        index = bulletIndex;
        target = BattleHelper.GetPos(column, row);
        Node.WorldPosition = last = start;
        SpriteLoader.instance.LoadSprite(icon, $"icon_random_{index + 1}");
        BattleHelper.SetParticleSortingOrder(Node, BattleHelper.GetOrderInLayer(EBattleParticleType.Effect_random_prop_bullet), multiply: false);
    }

    public void ShootTarget(float duration, Action onArrive)
    {
        var aside = new Vector2((index - 1.5f) * Spread, Rise);
        Vector2 leave = last + aside;
        Node.Follow(Route.Bezier(last, leave, Vector2.Lerp(leave, target, 0.6f), target), duration).Ease(Eases.InOutQuad).OnStep(FaceForward).OnDone(onArrive);
    }

    void FaceForward()
    {
        Vector2 way = Node.WorldPosition - last;
        if (way.LengthSquared() < MinStep) return;
        Node.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90;
        last = Node.WorldPosition;
    }
}
