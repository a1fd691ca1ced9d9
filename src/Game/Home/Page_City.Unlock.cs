using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>The home page announces what has opened with the last level.</summary>
public sealed partial class Page_City
{
    const int Hops = 2;
    const float HopTime = 0.5f, HopSize = 1.5f;

    /// <summary>Lets the news wait for its turn. What is not in the game yet, or opens quietly, is no news.</summary>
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
            else if (Array.Find(entrances, entrance => entrance.LeadsTo(id) && entrance.Node.IsActiveInTree) is { } entrance)
                AddCityAction(ECityActionId.TriggerNewbieGuide, ECityActionType.Normal, data => Run(ShowWayTo(entrance, data)), startDelay: 0);
        }, args: [id, entrances.Any(entrance => entrance.WaitsFor(id))]);
    }

    /// <summary>The button of what is new shows itself before the next level lies over it. Whoever goes on does not wait for that.</summary>
    IEnumerator ShowWayTo(HomeEntrance entrance, CityActionData data)
    {
        yield return CountersBack;
        for (int hop = 0; hop < Hops; hop++)
        {
            Flash("fx_common_feedback_light01", entrance.Picture, SortingOrder + 1);
            GameManager.instance.Audio.PlayAudio("sfx_booster_appear");
            entrance.Picture.Scale = new Vector2(HopSize);
            entrance.Picture.ScaleTo(1, HopTime).Ease(Eases.OutBack);
            yield return Wait.Real(HopTime);
        }
        CompleteCityAction(data);
    }
}
