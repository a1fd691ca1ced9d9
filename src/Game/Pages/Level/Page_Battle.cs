/*
 * Opening the page starts a level: InitData ignores its arguments, hands the page's sorting order
 * to BattleManager, then makes its two start calls in sequence.
 */
namespace Hedgerow;

/// <summary>The page of a level in play.</summary>
public sealed class Page_Battle : MyUIBase
{
    public override EWindowType WindowType => EWindowType.FullScreen;

    public override void InitData(object?[]? args)
    {
        BattleManager.instance.CurrentBattleUIData.SortingOrder = SortingOrder;
        BattleManager.instance.StartGame();
        BattleManager.instance.StartGameAfterLevelStart();
    }

    protected override void OnRelease() { }
}
