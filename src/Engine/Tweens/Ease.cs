/*
 * Turns a share of time into progress with ready-made curves, which other code takes from a field
 * or finds by name. Most are built from a rising "in" curve: one helper mirrors it to slow down at
 * the end, another joins both halves. The fields initialise in textual order, so a curve must
 * stand below those it is built from.
 */
namespace Engine;

/// <summary>An easing function: converts a fraction of the time, from 0 to 1, to the progress of a change.</summary>
public delegate float Ease(float share);

/// <summary>The available easing functions.</summary>
public static class Eases
{
    const float Overshoot = 1.70158f;

    public static readonly Ease Linear = t => t;
    public static readonly Ease InSine = t => 1 - MathF.Cos(t * MathF.PI / 2);
    public static readonly Ease OutSine = t => MathF.Sin(t * MathF.PI / 2);
    public static readonly Ease InOutSine = t => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static readonly Ease InQuad = Power(2);
    public static readonly Ease OutQuad = Out(InQuad);
    public static readonly Ease InOutQuad = InOut(InQuad);
    public static readonly Ease InCubic = Power(3);
    public static readonly Ease OutCubic = Out(InCubic);
    public static readonly Ease InOutCubic = InOut(InCubic);
    public static readonly Ease InQuart = Power(4);
    public static readonly Ease OutQuart = Out(InQuart);
    public static readonly Ease InQuint = Power(5);
    public static readonly Ease OutQuint = Out(InQuint);
    /// <summary>
    /// Falls to about -0.1 near t = 0.42 before it rises, so users must accept progress outside 0
    /// to 1.
    /// </summary>
    public static readonly Ease InBack = t => t * t * ((Overshoot + 1) * t - Overshoot);
    public static readonly Ease OutBack = Out(InBack);
    /// <summary>
    /// The larger factor makes up for InOut halving the curve, so the dip stays about 0.1.
    /// </summary>
    public static readonly Ease InOutBack = InOut(t => t * t * ((Overshoot * 1.525f + 1) * t - Overshoot * 1.525f));
    public static readonly Ease OutBounce = Bounce;
    /// <summary>
    /// At 1 the formula gives about 1.0005, so the ends are returned exactly.
    /// </summary>
    public static readonly Ease OutElastic = t => t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1;

    /// <summary>
    /// Must stay below the curves, because it reads their values while the class initialises. Only
    /// public fields are found.
    /// </summary>
    static readonly Dictionary<string, Ease> ByName = typeof(Eases).GetFields()
        .Where(field => field.FieldType == typeof(Ease))
        .ToDictionary(field => field.Name, field => (Ease)field.GetValue(null)!, StringComparer.OrdinalIgnoreCase);

    /// <summary>Finds an easing function by its name in content files, such as "out-back" or "OutBack".</summary>
    public static Ease? Find(string name) => ByName.GetValueOrDefault(name.Replace("-", ""));

    static Ease Power(int power) => t => MathF.Pow(t, power);

    static Ease Out(Ease ease) => t => 1 - ease(1 - t);

    /// <summary>
    /// With InQuad, 0.25 gives 0.5² / 2 = 0.125 and 0.75 gives 0.875.
    /// </summary>
    static Ease InOut(Ease ease) => t => t < 0.5f ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;

    static float Bounce(float t)
    {
        const float strength = 7.5625f, span = 2.75f;
        if (t < 1 / span) return strength * t * t;
        // The assignment shifts t before the second factor reads it, so this squares the distance
        // from the low point.
        if (t < 2 / span) return strength * (t -= 1.5f / span) * t + 0.75f;
        if (t < 2.5f / span) return strength * (t -= 2.25f / span) * t + 0.9375f;
        return strength * (t -= 2.625f / span) * t + 0.984375f;
    }
}
