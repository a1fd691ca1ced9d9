using System.Numerics;

namespace Hedgerow;

/// <summary>The easing curves of flying coins, in the same order as in the coin's template.</summary>
public enum GoldFlyAniCurType { Defult, CityGold }

/// <summary>The flight of a single coin to a counter.</summary>
public sealed class GoldFlyData
{
    /// <summary>The target, which is also the coin's parent.</summary>
    public Node Par = null!;

    /// <summary>Start of the flight, relative to <see cref="Par"/>.</summary>
    public Vector2 StartPos;

    /// <summary>End of a flight between two positions in the world, see <see cref="CommonHelper.GoldFlyWorldPos"/>.</summary>
    public Vector2 EndPos;

    /// <summary>The counter that reacts when the coin lands.</summary>
    public Node GoldTran = null!;
    public int SortingOrder;

    /// <summary>Duration of the flight in seconds.</summary>
    public float FlyTime = 1;
    public Action? CallBack;
    public GoldFlyAniCurType AniCurType;

    /// <summary>How far the coin moves down first, in world units.</summary>
    public float YDeep = 6;
}

/// <summary>Flying coins.</summary>
public static partial class CommonHelper
{
    /// <summary>Distance between a coin and its shadow at the start of the flight.</summary>
    const float ShadowDepth = 140;

    /// <summary>Lets a coin fly to a counter along a random curve. Returns the coin.</summary>
    /// <param name="range">Maximum deviation of the curve to either side, in world units.</param>
    public static Sol_FlyGold? GoldFly(GoldFlyData data, float range) => Fly(data, range, data.StartPos, Vector2.Zero);

    /// <summary>Same as above, but the flight starts and ends at positions in the world.</summary>
    public static Sol_FlyGold? GoldFlyWorldPos(GoldFlyData data, float range) =>
        Fly(data, range, data.Par.ToLocal(data.StartPos), data.Par.ToLocal(data.EndPos));

    static Sol_FlyGold? Fly(GoldFlyData data, float range, Vector2 start, Vector2 end)
    {
        if (Sol_FlyGold.Initialization(data.Par) is not { } coin) return null;
        Vector2 from = data.Par.ToWorld(start);
        coin.InitData(data.SortingOrder, from);
        Vector2 shadow = coin.Tran_Shadow.Position;
        coin.Tran_Shadow.Position = shadow - new Vector2(0, ShadowDepth);
        coin.Tran_Shadow.MoveTo(shadow, data.FlyTime).Ease(Eases.Linear);
        // Many coins start together. Their shadows fade in, because all of them in one place would be too dark.
        coin.Tran_Shadow.Alpha = 0;
        coin.Tran_Shadow.FadeTo(1, data.FlyTime).Ease(Eases.InQuad);

        float aside = (Util.Random.NextSingle() * 2 - 1) * range;
        Vector2 low = data.Par.ToLocal(from + new Vector2(aside, -data.YDeep));
        Ease curve = SelfAnimationCurve.Of(coin.Node, (int)data.AniCurType);
        Tween.Value(coin.Node, 0, 1, data.FlyTime,
            share => coin.Node.Position = Vector2.Lerp(Vector2.Lerp(start, low, share), Vector2.Lerp(low, end, share), share))
            .Ease(curve).OnDone(Land);
        return coin;

        void Land()
        {
            coin.RemoveTrail();
            ResourceManager.instance.LoadEffect("fx_fly_gold_fankui", data.GoldTran, data.SortingOrder)?.Destroy(data.FlyTime);
            coin.Node.Destroy();
            data.CallBack?.Invoke();
        }
    }
}
