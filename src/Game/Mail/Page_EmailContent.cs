namespace Hedgerow;

/// <summary>A letter to read. One without a present is out of the box as soon as it is read.</summary>
public sealed class Page_EmailContent : PopupPage
{
    EmailInfo letter = null!;

    [Node("SafePanel/Frame/Txt_Title")] Label Txt_EmailTitle = null!;
    [Node("SafePanel/Frame/Scrr_EmailContent")] Node Scrr_EmailContent = null!;
    [Node("SafePanel/Frame/Scrr_EmailContent/Txt_Content")] Label Txt_Content = null!;
    [Node("SafePanel/Frame/Tran_HaveAward")] Node Tran_HaveAward = null!;
    [Node("SafePanel/Frame/Tran_HaveAward/Tran_AwardList")] Node Tran_AwardList = null!;
    [Node("SafePanel/Frame/Btn_ClaimAward")] MyButton Btn_ClaimAward = null!;
    [Node("SafePanel/Frame/Btn_Ok")] MyButton Btn_Ok = null!;

    public override void InitData(object?[]? args)
    {
        letter = Given<EmailInfo>(args);
        (Txt_EmailTitle.Text, Txt_Content.Text) = (Page_Email.Say(letter.title), Page_Email.Say(letter.content));
        List<Award> awards = CommonHelper.ConvertAwards(letter.awards);
        bool hasAwards = awards.Count > 0;
        Tran_HaveAward.IsActive = Btn_ClaimAward.Node.IsActive = hasAwards;
        Btn_Ok.Node.IsActive = !hasAwards;
        foreach (Award award in awards) Sol_Award_ShopBuy.Initialization("Sol_Award_ShopBuy", Tran_AwardList)?.LoadData(award);
        if (hasAwards) return;
        Scrr_EmailContent.Box!.Height += Tran_HaveAward.Box!.Height;
        HttpWrapper.instance.RequestOpenEmail(letter, static _ => { });
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Ok.Clicked += OnCloseBtnClick;
        Btn_ClaimAward.Clicked += () => HttpWrapper.instance.RequestOpenEmail(letter, awards => Page_AwardGeneral.Show(awards, onClosed: OnCloseBtnClick));
    }
}
