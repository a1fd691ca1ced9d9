namespace Hedgerow;

/// <summary>An easing curve with a name.</summary>
public readonly record struct AnimationCurveInfo(string name, Ease AnimationCurve);

/// <summary>A duration in seconds with a name.</summary>
public readonly record struct AnimationTimeInfo(string name, float AnimationTime);

/// <summary>Easing curves for flights that start from this node. The template defines them.</summary>
public sealed class SelfAnimationCurve : Component
{
    public List<AnimationCurveInfo> AnimationCurveInfos { get; } = [];

    public List<AnimationTimeInfo> AnimationTimeInfos { get; } = [];

    /// <summary>The curves as written in templates: "StartFly=in-quad EndFly=out-back".</summary>
    public string Curves
    {
        set => Read(value, AnimationCurveInfos, static (name, ease) =>
            new AnimationCurveInfo(name, Eases.Find(ease) ?? throw new FormatException($"there is no ease '{ease}'")));
    }

    /// <summary>The durations as written in templates: "Fly=0.8 Rest=0.2".</summary>
    public string Times
    {
        set => Read(value, AnimationTimeInfos, static (name, seconds) => new AnimationTimeInfo(name, Util.FloatParse(seconds)));
    }

    /// <summary>A curve of the node's template.</summary>
    public static Ease Of(Node node, int index = 0) => node.Get<SelfAnimationCurve>()!.AnimationCurveInfos[index].AnimationCurve;

    static void Read<T>(string text, List<T> into, Func<string, string, T> read)
    {
        into.Clear();
        foreach (string item in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = item.Split('=');
            into.Add(read(parts[0], parts[^1]));
        }
    }
}
