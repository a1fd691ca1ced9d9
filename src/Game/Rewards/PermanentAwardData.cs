using System.Numerics;

namespace Hedgerow;

/// <summary>Where the bubble stands, seen from what was pressed.</summary>
public enum EAwardPreviewPos { Up, Down, Left, Right }

/// <summary>How the awards are parted into rows.</summary>
public enum EAwardPreviewType { MedalActivity, CollecteActivity, PassActivity }

/// <summary>What the preview bubble shall show, and where.</summary>
public sealed class PermanentAwardData
{
    /// <summary>What stands lower than this in the world has its bubble above it.</summary>
    const float LowPlace = -3;

    /// <summary>The awards as text.</summary>
    public string AwardStr = "";

    /// <summary>Pictures that are no awards, where there are none.</summary>
    public List<NotAwardObjData>? NotAwardDataList;

    /// <summary>Where the thing that was pressed stands in the world.</summary>
    public Vector2 WorldPos;
    public EAwardPreviewPos Dir;
    public EAwardPreviewType Type;

    /// <summary>Key of the words above the pictures.</summary>
    public string Text = "";
    public object?[] param = [];

    /// <summary>The bubble is at least this wide.</summary>
    public float Width;

    /// <summary>Moves a bubble that stands above or below, in the world.</summary>
    public Vector2 Offset;

    /// <summary>How far from the middle of the screen the bubble may reach; 0 is the whole screen.</summary>
    public float WidthArea;

    /// <summary>How far the pictures stand below the words; less is further.</summary>
    public float Dis = -35;

    /// <summary>Makes the bubble higher than its content.</summary>
    public float Height;

    /// <summary>The side of a thing on which its bubble opens towards the middle of the screen.</summary>
    public static EAwardPreviewPos SideOf(Node thing) => thing.WorldPosition.Y < LowPlace ? EAwardPreviewPos.Up : EAwardPreviewPos.Down;
}
