namespace Hedgerow;

/// <summary>When the next thing that the home page wants to show may come. All reasons to wait stand here.</summary>
public sealed partial class Page_City
{
    /// <summary>Who sees the next level and wants it has pressed within this time. No invitation takes that press away.</summary>
    const float PressTime = 1;

    /// <summary>In real time of the world: until then nothing opens by itself, and from then on invitations may.</summary>
    double quietUntil, invitesFrom;

    /// <summary>Whether the player has pressed for the next level, and sees in a hurry what comes before it.</summary>
    public bool IsLevelAwaited => ExistAction(ECityActionId.OpenPressedLevel);

    /// <summary>The next chapter's garden comes now, or as soon as the page in sight has closed, and nothing stands before it.</summary>
    bool IsGardenChanging => IsActionExcuting(ECityActionId.UpdateCityBg) || NextAction is { CityActionId: ECityActionId.UpdateCityBg };

    /// <summary>Whether no page opens by itself: the player looks at a new garden, or at what is new. The next press ends that.</summary>
    bool IsQuiet => Node.World.RealTime < quietUntil;

    /// <summary>Whether the player looks at this page and at nothing else.</summary>
    bool CanUpdateCityAction() => _cityActions.Count > 0 && IsFocusWindow && !IsPlayingFlyAnimation && !GameManager.instance.Scene.IsLoadingScene
        && Permanent_CircleLoading.instance is not { Node.IsActiveInTree: true } && !IsReadingMessage;

    static bool IsReadingMessage => Permanent_Tips.instance is { Node.IsActiveInTree: true };

    /// <summary>Whether a page is about to open by itself.</summary>
    bool IsPageDue => GameManager.instance.Window.IsPageDue || NextAction is { OpenWindowName.Length: > 0 };

    /// <summary>Whether this page is on its way from one thing that it shows to the next, with a page in between or without.</summary>
    bool IsMoreDue => GameManager.instance.Window.IsPageDue || IsLevelChanging || IsActionExcuting(ECityActionId.TriggerNewbieGuide) || NextAction is not null;

    /// <summary>What has its turn next. While something shows here that is no page, nothing else is near.</summary>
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

    /// <summary>Whether an action would cover what still drops into its button, or the number on the level button before it has changed.
    /// The next level comes in while things drop, and whoever has pressed for it waits for neither.</summary>
    bool ComesTooEarly(CityActionData data) => (IsQuiet && data.CityActionId != ECityActionId.TriggerNewbieGuide) || Covers(data);

    bool Covers(CityActionData data) => data.CityActionType != ECityActionType.AddScore && !IsLevelAwaited
        && (IsLevelChanging
            || (RowOf(data).IsInvitation != 0 && Node.World.RealTime < invitesFrom)
            || (flyingGains > 0 && data.CityActionId is not (ECityActionId.TriggerNewbieGuide or ECityActionId.OpenLevelDetailWindow)));
}
