/*
 * Carries one row as plain mutable fields without logic; text starts empty, not null, and numbers
 * start at 0, so an unset number looks like an explicit 0.
 */
namespace Hedgerow;

// Table rows of the gardener's first dialogues.

public sealed class ConfigNewbieGuide
{
    public int Id, TriggerLevelId;
    public string TriggerTag = "";
    public int Order, IsOpen, ShowContinue;
    public string Character1 = "", Character1Pos = "", Character1Rotation = "",
        Character1InAni = "", Character1OutAni = "", Character1Action = "", Character2 = "";
    public string Character2Pos = "", Character2Rotation = "", Character2InAni = "",
        Character2OutAni = "", Character2Action = "", DialogPos = "", DialogInAni = "";
    public string DialogOutAni = "", Dialog = "";
    /// <summary>
    /// A whole number, unlike the positions kept as text, so it holds no fraction or second
    /// coordinate.
    /// </summary>
    public int DirPosX;
    public string DirRotation = "", StepDes = "", AudioName = "";
}
