using System.Diagnostics.CodeAnalysis;

namespace Hedgerow;

/// <summary>Countdowns by name.</summary>
public sealed class Countdowns : List<TimerData>
{
    /// <summary>The running countdown of a name, whoever counts it: a life, an item that lasts for a time, an event, an offer.</summary>
    public static TimerData? Running(string flag) => CustomTimer.instance.GetTimer(flag) ?? EnergyDataManager.instance.GetTimer(flag);

    public TimerData? Find(string flag) => Find(data => data.Flag == flag);

    /// <summary>Ends the countdown of a name, without a word to those who follow it.</summary>
    public bool Take(string flag, [NotNullWhen(true)] out TimerData? data)
    {
        data = Find(flag);
        return data is not null && Remove(data);
    }
}
