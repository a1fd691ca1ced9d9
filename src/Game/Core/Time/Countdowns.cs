using System.Diagnostics.CodeAnalysis;

namespace Hedgerow;

/// <summary>A list of countdowns that can be searched by name.</summary>
public sealed class Countdowns : List<TimerData>
{
    /// <summary>Finds a running countdown by name, whichever manager runs it: a life, an item with a time limit, an event, an offer.</summary>
    public static TimerData? Running(string flag) => CustomTimer.instance.GetTimer(flag) ?? EnergyDataManager.instance.GetTimer(flag);

    public TimerData? Find(string flag) => Find(data => data.Flag == flag);

    /// <summary>Removes the countdown with a name without notifying its subscribers.</summary>
    public bool Take(string flag, [NotNullWhen(true)] out TimerData? data)
    {
        data = Find(flag);
        return data is not null && Remove(data);
    }
}
