namespace Hedgerow.Tests;

/// <summary>What tests count with, whatever things cost and bring by now: whoever balances the game in content/tables need not look after them.</summary>
static class TestPrices
{
    public static void Use()
    {
        foreach ((string id, int value) in new[] { ("InitGoldCount", 1000), ("EnergyStoreEnergyPrice", 900), ("EnergyStoreEnergyCount", 5), ("PushAwardGold", 200) })
            ConfigUtil.ConfigGlobalData[id].Value = $"{value}";
        foreach (ConfigReborn again in ConfigUtil.ConfigRebornData.Values) again.SpendGold = 300 * again.Id;
        foreach (ConfigStarAward box in ConfigUtil.ConfigStarAwardData.Values) box.Award = $"Gold={100 * box.Id}+Prop_5=1";
        foreach (ConfigLevelBoxAward box in ConfigUtil.ConfigLevelBoxAwardData.Values) box.Award = "Gold=100+Prop_5=1";
    }
}
