using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A banner that drops in, shows the goals of the level, and leaves by itself.</summary>
public sealed class Page_BattleLevelStart : MyUIBase
{
    const float TIME_TARGET_APPEAR = 0.7f, TIME_TARGET_STAY = 1, TIME_TARGET_DISAPPEAR = 1, TIME_SHADE_DISAPPEAR = 2;
    const float Above = 3000;

    /// <summary>The goals pop up one after the other when the banner has come down.</summary>
    const float FirstGoalTime = 0.36f, NextGoalTime = 0.09f, GoalTime = 0.3f;

    [Node("SafePanel/Tran_Move")] Node Tran_Move = null!;
    [Node("SafePanel/Tran_Move/Tran_TargetList")] Node Tran_TargetList = null!;

    public Page_BattleLevelStart() => IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        LoadTargetInfo();
        Tran_Move.Position = new Vector2(0, Above);
        new Sequence(Node)
            .Append(Tran_Move.MoveTo(Vector2.Zero, TIME_TARGET_APPEAR).Ease(Eases.OutBack))
            .Wait(TIME_TARGET_STAY)
            .Append(Tran_Move.MoveTo(new Vector2(0, Above), TIME_TARGET_DISAPPEAR).Ease(Eases.OutBack));
        Delay(TIME_SHADE_DISAPPEAR, () => ReturnBack());
    }

    void LoadTargetInfo()
    {
        Tran_TargetList.DestroyChildren();
        float wait = FirstGoalTime;
        foreach ((MissionTypeEnum type, int count) in BattleHelper.GetCurrentLevelRuntimeData()!.MissionDatas)
        {
            if (Sol_Target_LevelStart.Initialization("Sol_Target_LevelStart", Tran_TargetList) is not { } goal) continue;
            goal.InitData(type, count);
            goal.Node.Scale = Vector2.Zero;
            goal.Node.ScaleTo(1, GoalTime).Ease(Eases.OutBack).After(wait);
            wait += NextGoalTime;
        }
    }
}
