namespace Hedgerow;

/// <summary>The badge of the double bonus, which can turn to either side.</summary>
public sealed class Sol_DoubleBuff : Component, IWidget
{
    [Node("Tran_Ani")] Node Tran_Ani = null!;
    [Node("Tran_Ani/Img_Icon")] public Image Img_Icon = null!;

    public void ShowTurnLeftAni(Action? callBack = null) => Util.PlayAnimation(Tran_Ani, "Sol_DoubleBuff_r_Ani", callBack);

    public void ShowTurnRightAni(Action? callBack = null) => Util.PlayAnimation(Tran_Ani, "Sol_DoubleBuff_l_Ani", callBack);
}
