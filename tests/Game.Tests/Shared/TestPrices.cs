namespace Hedgerow.Tests;

/// <summary>Fixed prices and amounts for tests, so that changes to the balance in content/tables don't affect them.</summary>
static class TestPrices
{
    static readonly (string Id, int Value)[] Settings =
        [("InitGoldCount", 1000), ("EnergyStoreEnergyPrice", 900), ("EnergyStoreEnergyCount", 5), ("PushAwardGold", 200)];

    /// <summary>The small, the middle and the large pack of each helper.</summary>
    static readonly (int Price, int Count)[] Packs = [(600, 2), (1400, 5), (2600, 10)];

    public static void Use()
    {
        foreach ((string id, int value) in Settings) ConfigUtil.ConfigGlobalData[id].Value = $"{value}";
        foreach (ConfigPropStore row in ConfigUtil.ConfigPropStoreData.Values) (row.Price, row.BuyCount) = Packs[(row.Id - 1) % Packs.Length];
        foreach (ConfigReborn row in ConfigUtil.ConfigRebornData.Values) row.SpendGold = 300 * row.Id;
        foreach (ConfigStarAward row in ConfigUtil.ConfigStarAwardData.Values) row.Award = $"Gold={100 * row.Id}+Prop_5=1";
        foreach (ConfigLevelBoxAward row in ConfigUtil.ConfigLevelBoxAwardData.Values) row.Award = "Gold=100+Prop_5=1";
    }
}
