using System.Numerics;

namespace Hedgerow;

/// <summary>The progress bar of a collection stage, between the item to collect and the award.</summary>
public sealed class CollectionBar : Component
{
    /// <summary>Time to fill a whole stage, in seconds.</summary>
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

    /// <summary>The node into which collected items drop.</summary>
    public Node Target => Img_Target.Node;

    public Vector2 AwardPlace => Tran_Award.Node.WorldPosition;

    /// <summary>Shows the current stage for a given number of items.</summary>
    public void Show(Collection collection, int items)
    {
        SpriteLoader.instance.LoadSprite(bar, $"collect_bar_{collection.Look.Colour}");
        SpriteLoader.instance.LoadSprite(juice, $"collect_fill_{collection.Look.Colour}");
        SpriteLoader.instance.LoadSprite(Img_Target, collection.Look.Icon);
        CollectionStep stage = collection.Ladder.StageAt(items);
        ShowStage(stage);
        Sld_Progress.Value = (float)stage.To / needed;
        ShowNumbers(Sld_Progress.Value);
    }

    /// <summary>Animates the bar while new items arrive.</summary>
    /// <returns>The duration of the animation in seconds.</returns>
    public float Fill(CollectionStep step)
    {
        ShowStage(step);
        Sld_Progress.Value = (float)step.From / needed;
        float seconds = FillTime * MathF.Max((float)(step.To - step.From) / needed, 0.4f);
        Sld_Progress.GlideTo((float)step.To / needed, seconds);
        target.Play("throb");
        return seconds;
    }

    /// <summary>Lets the award leave the bar.</summary>
    public void GiveAward()
    {
        GameManager.instance.Audio.PlayAudio("sfx_piece_show");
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
