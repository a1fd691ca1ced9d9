namespace Hedgerow;

/// <summary>A box on the bar of plates: shut, with the number that fills it, or open. A tap tells what is in it.</summary>
public sealed class Sol_DessertAwardBox : Component
{
    DessertActivityConfig_Reward box = new();

    [Node("Btn_Box")] MyButton Btn_Box = null!;
    [Node("Btn_Box/Box")] Figure Box = null!;
    [Node("Txt_Score")] Label Txt_Score = null!;
    [Node("Img_Get")] Node Img_Get = null!;

    /// <summary>The box that opens for it, by its template. It wears the same skin.</summary>
    public string Opening { get; set; } = "spine_ui_meiriqiandaolihe";

    public void Hold(DessertActivityConfig_Reward box) => this.box = box;

    public void Show(int plates)
    {
        Txt_Score.Text = $"{box.count}";
        Img_Get.IsActive = plates >= box.count;
        Txt_Score.Node.IsActive = !Img_Get.IsActive;
        Util.PlaySpine(Box, Img_Get.IsActive ? "open_breath" : "breath", loop: true, skipIfSame: true);
    }

    /// <summary>The box as it leaves the bar.</summary>
    public DessertAwardBoxOpenData Open(string reward) =>
        new(Opening) { SkinName = Box.Skin ?? "", Awards = CommonHelper.ConvertAwards(reward), BoxFlyStartPos = Box.Node.WorldPosition };

    protected override void Started() => Btn_Box.Clicked += () =>
    {
        if (!Img_Get.IsActive)
            Permanent_AwardPreview.instance.Show(new PermanentAwardData { AwardStr = box.reward, Dir = EAwardPreviewPos.Down, WorldPos = Node.WorldPosition });
    };
}

/// <summary>The box that plates have filled. It opens over the kitchen.</summary>
public sealed class DessertAwardBoxOpenData : GiftBoxOpenDataBase
{
    public DessertAwardBoxOpenData(string figure) => (AwardBoxSpineName, IsFlyInPageCity, FromePage) = (figure, false, nameof(Page_DessertActivityCook));

    public override string AwardBoxSpineName { get; }
    public override EAwardBoxType AwardBoxType => EAwardBoxType.DessertAwardBox;
    public override string BoxSpineStartName => "breath";
    public override float BoxSpineStartScale => 0.2f;
}
