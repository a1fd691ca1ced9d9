namespace Hedgerow;

/// <summary>The badge of a league. The medal cup has no leagues at present.</summary>
public sealed class Sol_MedalUnionCanned : Component, IWidget
{
    /// <summary>The numbers of the last text and the last picture. They go down while the level goes up.</summary>
    const int LastName = 22, LastPicture = 4;

    static readonly string[] Outlines = ["#7b0e0e", "#084a30", "#272166", "#6b197f"];

    [Node("Img_Canned")] Image Img_Canned = null!;
    [Node("TxtPar/Txt_CannedName")] Label Txt_CannedName = null!;
    [Node("TxtPar/Txt_YourLevel")] Node Txt_YourLevel = null!;

    /// <param name="cannedLevel">The level of the league, from 0 to 3.</param>
    /// <param name="isSelf">Whether the player is in this league.</param>
    public void UpdateData(int cannedLevel, bool isSelf)
    {
        Txt_YourLevel.IsActive = isSelf;
        Txt_CannedName.SetStr($"charswitch_0{LastName - cannedLevel}");
        SpriteLoader.instance.LoadSprite(Img_Canned, $"medal_level_0{LastPicture - cannedLevel}");
        if (cannedLevel >= 0 && cannedLevel < Outlines.Length) Txt_CannedName.OutlineColor = Color.Parse(Outlines[cannedLevel]);
    }
}
