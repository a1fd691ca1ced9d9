/*
 * Draws one stage of a collection as a list row and answers taps on it. The list hands each row a
 * CollectionRow, from which OnInitData derives one of three states (complete, current or locked)
 * by comparing the collection's count with the stage's running total. That state selects the
 * sprites, the texts and whether the button reacts. OnClick relies on what OnInitData left behind:
 * the stored row, the filled award and the visibility of the lock.
 */
namespace Hedgerow;

/// <summary>Data of a row in the list of stages.</summary>
public sealed record CollectionRow(Collection Collection, ActivityCollectionAwardConfigData Stage);

sealed class LoopList_Collection : LoopListBase<CollectionRow, Sol_CollectionItem>;

/// <summary>A row in the list of stages: complete, current or still locked. Tapping it shows what its box contains, or how to reach the stage.</summary>
public sealed class Sol_CollectionItem : LoopItemBase<CollectionRow>, IWidget
{
    const float BubbleWidth = 700;

    Sol_Award_Collection award = null!;
    CollectionRow row = null!;

    [Node("Index/Img_Line")] Node Img_Line = null!;
    [Node("Index/Img_Step")] Image Img_Step = null!;
    [Node("Index/Txt_Index")] Label Txt_Index = null!;
    [Node("Btn_Click")] MyButton Btn_Click = null!;
    [Node("Btn_Click")] Image card = null!;
    [Node("Btn_Click/Tran_Effect")] Node Tran_Effect = null!;
    [Node("Btn_Click/Tran_Award")] Node Tran_Award = null!;
    [Node("Btn_Click/Txt_Left")] Label Txt_Left = null!;
    [Node("Btn_Click/Tran_Needed")] Node Tran_Needed = null!;
    [Node("Btn_Click/Tran_Needed/Img_Target")] Image Img_Target = null!;
    [Node("Btn_Click/Tran_Needed/Txt_Needed")] Label Txt_Needed = null!;
    [Node("Btn_Click/Tran_Lock")] Figure Tran_Lock = null!;
    [Node("Btn_Click/Tran_Unlock")] Node Tran_Unlock = null!;

    /// <summary>
    /// Compares with the running total over all stages up to this one, because Count isn't reset
    /// between stages.
    /// </summary>
    bool IsComplete => row.Collection.Count >= row.Stage.collection_count_total;

    public void OnLoadedUIObj()
    {
        award = Sol_Award_Collection.Initialization(Tran_Award)!;
        DisabledWhileCutOff = [Btn_Click];
        Btn_Click.Clicked += OnClick;
    }

    protected override void OnInitData(CollectionRow data)
    {
        row = data;
        (Collection collection, ActivityCollectionAwardConfigData stage) = data;
        // With stages of 5, 10 and 10 items the totals are 5, 15 and 25. At 7 items, the second
        // stage has 8 left, which is within its own 10, so it is current. The third has 18 left,
        // more than its 10, so it is locked.
        int left = stage.collection_count_total - collection.Count;
        bool isPresent = !IsComplete && left <= stage.collection_count;
        string state = IsComplete ? "done" : isPresent ? "now" : "later";
        SpriteLoader.instance.LoadSprite(Img_Step, $"collect_step_{state}");
        SpriteLoader.instance.LoadSprite(card, $"collect_card_{state}");
        Txt_Index.Text = $"{stage.level}";
        // The last stage has no successor to be connected to, so its line is hidden.
        Img_Line.IsActive = stage.level != collection.Ladder.Stages[^1].level;
        award.UpdateData(stage);
        if (IsComplete) award.ClaimedBox();
        Tran_Effect.IsActive = Txt_Left.Node.IsActive = isPresent;
        Tran_Needed.IsActive = !isPresent;
        if (isPresent) Txt_Left.SetStr("collect_left", left);
        // The current stage reacts only if it has a box to preview: explaining how to reach it would make no sense.
        Btn_Click.IsInteractable = !IsComplete && (!isPresent || stage.award_type.Length > 0);
        Txt_Needed.Text = $"{stage.collection_count}";
        SpriteLoader.instance.LoadSprite(Img_Target, collection.Look.Icon);
        Tran_Unlock.IsActive = IsComplete;
        Tran_Lock.Node.IsActive = !IsComplete && !isPresent;
    }

    void OnClick()
    {
        // The lock is visible only in the locked state set by OnInitData, so a current row opens
        // its bubble without shaking.
        if (Tran_Lock.Node.IsActive) Tran_Lock.Play("shake");
        bool isDoubleBonus = award.IsDoubleBonus;
        var bubble = PermanentAwardData.OfStage(Node, award.Node, row.Stage, EAwardPreviewType.CollecteActivity,
            isDoubleBonus ? "collectactivity_002" : row.Collection.Look.Closed, BubbleWidth);
        // The double bonus has its own text and tips in place of the collection's usual ones.
        if (isDoubleBonus) bubble.NotAwardDataList = CommonHelper.GetDoubleBuffTipsItem(2);
        Permanent_AwardPreview.instance.Show(bubble);
    }
}
