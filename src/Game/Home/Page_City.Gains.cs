using System.Collections;

namespace Hedgerow;

/// <summary>What levels have brought for events drops into their buttons, one event after the other.</summary>
public sealed partial class Page_City
{
    int flyingGains;

    /// <summary>Whether anything for an event is still to drop into its button.</summary>
    public bool IsHaveAniAdd => flyingGains > 0 || _cityActions.Exists(data => data.CityActionType == ECityActionType.AddScore);

    /// <summary>Whether an award follows one of them.</summary>
    public bool IsHaveClaimAward => _cityActions.Exists(data => data is { CityActionType: ECityActionType.AddScore, IsBlockInteractOnStart: true });

    internal void AddGain(HomeEntrance entrance, EntranceGain gain)
    {
        if (gain.Count <= 0) return;
        bool isDoubled = gain.CanDouble && UserDataManager.instance.IsDuringInfiniteDoubleBuff();
        AddCityAction(gain.Action, ECityActionType.AddScore, data => Run(Show(data)), startDelay: 0,
            actionTime: gain.Then is null ? GetKeyFlyTime(isDoubled ? gain.Count * 2 : gain.Count) : 0, isBlockInteractOnStart: gain.Then is not null, isMustExecutionComplete: true);

        IEnumerator Show(CityActionData data)
        {
            if (!gain.Take(isDoubled) || Sol_Gain.Initialization("Sol_Gain", gain.Into?.Part ?? entrance.Node) is not { } widget)
            {
                CompleteCityAction(data);
                yield break;
            }
            // The player may go on while they drop, unless something belongs to them. What else the home page shows waits.
            if (gain.Then is null) CompleteCityAction(data);
            flyingGains++;
            try
            {
                using (gain.Then is null ? null : GameManager.instance.Window.Block(this)) yield return widget.Drop(gain, isDoubled, SortingOrder + 46);
            }
            finally
            {
                flyingGains--;
            }
            gain.Then?.Invoke(() => CompleteCityAction(data));
        }
    }

    /// <summary>Seconds that other things wait for so many keys.</summary>
    static float GetKeyFlyTime(int keyCount) => keyCount switch { 2 => 1.8f, 3 => 1.5f, 6 => 2, _ => 1 };
}
