namespace Hedgerow;

/// <summary>A named way to gather and lose speed.</summary>
public readonly record struct AnimationCurveInfo(string name, Ease AnimationCurve);

/// <summary>Holds the curves that a template gives to the flights which start from it.</summary>
public sealed class SelfAnimationCurve : Component
{
    public List<AnimationCurveInfo> AnimationCurveInfos { get; } = [];

    /// <summary>The curves as a template writes them: "StartFly=in-quad EndFly=out-back".</summary>
    public string Curves
    {
        set
        {
            AnimationCurveInfos.Clear();
            foreach (string curve in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] parts = curve.Split('=');
                Ease ease = Eases.Find(parts[^1]) ?? throw new FormatException($"'{parts[^1]}' is no ease");
                AnimationCurveInfos.Add(new AnimationCurveInfo(parts[0], ease));
            }
        }
    }
}
