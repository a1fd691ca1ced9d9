using MatchThree;

namespace Hedgerow;

/// <summary>Shows one goal of a level.</summary>
public abstract class GoalWidget : Component, IWidget
{
    [Node("Img_Icon")] Image Img_Icon = null!;

    public MissionTypeEnum MissionType { get; private set; }

    /// <summary>The icon of the goal, which collected pieces fly to.</summary>
    public Image Icon => Img_Icon;

    /// <param name="levelId">The level that the goal belongs to, or 0 for the current one.</param>
    protected void LoadIcon(MissionTypeEnum missionType, int levelId = 0)
    {
        MissionType = missionType;
        // An image without a sprite would be a white rectangle.
        if (BattleHelper.GetTargetSpriteName(missionType, levelId) is { } sprite) SpriteLoader.instance.LoadSprite(Img_Icon, sprite);
    }
}

/// <summary>A goal with a number.</summary>
public abstract class CountedGoal : GoalWidget
{
    [Node("Txt_Count")] Label Txt_Count = null!;

    public void InitData(MissionTypeEnum missionType, int count)
    {
        ShowCount(count);
        LoadIcon(missionType);
    }

    protected void ShowCount(int count) => Txt_Count.SetSimpleStr($"{count}");
}

/// <summary>A goal on the banner at the start of a level.</summary>
public sealed class Sol_Target_LevelStart : CountedGoal;

/// <summary>A goal that is missing in a lost level, or something else that is at stake.</summary>
public sealed class Sol_Target_Resurgence : CountedGoal
{
    public void InitData(Stake stake)
    {
        ShowCount(stake.Count);
        SpriteLoader.instance.LoadSprite(Icon, stake.Icon);
    }
}

/// <summary>A goal on the page before a level. After a defeat, it shows whether the goal was met.</summary>
public sealed class Sol_Target_LevelDetail : GoalWidget
{
    static readonly Color HardOutline = Color.Parse("5E36A9");

    [Node("Txt_Count")] Label Txt_Count = null!;
    [Node("Img_Check")] Node Img_Check = null!;
    [Node("Img_Fork")] Node Img_Fork = null!;

    public void InitData(MissionTypeEnum missionType, int count, LevelDetailData level)
    {
        if (level.LevelType == ELevelType.Difficult) Util.SetTextOutLineColor(Txt_Count, HardOutline);
        Txt_Count.SetSimpleStr($"{count}");
        LoadIcon(missionType, level.LevelId);
        Img_Check.IsActive = Img_Fork.IsActive = false;
    }

    public void SetCompleteState(bool isMet)
    {
        Txt_Count.Node.IsActive = false;
        Img_Check.IsActive = isMet;
        Img_Fork.IsActive = !isMet;
    }
}

/// <summary>A goal on the page after a win.</summary>
public sealed class Sol_Target_BattleSucess : GoalWidget
{
    public void InitData(MissionTypeEnum missionType) => LoadIcon(missionType);
}
