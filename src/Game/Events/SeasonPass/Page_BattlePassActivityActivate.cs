namespace Hedgerow;

/// <summary>Presents the benefits of the pass one by one. Then each flies to its place on the home page, and the season's page opens.</summary>
public sealed class Page_BattlePassActivityActivate : AwardPage
{
    const float GrowTime = 0.3f, ReadTime = 3;

    /// <summary>Scale of the benefit being presented, and of the others.</summary>
    const float Large = 1.25f, Small = 0.8f;

    int step = -1;
    Tween? readOn;

    [Node("SafePanel/Tran_Award/Tran_Head")] Node Tran_Head = null!;
    [Node("SafePanel/Tran_Award/Tran_Heart")] Node Tran_Heart = null!;
    [Node("SafePanel/Tran_Award/Tran_Box")] Node Tran_Box = null!;

    (Node Icon, string Words, ECityFlyType Place)[] Benefits =>
        [(Tran_Head, "seasonpass_023", ECityFlyType.Rank), (Tran_Heart, "seasonpass_024", ECityFlyType.Lives), (Tran_Box, "seasonpass_025", ECityFlyType.Team)];

    public override void InitData(object?[]? args)
    {
        UserDataManager.instance.SetShowBattlePassBuyAwardAni(false);
        Tran_Spine_Congratulations.Show();
        ShowWords(Txt_SpecialTitle, "");
        foreach ((Node icon, _, _) in Benefits) icon.Scale = default;
        Next();
    }

    void Next()
    {
        readOn?.Kill();
        if (++step == Benefits.Length)
        {
            FlyHome();
            return;
        }
        bool isLast = step == Benefits.Length - 1;
        for (int i = 0; i <= step; i++) Benefits[i].Icon.ScaleTo(i == step ? Large : Small, GrowTime).Ease(Eases.OutBack);
        GameManager.instance.Audio.PlayAudio("sfx_piece_show");
        ShowWords(Txt_Des, Benefits[step].Words);
        Invite(isLast ? "common_tapclaim" : "common_continue01", Next);
        if (!isLast) readOn = Tween.Delay(Node, ReadTime, Next);
    }

    void FlyHome()
    {
        List<CityFlySingleData> flying = [.. Benefits.Select(benefit => new CityFlySingleData(benefit.Icon, benefit.Place))];
        foreach (CityFlySingleData benefit in flying)
        {
            benefit.FlyGo.ScaleTo(1, LeaveTime);
            // Stay above the dark screen, which is still fading out when the benefits are part of the home page.
            Util.SetCanvasSortingOrder(benefit.FlyGo, SortingOrder);
        }
        Clear();
        Delay(LeaveTime, () =>
        {
            foreach (CityFlySingleData benefit in flying) benefit.FlyGo.SetParent(GameManager.instance.RootCanvas!.Node);
            ReturnBack(nameof(Page_City), () => MessageDispatcher.SendMessage(null, DispatcherName.FLY_GAMEOBJECT_INHOMEPAGE,
                new CityFlyDatas(flying, static () => GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivity)))));
        });
    }
}
