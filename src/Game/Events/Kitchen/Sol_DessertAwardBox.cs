namespace Hedgerow;

/// <summary>An award box on the progress bar: closed, with the number of plates that it requires, or open. Tapping a closed box previews its awards.</summary>
public sealed class Sol_DessertAwardBox : Component
{
    DessertActivityConfig_Reward box = new();

    [Node("Btn_Box")] MyButton Btn_Box = null!;
    [Node("Btn_Box/Box")] Figure Box = null!;
    [Node("Txt_Score")] Label Txt_Score = null!;
    [Node("Img_Get")] Node Img_Get = null!;

    /// <summary>Template of the box figure that plays the opening, in the same skin.</summary>
    public string Opening { get; set; } = "spine_ui_meiriqiandaolihe";

    public void SetBox(DessertActivityConfig_Reward box) => this.box = box;

    public void Show(int plates)
    {
        Txt_Score.Text = $"{box.count}";
        Img_Get.IsActive = plates >= box.count;
        Txt_Score.Node.IsActive = !Img_Get.IsActive;
        Util.PlaySpine(Box, Img_Get.IsActive ? "open_breath" : "breath", loop: true, skipIfSame: true);
    }

    /// <summary>Creates the data for opening the box, which starts from its position on the bar.</summary>
    public DessertAwardBoxOpenData Open(string reward) =>
        new(Opening) { SkinName = Box.Skin ?? "", Awards = CommonHelper.ConvertAwards(reward), BoxFlyStartPos = Box.Node.WorldPosition };

    protected override void Started() => Btn_Box.Clicked += () =>
    {
        if (!Img_Get.IsActive)
            Permanent_AwardPreview.instance.Show(new PermanentAwardData { AwardStr = box.reward, Dir = EAwardPreviewPos.Down, WorldPos = Node.WorldPosition });
    };
}

/// <summary>A box filled by plates, opened on top of the kitchen page.</summary>
public sealed class DessertAwardBoxOpenData : GiftBoxOpenDataBase
{
    public DessertAwardBoxOpenData(string figure) => (AwardBoxSpineName, IsFlyInPageCity, FromePage) = (figure, false, nameof(Page_DessertActivityCook));

    public override string AwardBoxSpineName { get; }
    public override EAwardBoxType AwardBoxType => EAwardBoxType.DessertAwardBox;
    public override string BoxSpineStartName => "breath";
    public override float BoxSpineStartScale => 0.2f;
}
