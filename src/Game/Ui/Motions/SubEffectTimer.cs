namespace Hedgerow;

public enum ESubEffectType { Show, Hide }

/// <summary>A part of an effect that is shown or hidden some seconds after the start of the effect.</summary>
public sealed record SubEffectData(ESubEffectType Type, float Time, Node Effect);

/// <summary>Shows and hides the parts of an effect on schedule, each time the effect becomes active.</summary>
public sealed class SubEffectTimer : Component
{
    float m_timer;
    int m_checkNum;
    SubEffectData[] subData = [];

    /// <summary>The schedule as written in templates: "0.2 show Light, 0.8 hide Light".</summary>
    public string Steps { get; set; } = "";

    public void SetData(IEnumerable<SubEffectData> data) => subData = [.. data.OrderBy(step => step.Time)];

    protected override void Enabled()
    {
        if (subData.Length == 0) SetData(Steps.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Read).OfType<SubEffectData>());
        m_timer = m_checkNum = 0;
        foreach (SubEffectData step in subData) step.Effect.IsActive = step.Type == ESubEffectType.Hide;
    }

    protected override void Update()
    {
        m_timer += Node.World.Delta;
        for (; m_checkNum < subData.Length && subData[m_checkNum].Time < m_timer; m_checkNum++)
            subData[m_checkNum].Effect.IsActive = subData[m_checkNum].Type == ESubEffectType.Show;
    }

    SubEffectData? Read(string step)
    {
        if (step.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var time, "show" or "hide", var path] words
            && Util.FloatTryParse(time, out float seconds) && Node.Find(path) is { } effect)
            return new SubEffectData(words[1] == "show" ? ESubEffectType.Show : ESubEffectType.Hide, seconds, effect);
        LogUtil.LogError($"'{Node.Path}': '{step}' is not TIME show|hide PATH of a part below it");
        return null;
    }
}
