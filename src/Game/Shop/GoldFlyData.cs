using System.Numerics;

namespace Hedgerow;

/// <summary>The curves by which coins gather speed, in the order of the coin's template.</summary>
public enum GoldFlyAniCurType { Defult, CityGold }

/// <summary>One coin on its way to a counter.</summary>
public sealed class GoldFlyData
{
    /// <summary>Where it flies to; it stands below this.</summary>
    public Node Par = null!;

    /// <summary>Where it comes from, seen from there.</summary>
    public Vector2 StartPos;

    /// <summary>The counter that reacts when it lands.</summary>
    public Node GoldTran = null!;
    public int SortingOrder;

    /// <summary>Seconds.</summary>
    public float FlyTime = 1;
    public Action? CallBack;
    public GoldFlyAniCurType AniCurType;

    /// <summary>How far it swings down first, in the world.</summary>
    public float YDeep = 6;
}

/// <summary>The flight of coins.</summary>
public static partial class CommonHelper
{
    /// <summary>How far below a coin its shadow lies when it sets out.</summary>
    const float ShadowDepth = 140;

    /// <summary>Lets a coin fly to a counter in a curve of its own. Returns it as it sets out.</summary>
    /// <param name="range">How far the curve may swing to either side, in the world.</param>
    public static Sol_FlyGold? GoldFly(GoldFlyData data, float range)
    {
        if (Sol_FlyGold.Initialization(data.Par) is not { } coin) return null;
        Vector2 from = data.Par.ToWorld(data.StartPos);
        coin.InitData(data.SortingOrder, from);
        Vector2 shadow = coin.Tran_Shadow.Position;
        coin.Tran_Shadow.Position = shadow - new Vector2(0, ShadowDepth);
        coin.Tran_Shadow.MoveTo(shadow, data.FlyTime).Ease(Eases.Linear);
        // Many coins set out together: all their shadows would lie dark on whoever stands below.
        coin.Tran_Shadow.Alpha = 0;
        coin.Tran_Shadow.FadeTo(1, data.FlyTime).Ease(Eases.InQuad);

        float aside = (Util.Random.NextSingle() * 2 - 1) * range;
        Vector2 start = data.StartPos, low = data.Par.ToLocal(from + new Vector2(aside, -data.YDeep));
        Ease curve = coin.Node.Get<SelfAnimationCurve>()!.AnimationCurveInfos[(int)data.AniCurType].AnimationCurve;
        Tween.Value(coin.Node, 0, 1, data.FlyTime,
            share => coin.Node.Position = Vector2.Lerp(Vector2.Lerp(start, low, share), Vector2.Lerp(low, Vector2.Zero, share), share))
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
