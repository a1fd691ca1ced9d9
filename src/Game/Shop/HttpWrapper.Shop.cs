namespace Hedgerow;

/// <summary>What is sold and what the player has bought. The list of the last run, or the one that comes with the game, counts until the server has sent its own.</summary>
public sealed partial class HttpWrapper
{
    readonly HashSet<string> purchased = [];
    ActivityShopSortingConfig? ownSorting;

    public List<ShopInfo> ShopInfos
    {
        get => field ??= JsonHelper.DeserializeObject<Proto_ShopResp>(MemoryHelper.GetShopInfo() is { Length: > 0 } kept ? kept : ShopFile("ShopInfo"))?.info ?? [];
        private set;
    }

    /// <summary>In which order the shop shows its rows: as the server's calendar says, or as the game itself has it.</summary>
    public ActivityShopSortingConfig GetActivityShopSortingConfig() => TimedEvents.instance.Running<Activity_ShopSorting>()?.config
        ?? (ownSorting ??= JsonHelper.DeserializeObject<ActivityShopSortingConfig>(ShopFile("ShopLocalConfig")) ?? new());

    /// <summary>Whether the player has bought something, by its identifier.</summary>
    public bool HasPurchased(string identifier) => purchased.Contains(identifier);

    /// <summary>Takes over what the server knows of the player's purchases, and asks what is sold now.</summary>
    void LearnPurchases(Proto_LoginResp reply)
    {
        purchased.UnionWith(reply.paid_list);
        UserDataManager.instance.SetTotalPaid(reply.total_paid);
        HttpRequest(new Proto_ShopReq(), catalogue =>
        {
            if (catalogue.status != 0) return;
            MemoryHelper.SetShopInfo(JsonHelper.SerializeObject(catalogue));
            ShopInfos = catalogue.info;
            MessageDispatcher.SendMessage(DispatcherName.PRODUCTION_LIST_READY);
        }, enqueue: true);
        SettlePurchases();
    }

    static string? ShopFile(string name) => ResourceManager.instance.LoadAsset<DataAsset>(name)?.Text;
}
