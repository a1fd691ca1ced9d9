namespace Hedgerow;

/// <summary>A coin that spins while it flies.</summary>
public sealed class Sol_GoldFly : Component, IWidget
{
    [Node("Tran_CoinEffect")] Node Tran_CoinEffect = null!;
    [Node("Tran_Coin")] Node Tran_Coin = null!;

    /// <summary>Does nothing: every coin looks the same.</summary>
    public void InitData() => LoadUI();

    /// <summary>Does nothing: the template defines the look of the coin.</summary>
    public void LoadUI() { }

    public void SetEffectSortingOrder(int sortingOrder)
    {
        Util.SetParticleSortingOrder(Tran_Coin, sortingOrder);
        Util.SetParticleSortingOrder(Tran_CoinEffect, sortingOrder);
    }
}
