namespace Hedgerow;

/// <summary>A coin that spins while it flies.</summary>
public sealed class Sol_GoldFly : Component, IWidget
{
    [Node("Tran_CoinEffect")] Node Tran_CoinEffect = null!;
    [Node("Tran_Coin")] Node Tran_Coin = null!;

    public void SetEffectSortingOrder(int sortingOrder)
    {
        Util.SetParticleSortingOrder(Tran_Coin, sortingOrder);
        Util.SetParticleSortingOrder(Tran_CoinEffect, sortingOrder);
    }
}
