using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Between two levels, the buttons with something new behind them show themselves before the next level's page lies over them.
/// Each piece of news does so once, and can be pressed meanwhile. Whoever presses for the level waits for none.</summary>
public sealed partial class Page_City
{
    /// <summary>A single button hops twice, in a flash. Several take turns: many lights would blind, and nobody shall wait long.</summary>
    const int Hops = 2;

    /// <summary>From one button to the next, and how long each takes.</summary>
    const float HopGap = 0.12f, HopTime = 0.5f;

    const float HopSize = 1.5f;

    /// <summary>Time to press a button, from its first hop on. A press elsewhere ends it.</summary>
    const float ChoiceTime = 1.2f;

    readonly HashSet<HomeEntrance> news = [];

    /// <summary>Whoever was at rest here has seen what waits.</summary>
    void LoadNews()
    {
        HomeEntrance[] more = [.. entrances.Where(static entrance => entrance.TakeNews())];
        if (ExistAction(ECityActionId.OpenLevelDetailWindow)) ShowNews(more);
    }

    void ShowNews(IEnumerable<HomeEntrance> more)
    {
        news.UnionWith(more);
        if (news.Count > 0) AddCityAction(ECityActionId.TriggerNewbieGuide, ECityActionType.Normal, data => Run(ShowNews(data)), startDelay: 0);
    }

    IEnumerator ShowNews(CityActionData data)
    {
        yield return CountersBack;
        HomeEntrance[] shown = [.. news];
        news.Clear();
        // What a button shows now is no news the next time.
        foreach (HomeEntrance entrance in shown) entrance.TakeNews();
        // A hand that points at one of them next needs no time to choose.
        float time = ExistAction(ECityActionId.BattlePassActivitFirstJoinGuide) ? HopTime : ChoiceTime;
        quietUntil = Node.World.RealTime + time + (shown.Length - 1) * HopGap;
        bool isSingle = shown.Length == 1;
        for (int hop = 0; hop < (isSingle ? Hops : 1); hop++)
        {
            foreach (HomeEntrance entrance in shown.TakeWhile(_ => IsWatched()))
            {
                GameManager.instance.Audio.PlayAudio("sfx_booster_appear");
                if (isSingle) Flash("fx_common_feedback_light01", entrance.Picture, SortingOrder + 1);
                entrance.Picture.Scale = new Vector2(HopSize);
                entrance.Picture.ScaleTo(1, HopTime).Ease(Eases.OutBack);
                yield return Wait.Real(HopGap);
            }
            yield return Wait.Real(HopTime - HopGap, () => !IsWatched());
        }
        yield return Wait.Until(() => !IsQuiet);
        CompleteCityAction(data);

        bool IsWatched() => IsQuiet && IsFocusWindow && data.CityActionState == ECityActionState.Doing;
    }
}
