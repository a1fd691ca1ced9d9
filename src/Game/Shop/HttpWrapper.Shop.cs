namespace Hedgerow;

/// <summary>What is sold and what the player has bought.
/// The list of the last run, or the one that comes with the game, counts until the server has sent its own.</summary>
public sealed partial class HttpWrapper
{
    ActivityShopSortingConfig? ownSorting;

    public List<ShopInfo> ShopInfos
    {
        get => field ??= RowsOf(JsonHelper.DeserializeObject<Proto_ShopResp>(MemoryHelper.GetShopInfo() is { Length: > 0 } kept ? kept : ShopFile("ShopInfo")));
        private set;
    }

    /// <summary>In which order the shop shows its rows: as the server's calendar says, or as the game itself has it.</summary>
    public ActivityShopSortingConfig GetActivityShopSortingConfig() => TimedEvents.instance.Running<Activity_ShopSorting>()?.config
        ?? (ownSorting ??= JsonHelper.DeserializeObject<ActivityShopSortingConfig>(ShopFile("ShopLocalConfig")) ?? new());

    /// <summary>Whether the player has bought something, by its identifier.</summary>
    public bool HasPurchased(string identifier) => told.Purchased.Contains(identifier);

    /// <summary>Takes over what the server knows of the player's purchases, and asks what is sold now.</summary>
    void LearnPurchases(Proto_LoginResp reply)
    {
        told.Purchased.UnionWith(reply.paid_list);
        UserDataManager.instance.SetTotalPaid(reply.total_paid);
        // It waits for the list of events: a season pass needs its season.
        RequestCatalogue(then: SettlePurchases);
    }

    void RequestCatalogue(Action? then = null) => HttpRequest(new Proto_ShopReq(), catalogue =>
    {
        then?.Invoke();
        if (catalogue.status != 0 || RowsOf(catalogue) is not { Count: > 0 } rows) return;
        MemoryHelper.SetShopInfo(JsonHelper.SerializeObject(catalogue));
        ShopInfos = rows;
        MessageDispatcher.SendMessage(DispatcherName.PRODUCTION_LIST_READY);
    }, enqueue: true);

    /// <summary>What can be bought of a list: a row without an identifier can't.</summary>
    static List<ShopInfo> RowsOf(Proto_ShopResp? catalogue) => catalogue?.info.FindAll(static row => row is { identifier.Length: > 0 }) ?? [];

    static string? ShopFile(string name) => ResourceManager.instance.LoadAsset<DataAsset>(name)?.Text;

    sealed partial class Told
    {
        public readonly HashSet<string> Purchased = [];
    }
}
