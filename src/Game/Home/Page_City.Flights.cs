using System.Collections;
using System.Numerics;

namespace Hedgerow;

/// <summary>Awards from other pages fly to their counters on the home page. The player already owns them; only the counters are updated.</summary>
public sealed partial class Page_City
{
    const string Trail = "fx_common_trail01";

    /// <summary>Seconds between two objects, and the flight time of each.</summary>
    const float FlyGap = 0.05f, FlyTime = 0.8f;

    /// <summary>Final scale of lives and props, small enough for the heart and the button that they fly into.</summary>
    const float LifeSize = 0.45f, PropSize = 0.6f;

    /// <summary>Seconds after which the returning counters are almost in place and only swing a little.</summary>
    const float CountersTime = 0.24f;

    const float TrailRest = 0.5f, LandingTime = 2;

    const float CoinGap = 0.08f, CoinSwing = 2, CoinDepth = 3;

    /// <summary>Layout of bought items above the level button, before they fly on: lowest position, row height, and offset of the outer columns.</summary>
    const float FanHeight = 500, FanRow = 200, FanStep = 100, FanWidth = 150;

    const float FanGap = 0.15f, FanTime = 0.5f, FanFlyGap = 0.1f;

    [Node("SafePanel/Tran_Hide/Tran_UpBtnBar/Btn_Gold/Tran_GoldAni/Icon")] Node Img_GoldIcon = null!;
    [Node("SafePanel/Tran_Hide/Tran_BtnLevelPos")] Node Tran_BtnLevelPos = null!;
    [Node("SafePanel/Tran_MapBar")] Node Tran_MapBar = null!;

    internal List<HomeFlight> Flights { get; } = [];

    /// <summary>Whether anything is still flying. No page opens by itself then.</summary>
    public bool IsPlayingFlyAnimation => Flights.Count > 0;

    /// <summary>Waits until the counters are visible, since nothing can fly to a hidden counter.</summary>
    Wait CountersVisible => Wait.Until(() => !areControlsHidden && (!Tran_Hide.Playback.IsPlaying || Tran_Hide.Playback.Time > CountersTime));

    /// <summary>Whether the counters at the top accept presses.</summary>
    bool _isCanClickGoldBtn => !Flights.Exists(flight => flight.IsOnlyGold);
    bool _isCanClickEnergyBtn => !Flights.Exists(flight => flight.IsOnlyLives);

    /// <summary>Splits an amount into at most ten flying coins. Returns the value of each.</summary>
    internal static int[] CoinsFor(int gold)
    {
        if (gold <= 5) return [gold];
        int coins = Math.Min(gold, 10);
        return [.. Enumerable.Range(0, coins).Select(coin => gold / coins + (coin < gold % coins ? 1 : 0))];
    }

    void InitFlights()
    {
        this.Subscribe<GeneralAwardData>(DispatcherName.FLY_PROPS_INHOMEPAGE, data => Run(FlyAwards(data)));
        this.Subscribe<AwardObjBase>(DispatcherName.FLY_GOLD_INCITY, gold => Run(FlyAwards(new GeneralAwardData { AwardObjList = [gold] })));
        this.Subscribe<GeneralAwardData>(DispatcherName.SHOP_FLY_PROPS, data => Run(FlyBought(data)));
        this.Subscribe<CityFlyDatas>(DispatcherName.FLY_GAMEOBJECT_INHOMEPAGE, data => Run(FlyObjects(data)));
    }

    HomeFlight Begin(GeneralAwardData data)
    {
        List<AwardObjBase> widgets = data.AwardObjList;
        var flight = new HomeFlight(this, [.. widgets.Select(widget => widget.Node)],
            data.IsBlockInteract || widgets.Exists(IsProp), data.HandleOnCityAwardFlyComplete, data.End)
        {
            Coins = widgets.Select(widget => widget.Award).Concat(data.Next?.Awards ?? []).Where(award => award.Id == ItemId.Gold).Sum(gold => (int)gold.Count),
            HasLives = widgets.Exists(IsLives),
            IsOnlyGold = widgets.Count > 0 && widgets.TrueForAll(IsGold),
            IsOnlyLives = widgets.Count > 0 && widgets.TrueForAll(IsLives),
        };
        if (flight.Coins > 0) LoadGoldInfo();
        return flight;
    }

    static bool IsGold(AwardObjBase widget) => widget.Config.Type == ItemType.Gold;

