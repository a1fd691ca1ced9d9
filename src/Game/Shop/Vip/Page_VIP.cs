/*
 * Fills the award tiles once when the page gets its data, then only switches buttons and texts as
 * the VIP status changes. A claim goes through HttpWrapper, whose reply handler sends
 * VIP_INFO_UPDATE, and that message leads back to LoadBtnInfo. The page keeps no status of its
 * own.
 */
namespace Hedgerow;

/// <summary>The daily gift for VIPs. Other players are told how to become one.</summary>
public sealed class Page_VIP : PopupPage
{
    [Node("SafePanel/Frame/Btn_Question")] MyButton Btn_Question = null!;
    [Node("SafePanel/Frame/Tran_Awards")] Node Tran_Awards = null!;
    [Node("SafePanel/Frame/Btn_Claim")] MyButton Btn_Claim = null!;
    [Node("SafePanel/Frame/Btn_HasClaimed")] MyButton Btn_HasClaimed = null!;
    [Node("SafePanel/Frame/Txt_How")] Node Txt_How = null!;
    [Node("SafePanel/Frame/Btn_Shop")] MyButton Btn_Shop = null!;
    [Node("SafePanel/Frame/Txt_Offline")] Node Txt_Offline = null!;

    public override void InitData(object?[]? args)
    {
        List<Award> awards = HttpWrapper.instance.GetVipAwards();
        // Zip stops at the shorter side: with three tiles and two awards, the third tile stays
        // untouched, and surplus awards are not shown.
        foreach ((Node tile, Award award) in Tran_Awards.Children.Zip(awards)) Sol_Award_VIP.Initialization(tile)?.LoadData(award);
        this.Watch(DispatcherName.VIP_INFO_UPDATE, LoadBtnInfo);
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Question.Opens(nameof(Page_VIPDes));
        Btn_Claim.Clicked += HttpWrapper.instance.RequestCliameVipAward;
        Btn_HasClaimed.Clicked += () => Permanent_FloatTips.Say("vip_018");
        Btn_Shop.Clicked += () => ReturnBack(1, () => UIController.instance.ShowGoldStoreWindow());
    }

    void LoadBtnInfo()
    {
        HttpWrapper http = HttpWrapper.instance;
        Btn_Claim.Node.IsActive = http.CanClaimedVipAward;
        // A claimable gift implies a VIP, so this leaves VIPs with claimed set, and never shows
        // both buttons.
        Btn_HasClaimed.Node.IsActive = http.IsVip && !http.CanClaimedVipAward;
        // Without the server, the player's VIP status is unknown and the shop is closed.
        Txt_How.IsActive = Btn_Shop.Node.IsActive = http is { IsVipKnown: true, IsVip: false };
        // IsVip is false until a status arrives, so IsVipKnown alone decides here.
        Txt_Offline.IsActive = http is { IsVipKnown: false, IsVip: false };
    }
}

/// <summary>Describes the benefits of VIPs.</summary>
public sealed class Page_VIPDes : PopupPage;
