using System.Numerics;

namespace Hedgerow;

/// <summary>How far a stage of a collection is filled, between what is collected and its award.</summary>
public sealed class CollectionBar : Component
{
    /// <summary>How long a whole stage takes to fill.</summary>
    const float FillTime = 0.7f;

    Sol_Award_Collection? award;
    bool isAwardAway;
    int needed;

    [Node("")] Image bar = null!;
    [Node("Img_Target")] Image Img_Target = null!;
    [Node("Img_Target")] MotionPlayer target = null!;
    [Node("Sld_Progress")] ProgressBar Sld_Progress = null!;
    [Node("Sld_Progress/Fill/Juice")] Image juice = null!;
    [Node("Txt_Progress")] Label Txt_Progress = null!;
    [Node("Tran_Award")] MotionPlayer Tran_Award = null!;

    /// <summary>What is collected drops in here.</summary>
    public Node Target => Img_Target.Node;

    public Vector2 AwardPlace => Tran_Award.Node.WorldPosition;

    /// <summary>Shows the stage that so many things are filling.</summary>
    public void Show(Collection collection, int things)
    {
        SpriteLoader.instance.LoadSprite(bar, $"collect_bar_{collection.Look.Colour}");
        SpriteLoader.instance.LoadSprite(juice, $"collect_fill_{collection.Look.Colour}");
        SpriteLoader.instance.LoadSprite(Img_Target, collection.Look.Icon);
        CollectionStep stage = collection.Ladder.StageAt(things);
        ShowStage(stage);
        Sld_Progress.Value = (float)stage.To / needed;
        ShowNumbers(Sld_Progress.Value);
    }

    /// <summary>Things come in: the bar runs as far as they reach.</summary>
    /// <returns>How long that takes.</returns>
    public float Fill(CollectionStep step)
    {
        ShowStage(step);
        Sld_Progress.Value = (float)step.From / needed;
        float seconds = FillTime * MathF.Max((float)(step.To - step.From) / needed, 0.4f);
        Sld_Progress.GlideTo((float)step.To / needed, seconds);
        target.Play("throb");
        return seconds;
    }

    /// <summary>The award sets out for the player.</summary>
    public void GiveAward()
    {
        Tran_Award.Play("leave");
        isAwardAway = true;
    }

    protected override void Started() => Sld_Progress.Changed = ShowNumbers;

    void ShowStage(CollectionStep step)
    {
        if (award is null)
        {
            award = Sol_Award_Collection.Initialization(Tran_Award.Node)!;
            award.SetInCity();
        }
        award.UpdateData(step.Stage);
        needed = Math.Max(step.Needed, 1);
        if (isAwardAway) Tran_Award.Play("come");
        isAwardAway = false;
    }

    void ShowNumbers(float share) => Txt_Progress.SetSimpleStr($"{MathF.Round(share * needed)}/{needed}");
}
