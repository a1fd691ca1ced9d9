namespace Hedgerow;

/// <summary>Announces features that the last level has unlocked.</summary>
public sealed partial class Page_City
{
    /// <summary>Queues the announcement. Skips features that don't exist yet or that are unlocked without a page.</summary>
    void LoadSystemUnlockInfo()
    {
        string id = MemoryHelper.GetSystemUnlockTag();
        if (!ConfigUtil.ConfigSystemUnlockData.TryGetValue(id, out ConfigSystemUnlock? feature)) return;
        if (feature.IsShowPage != 1 || Elements.FindType(id) is null)
        {
            MemoryHelper.DeleteSystemUnlockTag();
            return;
        }
        OpenInTurn(ECityActionId.OpenSystemUnlockWindow, nameof(Page_SystemUnlock), onClosed: () =>
        {
            MemoryHelper.DeleteSystemUnlockTag();
            LoadEntrances();
            if (feature.OpenWindow.Length > 0) GameManager.instance.Window.ShowWindow(feature.OpenWindow);
            else ShowNews(entrances.Where(entrance => entrance.LeadsTo(id) && entrance.Node.IsActiveInTree));
        }, args: [id, entrances.Any(entrance => entrance.WaitsFor(id))]);
    }
}
