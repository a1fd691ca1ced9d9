using MatchThree;

namespace Hedgerow;

/// <summary>A goal with its required number, or a tick if it is met.</summary>
public sealed class Sol_LevelTarget : GoalWidget
{
    [Node("Txt_TargetCount")] Label Txt_TargetCount = null!;
    [Node("Txt_TargetCount_Resurgence")] Label Txt_TargetCount_Resurgence = null!;
    [Node("Img_Complete")] Node Img_Complete = null!;

    public void InitData(MissionTypeEnum missionType, int count)
    {
        Txt_TargetCount.SetSimpleStr($"{count}");
        Txt_TargetCount_Resurgence.SetSimpleStr($"{count}");
        Img_Complete.IsActive = false;
        LoadIcon(missionType);
    }

    public void ShowCompleteImage(bool isOn)
    {
        Img_Complete.IsActive = isOn;
        if (isOn) Txt_TargetCount.Node.IsActive = Txt_TargetCount_Resurgence.Node.IsActive = false;
    }

    /// <summary>Shows the missing number, for the offer to continue, or the required number.</summary>
    public void ShowResurgenceInfo(bool isOn)
    {
        Txt_TargetCount_Resurgence.Node.IsActive = isOn;
        Txt_TargetCount.Node.IsActive = !isOn;
    }
}
