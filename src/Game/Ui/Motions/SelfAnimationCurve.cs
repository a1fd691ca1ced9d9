namespace Hedgerow;

/// <summary>An easing curve with a name.</summary>
public readonly record struct AnimationCurveInfo(string name, Ease AnimationCurve);

/// <summary>Easing curves for flights that start from this node. The template defines them.</summary>
public sealed class SelfAnimationCurve : Component
{
    public List<AnimationCurveInfo> AnimationCurveInfos { get; } = [];

    /// <summary>The curves as written in templates: "StartFly=in-quad EndFly=out-back".</summary>
    public string Curves
    {
        set
        {
            AnimationCurveInfos.Clear();
            foreach (string curve in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] parts = curve.Split('=');
                Ease ease = Eases.Find(parts[^1]) ?? throw new FormatException($"there is no ease '{parts[^1]}'");
                AnimationCurveInfos.Add(new AnimationCurveInfo(parts[0], ease));
            }
        }
    }
}
