namespace Hedgerow;

/// <summary>Shows awards in centred rows until the player taps. They have already been granted, and don't fly to the home page.</summary>
public sealed class Page_Award : AwardPage
{
    const string During = "sfx_ClaimAward_During";
    const float FadeTime = 0.8f;

    /// <summary>Up to this number, awards are shown larger and outside the rows.</summary>
    const int Few = 2;

    /// <summary>Index of the first award in each row.</summary>
    static readonly int[] Rows = [0, 4, 7, 9];

    Action? onClose;

    [Node("SafePanel/Tran_FirstAward")] Node Tran_FirstAward = null!;
    [Node("SafePanel/Tran_AwardList")] Node Tran_AwardList = null!;

    public override void InitData(object?[]? args)
    {
        List<Award> awards = args?.ElementAtOrDefault(0) as List<Award> ?? [];
        onClose = args?.ElementAtOrDefault(1) as Action;
        if (awards.Count == 0) LogUtil.LogError($"{nameof(Page_Award)} has no award to show");
        for (int i = 0; i < awards.Count; i++)
        {
            Node row = awards.Count <= Few ? Tran_FirstAward : Tran_AwardList.Children[Array.FindLastIndex(Rows, first => first <= i)];
            row.IsActive = true;
            Sol_Award.Initialization(row)?.LoadData(awards[i]);
        }
        Tran_Spine_Congratulations.Show();
        GameManager.instance.Audio.PlayAudio("sfx_ClaimAward_Appear");
        GameManager.instance.Audio.PlayAudio(During, loop: true);
        Invite("common_claim", Claim);
    }

    void Claim()
    {
        GameManager.instance.Audio.FadeAudio(During, 0, FadeTime, isStop: true);
        ReturnBack(1, onClose);
    }
}
