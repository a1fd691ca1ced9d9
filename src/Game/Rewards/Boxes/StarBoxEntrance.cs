namespace Hedgerow;

/// <summary>The star box on the home page. Stars won in a level fly into it when the player returns to the home page.</summary>
public sealed class StarBoxEntrance : BoxEntrance<Page_StarBox>
{
    /// <summary>The number of stars that haven't reached the box yet.</summary>
    int flying;

    protected override bool IsReady => Stars >= Next.StarCount;

    protected override string Progress => $"{Stars}/{Next.StarCount}";

    protected override AwardBoxOpenDataBase Opening => new StarBoxAwardOpenData();

    static StarBoxData Box => UserDataManager.instance.UserData.StarBox;

    static ConfigStarAward Next => ConfigUtil.ConfigStarAwardData[Box.Id];

    int Stars => Box.OwnStar - flying;

    protected override void OnLoad()
    {
        base.OnLoad();
        if (flying > 0 || MemoryHelper.GetFlyStarTag() <= 0) return;
        flying = Math.Min(Math.Min(MemoryHelper.GetFlyStarTag(), Sol_StarFlight.Most), Box.OwnStar);
        MemoryHelper.SetFlyStarTag(0);
        Load();
        Home.AddCityAction(ECityActionId.TriggerStarFly, ECityActionType.Normal, data =>
        {
            // Complete the action immediately, so that the player doesn't have to wait for the stars.
            Sol_StarFlight.Initialization(Home.Node)?.Fly(flying, Node, Home.SortingOrder, Land);
            Home.CompleteCityAction(data);
        }, startDelay: 0);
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
