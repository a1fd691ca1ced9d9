using System.Numerics;

namespace Hedgerow;

/// <summary>The page that lists the stages of a collection, with the last one at the top.</summary>
public sealed class Page_CollectionActivity : CollectionPage
{
    static readonly Vector2 rowSize = new(860, 183);

    LoopList_Collection list = null!;

    [Node("SafePanel/Frame/Scrr_ColletionItems")] Node Scrr_ColletionItems = null!;
    [Node("SafePanel/Frame/Btn_Info")] MyButton Btn_Info = null!;

    protected override void Show()
    {
        Collection.Show(this, LeftTime, closesAtEnd: true);
        UpdateData();
    }

    /// <summary>Shows the list of stages, scrolled to the current one.</summary>
    public void UpdateData()
    {
        IReadOnlyList<ActivityCollectionAwardConfigData> stages = Collection.Ladder.Stages;
        list.InitLoopList(stages.Reverse().Select(stage => new CollectionRow(Collection, stage)), rowSize, 0, Vector2.Zero);
        int present = stages.ToList().IndexOf(Collection.Ladder.StageAt(Collection.Count).Stage);
        list.ToTargetPos(stages.Count - 1 - present);
    }

    protected override void OnLoadedUIObj()
    {
        Btn_Info.Opens(nameof(Page_CollectionActivityOpen));
        list = Scrr_ColletionItems.Add<LoopList_Collection>();
    }
}
