using System.Numerics;

namespace Hedgerow;

/// <summary>Position of the bubble relative to the pressed element.</summary>
public enum EAwardPreviewPos { Up, Down, Left, Right }

/// <summary>How the awards are divided into rows.</summary>
public enum EAwardPreviewType { MedalActivity, CollecteActivity, PassActivity }

/// <summary>The content and position of the preview bubble.</summary>
public sealed class PermanentAwardData
{
    /// <summary>World height below which an element has its bubble above it.</summary>
    const float UpwardBubbleLimit = -3;

    /// <summary>The value of <see cref="WidthArea"/> for the awards of stages.</summary>
    const float StageArea = 465;

    /// <summary>The awards as text.</summary>
    public string AwardStr = "";

    /// <summary>Images that aren't awards, used if there are no awards.</summary>
    public List<NotAwardObjData>? NotAwardDataList;

    /// <summary>World position of the pressed element.</summary>
    public Vector2 WorldPos;
    public EAwardPreviewPos Dir;
    public EAwardPreviewType Type;

    /// <summary>Localisation key of the text above the images.</summary>
    public string Text = "";
    public object?[] param = [];

    /// <summary>Minimum width of the bubble.</summary>
    public float Width;

    /// <summary>World offset of a bubble that is above or below the element.</summary>
    public Vector2 Offset;

    /// <summary>Maximum distance of the bubble's edges from the centre of the screen. 0 allows the whole screen.</summary>
    public float WidthArea;

    /// <summary>Vertical adjustment of the images below the text. Smaller values move them up, closer to the text.</summary>
    public float Dis = -35;

    /// <summary>Additional height of the bubble.</summary>
    public float Height;

    /// <summary>Returns the side of an element on which its bubble opens towards the centre of the screen.</summary>
    public static EAwardPreviewPos SideOf(Node element) => element.WorldPosition.Y < UpwardBubbleLimit ? EAwardPreviewPos.Up : EAwardPreviewPos.Down;

    /// <summary>Creates the bubble for a stage of an event: it shows what the stage's box contains, or explains any other award.</summary>
    /// <param name="stage">The pressed element.</param>
    /// <param name="award">The widget of the award, which contains the places for a bubble above and below it.</param>
    /// <param name="text">Localisation key of the explanation.</param>
    /// <param name="textWidth">Minimum width of a bubble with an explanation.</param>
    public static PermanentAwardData OfStage(Node stage, Node award, AwardBoxBaseData prize, EAwardPreviewType type, string text, float textWidth)
    {
        EAwardPreviewPos side = SideOf(stage);
        var bubble = new PermanentAwardData
        {
            Type = type,
            Dir = side,
            WorldPos = award.Find(side == EAwardPreviewPos.Up ? "Tran_Up" : "Tran_Down")!.WorldPosition,
            WidthArea = StageArea,
        };
        if (prize.award_type.Length > 0) bubble.AwardStr = prize.award;
        else (bubble.Text, bubble.Width, bubble.Dis) = (text, textWidth, -45);
        return bubble;
    }
}
