/*
 * Builds icons for the goals of the level on a panel, then hands those icons over to the counters
 * of the battle page. InitData starts the animations and a timer for Leave, and a press may call
 * Leave sooner. Leave looks up the counters in CurrentBattleUIData, so that data must be loaded by
 * then.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A banner that drops in and shows the goals of the level. After some seconds or a tap, they fly to their counters while the board fills.</summary>
public sealed class Page_BattleLevelStart : MyUIBase
{
    /// <summary>
    /// Leave starts after 2 - 0.36 = 1.64 seconds, so without a press the icons land at 2 seconds.
    /// </summary>
    const float TIME_TARGET_APPEAR = 0.7f, TIME_SHADE_DISAPPEAR = 2;
    const float Above = 3000;

    /// <summary>The goals pop up one after another when the banner has dropped in.</summary>
    const float FirstGoalTime = 0.24f, NextGoalTime = 0.09f, GoalTime = 0.3f;

    /// <summary>Seconds that the goals take to fly to their counters.</summary>
    const float FlightTime = 0.36f;

    readonly List<Sol_Target_LevelStart> goals = [];

    [Node("SafePanel/Tran_Move")] Node Tran_Move = null!;
    [Node("SafePanel/Tran_Move/Tran_TargetList")] Node Tran_TargetList = null!;

    public Page_BattleLevelStart()
    {
        IsShowShade = IsPlayShadeInAnimation = IsPlayShadeOutAnimation = true;
        ShadeOutTime = FlightTime;
        LoadScene = ESceneType.BattleScene;
    }

    public override EWindowType WindowType => EWindowType.Popup;

    public override void InitData(object?[]? args)
    {
        if (BattleManager.instance.BattleData.LevelType == ELevelType.Difficult) HardLevelStyle.Apply(Node);
        LoadTargetInfo();
        Tran_Move.Position = new Vector2(0, Above);
        Tran_Move.MoveTo(Vector2.Zero, TIME_TARGET_APPEAR).Ease(Eases.OutBack);
        Delay(TIME_SHADE_DISAPPEAR - FlightTime, Leave);
    }

    protected override void HandleOnScreenClick()
    {
        if (AcceptsPresses) Leave();
    }

    void LoadTargetInfo()
    {
        Tran_TargetList.DestroyChildren();
        float wait = FirstGoalTime;
        foreach ((MissionTypeEnum type, int count) in BattleHelper.GetCurrentLevelRuntimeData()!.MissionDatas)
        {
            if (Sol_Target_LevelStart.Initialization(Tran_TargetList) is not { } goal) continue;
            goals.Add(goal);
            goal.InitData(type, count);
            // Invisible until its turn: the first three goals start to grow at 0.24, 0.33 and 0.42
            // seconds.
            goal.Node.Scale = Vector2.Zero;
            goal.Node.ScaleTo(1, GoalTime).Ease(Eases.OutBack).After(wait);
            wait += NextGoalTime;
        }
    }

    void Leave()
    {
        // A press and the timer can both get here. A second run would fill the board again.
        if (IsClosing) return;
        foreach (Sol_Target_LevelStart goal in goals)
        {
            Node icon = goal.Node, counter = BattleManager.instance.CurrentBattleUIData.MissionDic[goal.MissionType];
            // Leaves the banner first, which would otherwise carry the icon up with it.
            icon.SetParent(Node);
            icon.MoveToWorld(counter.WorldPosition, FlightTime).Ease(Eases.InOutQuad).OnDone(() => counter.GetAbove<Sol_Target_BattleMain>()?.DoTargetHitAni());
            // Ends at the counter's width: an icon 120 wide and a counter 60 wide give a scale of
            // 0.5.
            icon.ScaleTo(counter.Box!.Width / goal.Icon.Node.Box!.Width, FlightTime).Ease(Eases.InQuad);
        }
        Tran_Move.MoveTo(new Vector2(0, Above), FlightTime).Ease(Eases.InQuad);
        BattleManager.instance.FillBoard();
        ReturnBack();
    }
}
