using System.Collections;

namespace Hedgerow;

/// <summary>Items collected for events drop into their buttons, all at the same time, while the level button changes.</summary>
public sealed partial class Page_City
{
    int flyingGains;

    /// <summary>Whether any items still have to drop into an event's button.</summary>
    public bool IsHaveAniAdd => flyingGains > 0 || _cityActions.Exists(data => data.CityActionType == ECityActionType.AddScore);

    /// <summary>Whether one of them is followed by an award.</summary>
    public bool IsHaveClaimAward => _cityActions.Exists(data => data is { CityActionType: ECityActionType.AddScore, IsBlockInteractOnStart: true });

    internal void AddGain(HomeEntrance entrance, CollectedEventItems gain)
    {
        if (gain.Count <= 0) return;
        bool isDoubled = gain.CanDouble && UserDataManager.instance.IsDuringInfiniteDoubleBuff(), isHeld = gain.Then is not null && gain.OpensPage;
        AddCityAction(gain.Action, ECityActionType.AddScore, data => Run(Show(data)), startDelay: 0, isBlockInteractOnStart: isHeld, owner: entrance);

        IEnumerator Show(CityActionData data)
        {
            // The event may have ended since the items were queued.
            if (!entrance.Node.IsActive || !gain.Take(isDoubled) || Sol_Gain.Initialization(gain.Into?.Part ?? entrance.Node) is not { } widget)
            {
                CompleteCityAction(data);
                yield break;
            }
            // The player can continue while the items drop, unless they are followed by a page.
            if (isHeld) HasOpenedPage = true;
            else CompleteCityAction(data);
            flyingGains++;
            nextLevelFrom = Node.World.RealTime + GlanceTime;
            bool hasDropped = false, hasEnded = false;
            try
            {
                using (isHeld ? GameManager.instance.Window.Block(this) : null)
                    yield return widget.Drop(gain, isDoubled, SortingOrder + 46, () => IsLevelAwaited);
                hasDropped = true;
            }
            finally
            {
                if (!hasDropped) End();
            }
            if (gain.Then is { } then) then(End);
            else End();

            // Until then, no other page opens by itself: it would cover an award.
            void End()
            {
                if (hasEnded) return;
                hasEnded = true;
                flyingGains--;
                CompleteCityAction(data);
            }
        }
    }
}
