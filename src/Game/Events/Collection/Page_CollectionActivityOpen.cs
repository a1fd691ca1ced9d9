/*
 * Invites the player to a collection: once the base page has filled the frame, Show binds the
 * countdown, marks the collection as explained and states the size of the current stage.
 */
namespace Hedgerow;

/// <summary>The invitation to a collection, with a button that starts the next level.</summary>
public sealed class Page_CollectionActivityOpen : CollectionPage
{
    [Node("SafePanel/Frame/Txt_ProgressTips")] Label Txt_ProgressTips = null!;
    [Node("SafePanel/Frame/Btn_Goto")] MyButton Btn_Goto = null!;

    protected override void Show()
    {
        Collection.Show(this, LeftTime);
        Collection.MarkExplained();
        Txt_ProgressTips.Style = TextStyles.Find(Collection.Look.Colour == "purple" ? "heading-violet" : "heading")!;
        // Needed is the whole size of the stage, so items already collected in it aren't
        // subtracted.
        Txt_ProgressTips.SetStr(Collection.Look.Invitation, Collection.Ladder.StageAt(Collection.Count).Needed);
    }

    protected override void OnLoadedUIObj() => Btn_Goto.Clicked += () => ReturnBack(nameof(Page_City), UIController.instance.GoOn);
}
