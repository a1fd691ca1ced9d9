using MatchThree;

namespace Hedgerow;

/// <summary>A goal with how much of it is asked for, or a tick once that is reached.</summary>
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

    /// <summary>Shows what is still missing, for the offer to go on, or the usual count.</summary>
    public void ShowResurgenceInfo(bool isOn)
    {
        Txt_TargetCount_Resurgence.Node.IsActive = isOn;
        Txt_TargetCount.Node.IsActive = !isOn;
    }
}
