using System.Numerics;

namespace Hedgerow;

/// <summary>A step of the endless treasure: up to three gifts, and the button that takes them once the step before is taken.</summary>
public sealed class Sol_EndlessTreasureItem : Component
{
    const float ButtonTime = 0.2f, LookTime = 0.8f, FloatGap = 0.2f, FloatWidth = 1.6f;

    /// <summary>Gifts that the player has taken are pale.</summary>
    const float TakenAlpha = 0.35f;

    EndlessTreasureData data = new();

    [Node("Tran_Ani")] Node Tran_Ani = null!;
    [Node("Tran_Ani/Tran_Items")] Node Tran_Items = null!;
    [Node("Tran_Ani/Tran_Btn")] Node Tran_Btn = null!;
    [Node("Tran_Ani/Tran_Btn/Btn_Claim")] MyButton Btn_Claim = null!;
    [Node("Tran_Ani/Tran_Btn/Btn_Locked")] MyButton Btn_Locked = null!;
    [Node("Tran_Ani/Tran_Btn/Btn_Locked/Lock")] Figure Lock = null!;
    [Node("Tran_Ani/Img_Check")] MotionPlayer Img_Check = null!;

    WidgetRow<Sol_Award_EndlessTreasure> Awards => field ??= new(Tran_Items);

    /// <summary>Called when the player takes the step.</summary>
    public Action? Claimed { get; set; }

    /// <summary>Shows a step as it is at rest.</summary>
    /// <param name="distance">How many steps it is ahead of the one that can be taken; below 0 it is taken.</param>
    /// <param name="place">0 for the uppermost of three, which are darker from one to the next.</param>
    public void Show(EndlessTreasureData step, int distance, int place)
    {
        data = step;
        for (int look = 0; look < 3; look++) Look(look).Alpha = look == place ? 1 : 0;
        Awards.Show(step.ClientAward, (widget, award) =>
        {
            widget.InitData(award);
            if (distance < 0) widget.ClaimedBox();
        });
        Tran_Items.Alpha = distance < 0 ? TakenAlpha : 1;
        Tran_Btn.IsActive = distance >= 0;
        Tran_Btn.Scale = Vector2.One;
        Btn_Claim.Node.IsActive = distance == 0;
        Btn_Locked.Node.IsActive = distance > 0;
        Lock.Play("closed");
        Img_Check.Node.IsActive = distance < 0;
    }

    /// <summary>Takes on the look of a place while it moves there. The brighter one lies on top.</summary>
    public void Wear(int place) => Look(place).FadeTo(1, LookTime);

    /// <summary>The gifts rise, and a tick takes the place of the button.</summary>
    public void CheckOff()
    {
        Permanent_FloatAwards.instance.ShowFloatAwards([.. Awards.Widgets.Zip(data.ClientAward)
            .SelectMany(pair => Rising(pair.First.Node.WorldPosition, CommonHelper.ConvertAwards(pair.Second.award)))],
            Vector2.Zero, FloatGap);
        foreach (Sol_Award_EndlessTreasure award in Awards.Widgets) award.ClaimedBox();
        Tran_Items.FadeTo(TakenAlpha, ButtonTime);
        Tran_Btn.ScaleTo(0, ButtonTime).OnDone(() =>
        {
            Tran_Btn.IsActive = false;
            Img_Check.Node.IsActive = true;
            Img_Check.Play("pop");
        });
    }

    /// <summary>The step before is taken: the padlock springs open.</summary>
    public void Unlock()
    {
        GameManager.instance.Audio.PlayAudio("sfx_streak_up_level");
        Lock.Play("open");
    }

    /// <summary>What was in a box rises side by side.</summary>
    static IEnumerable<FloatAwardData> Rising(Vector2 place, List<Award> awards) =>
        awards.Select((award, i) => new FloatAwardData { Award = award, Pos = place + new Vector2((i - (awards.Count - 1) / 2f) * FloatWidth, 0) });

    Node Look(int place) => Tran_Ani.Find($"Img_Bg{place + 1}")!;

    protected override void Started()
    {
        Btn_Claim.Clicked += () => Claimed?.Invoke();
        Btn_Locked.Clicked += () =>
        {
            Lock.Play("shake");
            // In the middle of the screen it would cover the button that it speaks of.
            Permanent_FloatTips.instance.ShowFloatTips(new FloatTipsData
            {
                Content = GameManager.instance.Localize.GetLocalizeValue("endlesstreasure_03"), TargetTran = Node,
            });
        };
    }
}
