using System.Globalization;

namespace Hedgerow;

/// <summary>Shows the number of the player's coins and keeps it up to date. After a payment, the number runs down.</summary>
public sealed class Sol_CommonGold : Component, IWidget
{
    /// <summary>Seconds until the price has been deducted. Pages that close after a payment wait for it, so that the player sees it.</summary>
    public const float PayTime = 0.3f;

    int shown;
    Tween? paying;

    [Node("Txt_OwnGoldCount")] Label Txt_OwnGoldCount = null!;
    [Node("Img_Gold")] public Image Img_Gold = null!;

    public void OnLoadedUIObj() => this.Subscribe(DispatcherName.GOLD_CHANGE, LoadGoldInfo);

    public void InitData() => LoadGoldInfo();

    public void InitData(int gold) => LoadGoldInfo(gold);

    public void LoadGoldInfo() => LoadGoldInfo(UserDataManager.instance.UserData.Gold);

    public void LoadGoldInfo(int gold)
    {
        paying?.Kill();
        int before = shown;
        shown = gold;
        if (gold >= before) Show(gold);
        else paying = Tween.Value(Node, before, gold, PayTime, now => Show((int)MathF.Round(now)));
    }

    void Show(int gold) => Txt_OwnGoldCount.SetSimpleStr(gold.ToString(CultureInfo.InvariantCulture));
}
