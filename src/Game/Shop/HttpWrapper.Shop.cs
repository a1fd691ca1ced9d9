namespace Hedgerow;

/// <summary>The shop's catalogue and the player's purchases.
/// Until the server has sent its catalogue, the last one received is used, or the one included in the game.</summary>
public sealed partial class HttpWrapper
{
    ActivityShopSortingConfig? ownSorting;

    public List<ShopInfo> ShopInfos
    {
        get => field ??= RowsOf(JsonHelper.DeserializeObject<Proto_ShopResp>(
            MemoryHelper.GetShopInfo() is { Length: > 0 } kept ? kept : ShopFile(ShopSettings.GetLocalShopInfoFileName())));
        private set;
    }

    /// <summary>The order of the shop's rows, from the server's calendar or, if it has none, from the game's own file.</summary>
    public ActivityShopSortingConfig GetActivityShopSortingConfig() => TimedEvents.instance.Running<Activity_ShopSorting>()?.config
        ?? (ownSorting ??= JsonHelper.DeserializeObject<Proto_ShopClientInfoResp>(ShopFile(ShopSettings.SHOP_LOCAL_CONFIG_FILE))?.config ?? new());

    /// <summary>Whether the catalogue contains anything. The shop shows that it is loading until then.</summary>
    public bool IsShopItemEnable() => ShopInfos.Count > 0;

    /// <summary>Whether the player has bought the row with an identifier.</summary>
    public bool HasPurchased(string identifier) => serverState.Purchased.Contains(identifier);

    /// <summary>Stores the purchases that the server reports at sign-in, and requests the current catalogue.</summary>
    void StorePurchases(Proto_LoginResp reply)
    {
        serverState.Purchased.UnionWith(reply.paid_list);
        UserDataManager.instance.SetTotalPaid(reply.total_paid);
        // This request is queued behind the one for the list of events, since a season pass needs its season.
        RequestCatalogue(then: CompletePurchases);
    }

    void RequestCatalogue(Action? then = null) => HttpRequest(new Proto_ShopReq(), catalogue =>
    {
        then?.Invoke();
        if (catalogue.status != 0 || RowsOf(catalogue) is not { Count: > 0 } rows) return;
        MemoryHelper.SetShopInfo(JsonHelper.SerializeObject(catalogue));
        ShopInfos = rows;
        MessageDispatcher.SendMessage(DispatcherName.PRODUCTION_LIST_READY);
    }, enqueue: true);

    /// <summary>Returns the rows of a catalogue that can be bought. Rows without an identifier can't.</summary>
    static List<ShopInfo> RowsOf(Proto_ShopResp? catalogue) => catalogue?.info.FindAll(static row => row is { identifier.Length: > 0 }
        && (row.awards.Length == 0 || AwardText.MistakeIn(row.awards, ConfigUtil.ConfigItemData.ContainsKey) is null)) ?? [];

    static string? ShopFile(string name) => ResourceManager.instance.LoadAsset<DataAsset>(Path.GetFileNameWithoutExtension(name))?.Text;

    sealed partial class ServerState
    {
        public readonly HashSet<string> Purchased = [];
    }
}
