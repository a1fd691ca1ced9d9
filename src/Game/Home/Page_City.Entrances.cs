using System.Numerics;

namespace Hedgerow;

/// <summary>The buttons for all features: a banner at the top, a column on each side and a row at the bottom. Each is a <see cref="HomeEntrance"/>.</summary>
public sealed partial class Page_City
{
    /// <summary>How far the columns move down to make room for a banner, and how many seconds that takes.</summary>
    const float BannerHeight = 130, RoomTime = 0.3f;

    [Node("SafePanel/Tran_Hide/Tran_CollectionTop")] Node Tran_CollectionTop = null!;
    [Node("SafePanel/Tran_Hide/Tran_LeftBtnBar")] Node Tran_LeftBtnBar = null!;
    [Node("SafePanel/Tran_Hide/Tran_RightBtnBar")] Node Tran_RightBtnBar = null!;

    /// <summary>The buttons, in the order in which the page contains them.</summary>
    HomeEntrance[] entrances = [];

    /// <summary>Distance of the columns from the top when there is no banner. Unlike their position, it doesn't depend on the window's size.</summary>
    float barTop;

    void InitEntrances()
    {
        barTop = Tran_LeftBtnBar.Box!.Offset.Y;
        entrances = [.. Node.GetAll<HomeEntrance>()];
        foreach (HomeEntrance entrance in entrances) entrance.Begin(this);
        this.Subscribe(DispatcherName.GET_ACTIVITY_LIST, LoadEvents);
        this.Subscribe(DispatcherName.UPDATE_CITY_HOME_BTNPOS, LoadBtnBarPos);
        this.Subscribe<EActivityType>(DispatcherName.SERVER_ACTIVITY_CLEAR, cleared =>
        {
            foreach (HomeEntrance entrance in entrances) entrance.Clear(cleared);
        });
    }

    /// <summary>Called when the list of events has changed.</summary>
    void LoadEvents()
    {
        LoadEntrances();
        CheckLeftIconState();
    }

    void LoadEntrances()
    {
        foreach (HomeEntrance entrance in entrances) World.Guard(entrance.Load, entrance.GetType().Name);
        LoadBtnBarPos();
    }

    /// <summary>Shows or hides a button. While the player is looking, it grows or fades out, and the others in its column move to their new places.</summary>
    internal void Show(Node button, bool isShown)
    {
        if (button.IsActive == isShown) return;
        button.IsActive = isShown;
        if (!IsFocusWindow || areControlsHidden || GameManager.instance.Scene.IsLoadingScene) return;
        Node bar = button.Parent!;
        (Node Node, Vector2 Place)[] others = [.. bar.Children.Where(other => other.IsActive && other != button).Select(other => (other, other.Position))];
        Util.RefreshImmediately(bar);
        foreach ((Node other, Vector2 place) in others)
        {
            Vector2 target = other.Position;
            other.Position = place;
            // More buttons may appear or disappear during the move, which changes its target.
            other.MoveTo(target, RoomTime).Ease(Eases.OutBack).OnDone(() => Util.RefreshImmediately(bar));
        }
        // A tween may only start in the next step.
        (button.Scale, button.InactiveAlpha) = isShown ? (Vector2.Zero, 0) : (Vector2.One, 1);
        if (isShown) button.ScaleTo(1, RoomTime).Ease(Eases.OutBack);
        else Tween.Value(button, 1, 0, RoomTime, alpha => button.InactiveAlpha = alpha);
    }

    /// <summary>Moves the columns down to make room for a banner, or back up when there is none.</summary>
    void LoadBtnBarPos()
    {
        bool hasBanner = Tran_CollectionTop.Children.Any(banner => banner.IsActive);
        foreach (Node bar in (Node[])[Tran_LeftBtnBar, Tran_RightBtnBar])
        {
            Vector2 place = bar.Position + new Vector2(0, barTop - (hasBanner ? BannerHeight : 0) - bar.Box!.Offset.Y);
            if (IsFocusWindow) bar.MoveTo(place, RoomTime).Ease(Eases.OutBack);
            else bar.Position = place;
        }
    }

    /// <summary>Called when a banner has left: moves the columns up, where more buttons have room.</summary>
    internal void LoadBtnBarPosAni()
    {
        LoadBtnBarPos();
        CheckLeftIconState();
    }

    /// <summary>Claims an award that has to be claimed now, or one whose button takes up space in a column that is too full.</summary>
    internal void CheckLeftIconState()
    {
        HomeEntrance[] shown = [.. entrances.Where(entrance => entrance.Node.Parent == Tran_LeftBtnBar && entrance.Node.IsActive)];
        bool isFull = shown.Sum(entrance => entrance.Node.Box!.Height) > Tran_LeftBtnBar.Box!.Height;
        // Today's cards come first, because they expire at midnight.
        HomeEntrance[] waiting = [.. shown.Where(entrance => entrance.ClaimAction != ECityActionId.None)
            .OrderBy(entrance => entrance.ClaimAction == ECityActionId.ForceClaimSignInAward ? 0 : 1)];
        if ((waiting.FirstOrDefault(entrance => entrance.IsClaimOverdue) ?? (isFull ? waiting.FirstOrDefault() : null)) is not { } chosen) return;
        (string page, object?[]? args) = chosen.ClaimPage;
        OpenInTurn(chosen.ClaimAction, page, () => chosen.Node.IsActiveInTree && chosen.ClaimAction != ECityActionId.None,
            args: args, startDelay: 0, owner: chosen);
    }
}
