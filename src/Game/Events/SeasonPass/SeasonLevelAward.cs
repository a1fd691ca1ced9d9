namespace Hedgerow;

/// <summary>The award of a level: for all players on the left of the road, or for those with the pass on the right. Tapping it claims the award.</summary>
public sealed class SeasonLevelAward : Component
{
    const float BubbleWidth = 450, FloatGap = 0.2f, FloatWidth = 1.25f, ClaimedAlpha = 0.35f, FadeTime = 0.25f;

    Sol_Award_BattlePass? award;
    ActivityBattlePassAwardConfigData prize = new();

    [Node("Tran_Award")] Node Tran_Award = null!;
    [Node("Img_Check")] MotionPlayer Img_Check = null!;
    [Node("Btn_Claim")] MyButton Btn_Claim = null!;
    [Node("Lock")] Figure Lock = null!;

    public bool IsFree { get; set; }

    public bool IsClaimable => Btn_Claim.Node.IsActive;

    static SeasonPass Season => TimedEvents.instance.SeasonPass;

    bool IsOpen => IsFree || (Season.IsBattlePassActivate && !Season.IsNeedShowBattlePassUnlockAni);

    /// <summary>Whether the award is the pass itself, as for the first level on the right.</summary>
    bool IsPassItself => !IsFree && prize.award.Length == 0;

    /// <param name="keys">The number of keys shown to the player so far.</param>
    public void Show(ActivityBattlePassAwardConfigData shown, int keys)
    {
        prize = shown;
        prize.isClaimed = (IsFree ? Season.Progress.ClaimedFreeAward : Season.Progress.ClaimedBattlePassAward).Contains(prize.level);
        award ??= Sol_Award_BattlePass.Initialization(Tran_Award)!;
        award.Node.IsActive = !IsPassItself;
        if (!IsPassItself) award.UpdateData(prize);
        bool isDone = IsPassItself ? IsOpen : prize.isClaimed;
        Img_Check.Node.IsActive = isDone;
        Tran_Award.Alpha = isDone && !IsPassItself ? ClaimedAlpha : 1;
        Lock.Node.IsActive = !IsOpen;
        Btn_Claim.Node.IsActive = !isDone && IsOpen && !IsPassItself && prize.count_total <= keys;
        if (isDone) ClaimedBox();
    }

    public void ClaimedBox() => award?.ClaimedBox();

    /// <summary>Opens the padlock when the player has received the pass. The award can then be claimed if its level has been reached.</summary>
    public void Unlock(int keys)
    {
        if (!Lock.Node.IsActive) return;
        Lock.Play("open", () => Show(prize, keys));
    }

    protected override void Started()
    {
        Node.Get<MyButton>()!.Clicked += OnClick;
        Btn_Claim.Clicked += Claim;
    }

    void OnClick()
    {
        if (IsClaimable) Claim();
        else if (IsPassItself)
        {
            if (!IsOpen) GameManager.instance.Window.ShowWindow(nameof(Page_BattlePassActivityBuy));
        }
        else if (!prize.isClaimed)
        {
            if (!IsOpen) Lock.Play("shake");
            ShowDetails();
        }
    }

    void Claim()
    {
        if (!Season.Claim(prize, IsFree)) return;
        prize.isClaimed = true;
        Btn_Claim.Node.IsActive = false;
        Img_Check.Node.IsActive = true;
        Img_Check.Play("pop");
        Tran_Award.FadeTo(ClaimedAlpha, FadeTime);
        ClaimedBox();
        GameManager.instance.Audio.PlayAudio("sfx_ClaimAward_Appear");
        Permanent_FloatAwards.instance.ShowFloatAwards([.. CommonHelper.ConvertAwards(prize.award).Select(each => new FloatAwardData
        {
            Award = each, Pos = Tran_Award.WorldPosition,
        })], new(FloatWidth, 0), FloatGap);
    }

    /// <summary>Shows what a box contains, or how to get any other award.</summary>
    void ShowDetails() => Permanent_AwardPreview.instance.Show(PermanentAwardData.OfStage(
        Node, award!.Node, prize, EAwardPreviewType.PassActivity, IsOpen ? "seasonpass_004" : "seasonpass_003", BubbleWidth));
}
