namespace Hedgerow;

/// <summary>Decides when the next action of the home page may start. All reasons to wait are in this file.</summary>
public sealed partial class Page_City
{
    /// <summary>Seconds that the player has to press the level button after it has changed. Invitations wait, so that they don't catch the press.</summary>
    const float PressTime = 1;

    /// <summary>Shortest time, in seconds, between the appearance of new items and the next level, which opens by itself when all have dropped.</summary>
    const float GlanceTime = 1;

    /// <summary>Points in real time: no page opens by itself before the first, no invitation before the second, and not the next level
    /// before the third.</summary>
    double quietUntil, invitesFrom, nextLevelFrom;

    /// <summary>Whether the player has pressed the level button and is waiting for the level. Everything shown before it should be quick.</summary>
    public bool IsLevelAwaited => ExistAction(ECityActionId.OpenPressedLevel);

    /// <summary>Whether the garden is changing to the next chapter's, or will change as soon as the open page has closed.</summary>
    bool IsGardenChanging => IsActionExcuting(ECityActionId.UpdateCityBg) || NextAction is { CityActionId: ECityActionId.UpdateCityBg };

    /// <summary>Whether pages have to wait because the player is looking at a new garden or at buttons with news. The next press ends this.</summary>
    bool IsQuiet => Node.World.RealTime < quietUntil;

    /// <summary>Whether the home page has the player's full attention: it has the focus, and nothing is flying, loading or asking a question.</summary>
    bool CanUpdateCityAction() => _cityActions.Count > 0 && IsInFront && !IsPlayingFlyAnimation && !GameManager.instance.Scene.IsLoadingScene
        && Permanent_CircleLoading.instance is not { Node.IsActiveInTree: true };

    /// <summary>Whether a page is about to open by itself.</summary>
    internal bool IsPageDue => GameManager.instance.Window.IsPageDue || NextAction is { OpenWindowName.Length: > 0 };

    /// <summary>Whether hidden counters and buttons stay hidden: the garden is changing, or the next page would hide them again.
    /// That page waits while items drop into a button, which has to be visible for them, unless the player has asked for it.</summary>
    bool KeepsControlsHidden => IsGardenChanging || (IsPageDue && (flyingGains == 0 || IsLevelAwaited));

    /// <summary>Whether the home page still has something to show by itself, with or without opening a page.</summary>
    bool IsMoreDue => GameManager.instance.Window.IsPageDue || IsLevelChanging || IsActionExcuting(ECityActionId.TriggerNewbieGuide) || NextAction is not null;

    /// <summary>The next action, or null. Also null while an action without a page is running, because the next one isn't due for a while.</summary>
    CityActionData? NextAction
    {
        get
        {
            if (_cityActions.Count == 0 || _currentCityAction is { CityActionState: ECityActionState.Doing, OpenWindowName: "" }) return null;
            if (_currentCityAction is { CityActionState: ECityActionState.Waiting }) return _currentCityAction;
            CityActionData? next = null;
            foreach (CityActionData data in _cityActions)
            {
                if (data == _currentCityAction || (HasOpenedPage && RowOf(data).IsInvitation != 0)) continue;
                if (next is null || CompareOrder(data, next) < 0) next = data;
            }
            return next;
        }
    }

    /// <summary>Whether an action comes too early: it would cover items that are still dropping, or the level button before its number has changed.
    /// Once the player has pressed the level button, the next level waits for neither.</summary>
    bool ComesTooEarly(CityActionData data) => (IsQuiet && data.CityActionId != ECityActionId.TriggerNewbieGuide) || Covers(data);

    bool Covers(CityActionData data) => data.CityActionType != ECityActionType.AddScore && !IsLevelAwaited
        && (IsLevelChanging
            || (RowOf(data).IsInvitation != 0 && Node.World.RealTime < invitesFrom)
            || (data.CityActionId == ECityActionId.OpenLevelDetailWindow && Node.World.RealTime < nextLevelFrom)
            || (flyingGains > 0 && data.CityActionId != ECityActionId.TriggerNewbieGuide));
}
