using System.Numerics;

namespace Hedgerow;

/// <summary>A step of the endless treasure: up to three gifts, and a button that claims them once the previous step has been claimed.</summary>
public sealed class Sol_EndlessTreasureItem : Component
{
    const float ButtonTime = 0.2f, LookTime = 0.8f, FloatGap = 0.2f, FloatWidth = 2.4f;

    /// <summary>Opacity of gifts that have been claimed.</summary>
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

    /// <summary>Called when the player claims the step.</summary>
    public Action? Claimed { get; set; }

    /// <summary>Shows a step without animation.</summary>
    /// <param name="distance">Number of steps after the one that can be claimed now. Negative if the step has already been claimed.</param>
    /// <param name="place">Zero-based place from the top. Each of the three places is darker than the one above it.</param>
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

    /// <summary>Fades in the look of a new place while the card moves there. Brighter looks are drawn on top.</summary>
    public void FadeInLook(int place) => Look(place).FadeTo(1, LookTime);

    /// <summary>Lets the gifts rise and replaces the button with a tick.</summary>
    public void CheckOff()
    {
        List<Award> awards = [.. data.ClientAward.SelectMany(row => CommonHelper.ConvertAwards(row.award))];
        Permanent_FloatAwards.instance.ShowFloatAwards([.. awards.Select((award, i) => new FloatAwardData
        {
            Award = award, Pos = Tran_Items.WorldPosition + new Vector2((i - (awards.Count - 1) / 2f) * FloatWidth, 0),
        })], Vector2.Zero, FloatGap);
        foreach (Sol_Award_EndlessTreasure award in Awards.Widgets) award.ClaimedBox();
        Tran_Items.FadeTo(TakenAlpha, ButtonTime);
        Tran_Btn.ScaleTo(0, ButtonTime).OnDone(() =>
        {
            Tran_Btn.IsActive = false;
            Img_Check.Node.IsActive = true;
            Img_Check.Play("pop");
        });
    }

    /// <summary>Opens the padlock after the previous step has been claimed.</summary>
    public void Unlock()
    {
        GameManager.instance.Audio.PlayAudio("sfx_streak_up_level");
        Lock.Play("open");
    }

    Node Look(int place) => Tran_Ani.Find($"Img_Bg{place + 1}")!;

    protected override void Started()
    {
        Btn_Claim.Clicked += () => Claimed?.Invoke();
        Btn_Locked.Clicked += () =>
        {
            Lock.Play("shake");
            // Show the tip at the card. In the middle of the screen, it would cover the button that it refers to.
            Permanent_FloatTips.instance.ShowFloatTips(new FloatTipsData
            {
                Content = GameManager.instance.Localize.GetLocalizeValue("endlesstreasure_03"), TargetTran = Node,
            });
        };
    }
}
