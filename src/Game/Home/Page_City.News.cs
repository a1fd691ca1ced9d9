using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Between two levels, buttons with news hop before the page of the next level covers them.
/// Each piece of news is shown once, and its button can be pressed meanwhile. Pressing the level button skips this.</summary>
public sealed partial class Page_City
{
    /// <summary>A single button hops this often and flashes. Several buttons hop once each without flashes, which is faster and less glaring.</summary>
    const int Hops = 2;

    /// <summary>Seconds from one button to the next, and the duration of each hop.</summary>
    const float HopGap = 0.12f, HopTime = 0.5f;

    const float HopSize = 1.5f;

    /// <summary>Seconds that the player has to press a button, starting with its first hop. Any other press ends them.</summary>
    const float ChoiceTime = 1.2f;

    readonly HashSet<HomeEntrance> news = [];

    /// <summary>Marks all news as seen. Shows it only if the next level is about to open, since the player has enough time to see it otherwise.</summary>
    void LoadNews()
    {
        HomeEntrance[] more = [.. entrances.Where(static entrance => entrance.CheckForNews())];
        if (ExistAction(ECityActionId.OpenLevelDetailWindow)) ShowNews(more);
    }

    void ShowNews(IEnumerable<HomeEntrance> more)
    {
        news.UnionWith(more);
        if (news.Count > 0) AddCityAction(ECityActionId.TriggerNewbieGuide, ECityActionType.Normal, data => Run(ShowNews(data)), startDelay: 0);
    }

    IEnumerator ShowNews(CityActionData data)
    {
        yield return CountersVisible;
        // Some may have gone: the page that gives out the last award of an event opens first.
        HomeEntrance[] shown = [.. news.Where(static entrance => entrance.Node.IsActiveInTree)];
        news.Clear();
        if (shown.Length == 0)
        {
            CompleteCityAction(data);
            yield break;
        }
        // Everything that the buttons show now counts as seen.
        foreach (HomeEntrance entrance in shown) entrance.CheckForNews();
        // If the guide points at one of the buttons next, the player needs no time to choose.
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
