using System.Collections;

namespace Hedgerow;

/// <summary>What levels have brought for events drops into their buttons, for all events at once, while the level button changes.</summary>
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
        bool isDoubled = gain.CanDouble && UserDataManager.instance.IsDuringInfiniteDoubleBuff(), isHeld = gain.Then is not null && gain.OpensPage;
        AddCityAction(gain.Action, ECityActionType.AddScore, data => Run(Show(data)), startDelay: 0, isBlockInteractOnStart: isHeld);

        IEnumerator Show(CityActionData data)
        {
            if (!gain.Take(isDoubled) || Sol_Gain.Initialization(gain.Into?.Part ?? entrance.Node) is not { } widget)
            {
                CompleteCityAction(data);
                yield break;
            }
            // The player may go on while they drop, unless a page opens with them.
            if (isHeld) HasOpenedPage = true;
            else CompleteCityAction(data);
            flyingGains++;
            try
            {
                using (isHeld ? GameManager.instance.Window.Block(this) : null)
                    yield return widget.Drop(gain, isDoubled, SortingOrder + 46, () => IsLevelAwaited);
            }
            finally
            {
                flyingGains--;
            }
            gain.Then?.Invoke(() => CompleteCityAction(data));
        }
    }
}