    static bool IsLives(AwardObjBase widget) => widget.Config.Type is ItemType.Lives or ItemType.UnlimitedLives;

    static bool IsProp(AwardObjBase widget) => !IsGold(widget) && !IsLives(widget);

    /// <summary>Lets awards fly away from the page that showed them, one after another.</summary>
    IEnumerator FlyAwards(GeneralAwardData data)
    {
        using HomeFlight flight = Begin(data);
        // Don't bring the counters back just before the page of the next level hides them again.
        if (IsLevelAwaited) yield break;
        yield return CountersVisible;
        foreach (AwardObjBase widget in data.AwardObjList)
        {
            Fly(widget, flight);
            yield return Wait.Real(FlyGap);
        }
        yield return flight.AllLanded;
        flight.ReportLanded();
        yield return Wait.Real(HeartShakeTime * 2, () => IsLevelAwaited);
    }

    /// <summary>Lets bought items fly: first coins, then lives. Props fan out above the level button and then fly into it, from the middle outwards.</summary>
    IEnumerator FlyBought(GeneralAwardData data)
    {
        using HomeFlight flight = Begin(data);
        yield return CountersVisible;
        List<AwardObjBase> left = [.. data.AwardObjList.OrderBy(widget => widget.Config.Type)];
        if (left.Find(IsGold) is { } gold)
        {
            left.Remove(gold);
            gold.Node.WorldPosition = Tran_BtnLevelPos.ToWorld(new Vector2(0, FanHeight));
            gold.Node.Scale = Vector2.One;
            FlyGold(gold, flight);
            yield return Wait.Real(1.5f);
        }
        if (left.Find(IsLives) is { } lives)
        {
            left.Remove(lives);
            Appear(lives, new Vector2(0, FanHeight));
            Delay(FanTime, () => Fly(lives, flight));
            yield return Wait.Real(FanTime);
        }
        for (int i = 0; i < left.Count; i++)
        {
            (int row, int place) = Math.DivRem(i, 3);
            Appear(left[i], new Vector2(place switch { 0 => 0, 1 => -FanWidth, _ => FanWidth }, FanHeight + FanRow * row + (place == 0 ? 0 : FanStep)));
            yield return Wait.Real(FanGap);
        }
        if (left.Count > 0) yield return Wait.Real(0.2f);
        while (left.Count > 0)
        {
            Fly(left[left.Count / 2], flight);
            left.RemoveAt(left.Count / 2);
            yield return Wait.Real(FanFlyGap);
        }
        yield return flight.AllLanded;
        yield return Wait.Real(0.1f);
    }

    /// <summary>Makes a bought item pop up above the level button.</summary>
    void Appear(AwardObjBase widget, Vector2 place)
    {
        GameManager.instance.Audio.PlayAudio("sfx_booster_appear");
        widget.CreateEffect("fx_common_award_light_In02", SortingOrder);
        widget.Node.WorldPosition = Tran_BtnLevelPos.ToWorld(place);
        widget.Node.ScaleTo(1, FanTime).Ease(Eases.OutBack);
    }

    void Fly(AwardObjBase widget, HomeFlight flight)
    {
        if (IsGold(widget))
        {
            FlyGold(widget, flight);
            return;
        }
        bool isLives = IsLives(widget);
        Node node = widget.Node;
        Node? trail = isLives ? ResourceManager.instance.LoadEffect(Trail, node, SortingOrder + 2) : null;
        node.SetParent(isLives ? Tran_Heart.Node : Tran_BtnLevelPos);
        node.ScaleTo(isLives ? LifeSize : PropSize, FlyTime).Ease(isLives ? SelfAnimationCurve.Of(Tran_Heart.Node) : Eases.InQuad);
        node.MoveTo(Vector2.Zero, FlyTime).Ease(isLives ? SelfAnimationCurve.Of(Tran_Heart.Node, 1) : Eases.InBack);
        Delay(FlyTime, () =>
        {
            if (trail.Exists())
            {
                trail.SetParent(Node);
                Util.StopParticleSystem(trail);
                trail.Destroy(TrailRest);
            }
            Util.DestroyGameObject(node);
            if (isLives)
            {
                flight.HasLives = false;
                ShakeHeart();
            }
            else ShakeLevelButton();
            flight.Landed++;
        });
    }

