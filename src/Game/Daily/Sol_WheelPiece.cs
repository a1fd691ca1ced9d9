namespace Hedgerow;

/// <summary>A sector of the lucky wheel with its award.</summary>
public sealed class Sol_WheelPiece : AwardObjBase, IWidget
{
    /// <summary>Angle of each sector, in degrees.</summary>
    public const float Width = 45;

    [Node("Img_Bg")] Image Img_Bg = null!;

    protected override string Picture => CoinImages.PictureOf(Award, Config);

    /// <param name="place">Zero-based index of the sector, clockwise from the top.</param>
    public void InitData(Award award, int place)
    {
        LoadData(award);
        SpriteLoader.instance.LoadSprite(Img_Bg, place % 2 == 0 ? "wheel_bg5_1" : "wheel_bg5_2");
        Node.Rotation = -Width * place;
    }
}
