namespace Hedgerow;

/// <summary>The loading screen before a level: one of the pieces comes to life above a band of clouds. Then both leave and reveal the board.</summary>
public sealed class Permanent_BattleLoading : LoadingWindow<Permanent_BattleLoading>
{
    /// <summary>The minimum loading time in seconds: just long enough for the clouds to appear.</summary>
    internal const float ArrivalTime = 0.6f;

    [Node("SafePanle/Tran_Item")] Node Tran_Item = null!;
    [Node("SafePanle/Down/Tran_Spine_Cloud")] Figure _cloudSpine = null!;
    [Node("Tran_Sky")] MotionPlayer sky = null!;

    Figure? _chessSpine;

    protected override void OnShow()
    {
        base.OnShow();
        sky.Reset();
        RandomItem();
        _cloudSpine.Node.IsActive = false;
        _chessSpine?.Node.IsActive = false;
    }

    protected override void PlayIn(float showTime)
    {
        sky.Play("in");
        ShowFigures(() =>
        {
            ComeIn(_chessSpine, breathesOn: false);
            ComeIn(_cloudSpine, breathesOn: true);
        });
    }

    protected override void PlayOut(Action gone)
    {
        if (!_cloudSpine.Node.IsActive || _chessSpine is null)
        {
            gone();
            return;
        }
        sky.Play("out");
        Util.PlaySpine(_cloudSpine, "out");
        Util.PlaySpine(_chessSpine, "out", onComplete: gone);
    }

    static void ComeIn(Figure? figure, bool breathesOn)
    {
        if (figure is null) return;
        figure.Node.IsActive = true;
        Util.PlaySpine(figure, "in", onComplete: () => Util.PlaySpine(figure, "breath", breathesOn));
    }

    void RandomItem()
    {
        int index = Util.Random.Next(Tran_Item.Children.Count);
        for (int i = 0; i < Tran_Item.Children.Count; i++) Tran_Item.Children[i].IsActive = i == index;
        _chessSpine = Tran_Item.Children[index].Children[0].Get<Figure>();
    }
}
