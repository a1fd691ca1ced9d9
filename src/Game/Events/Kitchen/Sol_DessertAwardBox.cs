namespace Hedgerow;

/// <summary>A box on the bar of plates, with the number that fills it or a tick. A tap tells what is in it.</summary>
public sealed class Sol_DessertAwardBox : Component
{
    DessertActivityConfig_Reward box = new();

    [Node("Btn_Box")] MyButton Btn_Box = null!;
    [Node("Txt_Score")] Label Txt_Score = null!;
    [Node("Img_Get")] Node Img_Get = null!;

    public void Hold(DessertActivityConfig_Reward box) => this.box = box;

    public void Show(int plates)
    {
        Txt_Score.Text = $"{box.count}";
        Img_Get.IsActive = plates >= box.count;
        Txt_Score.Node.IsActive = !Img_Get.IsActive;
    }

    protected override void Started() => Btn_Box.Clicked += () =>
    {
        if (!Img_Get.IsActive) Permanent_AwardPreview.instance.Show(new PermanentAwardData { AwardStr = box.reward, Dir = EAwardPreviewPos.Down, WorldPos = Node.WorldPosition });
    };
}

/// <summary>The box that plates have filled: a gift, and at last a chest. It opens over the kitchen.</summary>
public sealed class DessertAwardBoxOpenData : GiftBoxOpenDataBase
{
    public DessertAwardBoxOpenData(bool isLast) => (AwardBoxSpineName, IsFlyInPageCity, FromePage) = (isLast ? "spine_ui_commonboxtype1" : "spine_ui_meiriqiandaolihe", false, nameof(Page_DessertActivityCook));

    public override string AwardBoxSpineName { get; }
    public override EAwardBoxType AwardBoxType => EAwardBoxType.DessertAwardBox;
    public override string BoxSpineStartName => "breath";
    public override float BoxSpineStartScale => 0.5f;
}
