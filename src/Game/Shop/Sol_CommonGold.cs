using System.Globalization;

namespace Hedgerow;

/// <summary>Shows the number of the player's coins and keeps it up to date.</summary>
public sealed class Sol_CommonGold : Component, IWidget
{
    [Node("Txt_OwnGoldCount")] Label Txt_OwnGoldCount = null!;
    [Node("Img_Gold")] public Image Img_Gold = null!;

    public void OnLoadedUIObj() => this.Subscribe(DispatcherName.GOLD_CHANGE, LoadGoldInfo);

    public void InitData() => LoadGoldInfo();

    public void InitData(int gold) => LoadGoldInfo(gold);

    public void LoadGoldInfo() => LoadGoldInfo(UserDataManager.instance.UserData.Gold);

    public void LoadGoldInfo(int gold) => Txt_OwnGoldCount.SetSimpleStr(gold.ToString(CultureInfo.InvariantCulture));
}
