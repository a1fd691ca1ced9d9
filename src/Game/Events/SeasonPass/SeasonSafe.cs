using System.Numerics;

namespace Hedgerow;

/// <summary>The safe at the end of the season's road. Keys beyond the last level fill it with coins, which are paid out when the season ends.</summary>
public sealed class SeasonSafe : Component
{
    /// <summary>Vertical position of the text below the bar, and without the bar.</summary>
    const float TextBelowBar = -207, TextAlone = -172;

    /// <summary>Seconds in which the bar appears when the player has reached the end of the road.</summary>
    const float AppearTime = 0.3f;

    int gold;

    [Node("Safe")] Figure Safe = null!;
    [Node("Lock")] Figure Lock = null!;
    [Node("Sld_FinalProgress")] ProgressBar Sld_FinalProgress = null!;
    [Node("Txt_FinalProgress")] Label Txt_FinalProgress = null!;
    [Node("Txt_FinalTxt")] Label Txt_FinalTxt = null!;

    /// <summary>World position at which coins enter the safe.</summary>
    public Vector2 Door => Safe.Node.WorldPosition;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    static ActivityBattlePassAwardConfigData Plan => Season.Road.Safe;

    public void Show(int keys)
    {
        bool isOpen = Season.IsBattlePassActivate && !Season.IsNeedShowBattlePassUnlockAni;
        Lock.Node.IsActive = !isOpen;
        Safe.Play("breath");
        if (isOpen) Txt_FinalTxt.SetStr("seasonpass_031", Plan.cost_key, Plan.get_gold);
        else Txt_FinalTxt.SetStr("seasonpass_010");
        gold = Season.Road.GoldAt(keys);
        ShowGold(gold);
        Sld_FinalProgress.Value = (float)gold / Plan.max_gold;
        bool isReached = keys >= Season.Road.Length;
        Sld_FinalProgress.Node.IsActive = Txt_FinalProgress.Node.IsActive = isReached;
        Txt_FinalTxt.Node.Position = new(0, isReached ? TextBelowBar : TextAlone);
    }

    /// <summary>Lets the bar appear when the player has passed the last level of the road.</summary>
    public void Reach(int keys)
    {
        Show(keys);
        foreach (Node part in (Node[])[Sld_FinalProgress.Node, Txt_FinalProgress.Node])
        {
            part.Alpha = 0;
            part.FadeTo(1, AppearTime);
        }
        Txt_FinalTxt.Node.Position = new(0, TextAlone);
        Txt_FinalTxt.Node.MoveTo(new(0, TextBelowBar), AppearTime);
    }

    /// <summary>Shakes the safe and counts up to the coins for a given number of keys.</summary>
    public void Fill(int keys, float seconds)
    {
        int before = gold;
        gold = Season.Road.GoldAt(keys);
        Safe.Play("click", () => Safe.Play("breath"));
        Sld_FinalProgress.GlideTo((float)gold / Plan.max_gold, seconds);
        Tween.Value(Node, before, gold, seconds, now => ShowGold((int)now));
    }

    public void Unlock(int keys)
    {
        if (Lock.Node.IsActive) Lock.Play("open", () => Show(keys));
    }

    void ShowGold(int shown) => Txt_FinalProgress.Text = $"{shown}/{Plan.max_gold}";
}
