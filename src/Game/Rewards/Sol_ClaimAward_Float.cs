using System.Numerics;

namespace Hedgerow;

/// <summary>An award that pops up where it was claimed.</summary>
public sealed class FloatAwardData
{
    public Award Award = null!;

    /// <summary>Scale of the icon.</summary>
    public Vector2 Scale = Vector2.One;

    /// <summary>World position.</summary>
    public Vector2 Pos;
}

/// <summary>The icon of a claimed award, which pops up, rises and fades.</summary>
public sealed class Sol_ClaimAward_Float : Component, IWidget
{
    Vector2 iconSize;

    [Node("Tran_Scale")] Node Tran_Scale = null!;
    [Node("Tran_Scale/Tran_Ani")] Node Tran_Ani = null!;
    [Node("Tran_Scale/Tran_Ani/Img_Icon")] Image Img_Icon = null!;
    [Node("Tran_Scale/Tran_Ani/Txt_Count")] Label Txt_Count = null!;
    [Node("Tran_Scale/Tran_Ani/Img_Infinite")] Node Img_Infinite = null!;

    public void OnLoadedUIObj() => iconSize = Img_Icon.Node.Box!.Size;

    public void InitData(FloatAwardData data)
    {
        if (ConfigUtil.FindItem(data.Award.Id) is not { } config) return;
        Node.WorldPosition = data.Pos;
        Tran_Scale.Scale = data.Scale;
        Txt_Count.SetPropStr(data.Award);
        Img_Infinite.IsActive = config.IsInfiniteProp == 1 && config.Type != ItemType.UnlimitedLives;
        // The previous award may have used the native size of its sprite.
        Img_Icon.Node.Box!.Size = iconSize;
        bool flies = config.FloatSpriteName.Length > 0;
        SpriteLoader.instance.LoadSprite(Img_Icon, flies ? config.FloatSpriteName : config.Icon, setNativeSize: flies);
    }

    public void ShowFloatAniAndCallBack(Action<Sol_ClaimAward_Float> callBack)
    {
        GameManager.instance.Audio.PlayAudio("sfx_booster_appear");
        Util.PlayAnimation(Tran_Ani, "Sol_ClaimAward_Float_Tran_Ani", () => callBack(this));
    }
}
