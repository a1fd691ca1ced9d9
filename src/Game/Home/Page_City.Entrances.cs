using System.Numerics;

namespace Hedgerow;

/// <summary>The ways to all features: a banner across the top, a column at each side, a row at the foot. Each is a <see cref="HomeEntrance"/>.</summary>
public sealed partial class Page_City
{
    /// <summary>How much lower the columns begin below a banner, and how long they take to make room for it.</summary>
    const float BannerHeight = 130, RoomTime = 0.3f;

    [Node("SafePanel/Tran_Hide/Tran_CollectionTop")] Node Tran_CollectionTop = null!;
    [Node("SafePanel/Tran_Hide/Tran_LeftBtnBar")] Node Tran_LeftBtnBar = null!;
    [Node("SafePanel/Tran_Hide/Tran_RightBtnBar")] Node Tran_RightBtnBar = null!;

    /// <summary>In the order in which they stand on the page.</summary>
    HomeEntrance[] entrances = [];

    /// <summary>Where the columns begin without a banner.</summary>
    float barTop;

    void InitEntrances()
    {
        barTop = Tran_LeftBtnBar.Position.Y;
        entrances = [.. Node.GetAll<HomeEntrance>()];
        foreach (HomeEntrance entrance in entrances) entrance.Begin(this);
        this.Hear(DispatcherName.GET_ACTIVITY_LIST, LoadEvents);
        this.Hear(DispatcherName.UPDATE_CITY_HOME_BTNPOS, LoadBtnBarPos);
        this.Hear<EActivityType>(DispatcherName.SERVER_ACTIVITY_CLEAR, cleared =>
        {
            foreach (HomeEntrance entrance in entrances) entrance.Clear(cleared);
        });
    }

    /// <summary>What runs may have changed.</summary>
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

    /// <summary>The columns make room for a banner, and come back up when it has left.</summary>
    void LoadBtnBarPos()
    {
        bool hasBanner = Tran_CollectionTop.Children.Any(banner => banner.IsActive);
        foreach (Node bar in (Node[])[Tran_LeftBtnBar, Tran_RightBtnBar])
        {
            var place = new Vector2(bar.Position.X, barTop - (hasBanner ? BannerHeight : 0));
            if (IsFocusWindow) bar.MoveTo(place, RoomTime).Ease(Eases.OutBack);
            else bar.Position = place;
        }
    }

    /// <summary>An award that has waited too long is fetched now. So is one whose button keeps others out of a full column.</summary>
    internal void CheckLeftIconState()
    {
        HomeEntrance[] shown = [.. entrances.Where(entrance => entrance.Node.Parent == Tran_LeftBtnBar && entrance.Node.IsActive)];
        bool isFull = shown.Sum(entrance => entrance.Node.Box!.Height) > Tran_LeftBtnBar.Box!.Height;
        HomeEntrance[] waiting = [.. shown.Where(entrance => entrance.ClaimAction != ECityActionId.None)];
        if ((waiting.FirstOrDefault(entrance => entrance.IsClaimOverdue) ?? (isFull ? waiting.LastOrDefault() : null)) is not { } chosen) return;
        (string page, object?[]? args) = chosen.ClaimPage;
        OpenInTurn(chosen.ClaimAction, page, () => chosen.Node.IsActiveInTree && chosen.ClaimAction != ECityActionId.None, args: args, startDelay: 0);
    }
}
