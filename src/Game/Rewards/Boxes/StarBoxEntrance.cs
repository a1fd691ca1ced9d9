namespace Hedgerow;

/// <summary>The star box on the home page. Stars won in a level fly into it when the player returns to the home page.</summary>
public sealed class StarBoxEntrance : BoxEntrance<Page_StarBox>
{
    /// <summary>The number of stars that haven't reached the box yet.</summary>
    int flying;

    Sol_StarFlight? flight;

    [Node("Sld_StartAwardProgress")] ProgressBar Sld_StartAwardProgress = null!;

    protected override bool IsReady => Stars >= Next.StarCount;

    protected override string Progress => ProgressOf(Stars);

    protected override AwardBoxOpenDataBase Opening => new StarBoxAwardOpenData();

    internal static StarBoxData Box => UserDataManager.instance.UserData.StarBox;

    static ConfigStarAward Next => ConfigUtil.ConfigStarAwardData[Box.Id];

    int Stars => Box.OwnStar - flying;

    /// <summary>Formats a number of stars and the number that opens the next box.</summary>
    internal static string ProgressOf(int stars) => $"{stars}/{Next.StarCount}";

    protected override void OnLoad()
    {
        base.OnLoad();
        Sld_StartAwardProgress.Value = Math.Min((float)Stars / Next.StarCount, 1);
        if (flying > 0 || MemoryHelper.GetFlyStarTag() <= 0) return;
        flying = Math.Min(Math.Min(MemoryHelper.GetFlyStarTag(), Sol_StarFlight.Most), Box.OwnStar);
        MemoryHelper.SetFlyStarTag(0);
        Load();
        Home.AddCityAction(ECityActionId.TriggerStarFly, ECityActionType.Normal, data =>
        {
            // Complete the action immediately, so that the player doesn't have to wait for the stars.
            flight = Sol_StarFlight.Initialization(Home.Node);
            flight?.Fly(flying, Node, Home.SortingOrder, Land);
            Home.CompleteCityAction(data);
        }, startDelay: 0);
    }

    /// <summary>Removes the trails and flashes of flying stars when another page covers the home page.</summary>
    protected override void Update()
    {
        base.Update();
        if (flying > 0 && !Home.IsFocusWindow && flight.Exists()) flight.DoStarFlyEffectsClearCheck();
    }

    protected override List<Award> TakeAwards(out ERecordSundryType source)
    {
        ConfigStarAward taken = Next;
        source = ERecordSundryType.来源_星星宝箱;
        UserDataManager.instance.SetOwnStarCount(Box.OwnStar - taken.StarCount);
        UserDataManager.instance.SetStarBoxAwardId(taken.Id + 1);
        return CommonHelper.ConvertAwards(taken.Award);
    }

    void Land()
    {
        flying--;
        Load();
    }
}