    /// <summary>Hides an award of coins and lets its coins fly one by one.</summary>
    void FlyGold(AwardObjBase widget, HomeFlight flight)
    {
        const float vanishTime = 0.2f;
        Node node = widget.Node;
        Vector2 start = Img_GoldIcon.ToLocal(node.WorldPosition);
        Sol_GoldFlyTips.Initialization(Tran_MapBar)?.InitData(widget, SortingOrder + 30);
        node.ScaleTo(0, vanishTime).OnDone(node.Destroy);
        int[] coins = CoinsFor((int)widget.Award.Count);
        for (int i = 0; i < coins.Length; i++)
        {
            int worth = coins[i];
            bool isLast = i == coins.Length - 1;
            Delay(i * CoinGap, () =>
            {
                GameManager.instance.Audio.PlayAudio(coins.Length == 1 ? "sfx_coin_collect01" : "sfx_coin_appear");
                CommonHelper.GoldFly(new GoldFlyData
                {
                    Par = Img_GoldIcon, GoldTran = Img_GoldIcon, StartPos = start,
                    AniCurType = GoldFlyAniCurType.CityGold, YDeep = CoinDepth, SortingOrder = SortingOrder + 16,
                    CallBack = Land,
                }, CoinSwing);
            });

            void Land()
            {
                flight.Coins -= worth;
                LoadGoldInfo();
                Shake(Tran_GoldAni.Node, ShakeTime, "sfx_coin_collect");
                if (isLast) flight.Landed++;
            }
        }
    }

    /// <summary>Lets objects from another page fly to the home page.</summary>
    IEnumerator FlyObjects(CityFlyDatas data)
    {
        const float pause = 0.3f, flyTime = 0.7f;
        using HomeFlight flight = new(this, [.. data.Datas.Select(item => item.FlyGo)], isBlocking: true, data.Complete);
        foreach (CityFlySingleData item in data.Datas)
        {
            item.FlyGo.SetParent(Node);
            item.FlyGo.Scale = Vector2.One;
        }
        yield return Wait.Real(pause);
        yield return CountersVisible;
        foreach (CityFlySingleData item in data.Datas)
        {
            Node target = TargetOf(item.Type);
            item.FlyGo.ScaleTo(0.8f, flyTime).Ease(Eases.InBack);
            item.FlyGo.MoveToWorld(target.WorldPosition, flyTime).Ease(Eases.InBack);
            Delay(flyTime, () =>
            {
                Util.DestroyGameObject(item.FlyGo);
                Flash("fx_common_feedback_light02", target, SortingOrder + 15);
                Shake(target, HeartShakeTime, "sfx_lives_fly");
                flight.Landed++;
            });
            yield return Wait.Real(FlyGap);
        }
        yield return flight.AllLanded;
        yield return Wait.Real(HeartShakeTime * 2 + 0.1f);
    }

    /// <summary>Lets a life fly from a world position into the heart. A longer distance takes slightly more time.</summary>
    public void FlyEnergy(float scale, Vector2 from, Action? onComplete = null)
    {
        const float usualWay = 360, usualTime = 0.655f, timePerWay = 0.005f / 210, endScale = 0.4f;
        if (Sol_City_FlyItem.Initialization(Tran_Heart.Node) is not { } life) return;
        Node node = life.Node;
        life.InitData(new Award(ItemId.Lives, 1));
        node.Scale = new Vector2(scale);
        node.WorldPosition = from;
        ResourceManager.instance.LoadEffect("fx_energy_fly_start", node, SortingOrder + 1);
        float seconds = usualTime + (MathF.Abs(node.Position.Y) - usualWay) * timePerWay;
        node.ScaleTo(endScale, seconds).Ease(Eases.InQuad);
        node.MoveTo(Vector2.Zero, seconds).Ease(Eases.InBack).OnDone(() =>
        {
            node.Destroy();
            GameManager.instance.Audio.PlayAudio("sfx_lives_fly");
            Flash("fx_energy_fly_end", Tran_Heart.Node, SortingOrder + 1);
            onComplete?.Invoke();
        });
    }

    /// <summary>Returns the target of a flight. If its button doesn't exist yet, that is the level button.</summary>
    Node TargetOf(ECityFlyType type) => type switch
    {
        ECityFlyType.Lives => Tran_Heart.Node,
        ECityFlyType.Team => Node.FindBelow("Btn_Team"),
        ECityFlyType.Rank => Node.FindBelow("Btn_Rank"),
        _ => null,
    } ?? Btn_Level.Node;
}
