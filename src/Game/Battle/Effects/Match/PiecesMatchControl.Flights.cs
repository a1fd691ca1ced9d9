using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>What a curtain or the like must tell and hear, so that pieces can fly into it.</summary>
public interface IPiecesCollector
{
    Vector2 PiecesFlyTargetPos { get; }

    /// <summary>A piece has arrived.</summary>
    void OnPiecesCollect();
}

/// <summary>Matched pieces that count for something fly there.</summary>
public sealed partial class PiecesMatchControl
{
    const float MissionScale = 0.8f, CollectionScale = 0.7f, CurtainScale = 1, DrillScale = 0.6f;

    /// <summary>When a piece has left the board and may pass over the page.</summary>
    const float LeaveBoardTime = 0.144f;

    const int OverPageOrder = 10;
    const float NudgeTime = FRAME_TIME * 10;

    void HandlePieceFlyToMission(List<SinglePiecesMatchData> datas, bool flyTogether) => StartFlights(datas, flyTogether, (data, index) =>
    {
        MissionTypeEnum mission = MissionOf(data.PiecesType);
        bool isCoin = data.PiecesType == PiecesType_Coin;
        if (!data.IsFly)
        {
            Tell(isCoin ? DispatcherName.BATTLE_SINGLE_MISSION_ADD : DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, mission);
            return null;
        }
        if (Battle.CurrentBattleUIData.GetMissionObj(mission) is not { } counter) return null;
        return Copy(data, index, EBattleFlyType.MissionFly, counter.WorldPosition, MissionScale,
            () => Tell(isCoin ? DispatcherName.BATTLE_SINGLE_MISSION_ADD : DispatcherName.BATTLE_SINGLE_MISSION_UPDATE, mission), mission, data.Pieces);
    });

    void HandlePieceFlyToCollection(List<SinglePiecesMatchData> datas, bool flyTogether) => StartFlights(datas, flyTogether, (data, index) =>
    {
        if (!data.IsFly)
        {
            Tell(DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY, Battle.SkillTurnCount);
            return null;
        }
        if (Battle.CurrentBattleUIData.SkillCollectionPosObj is not { } goal) return null;
        return Copy(data, index, EBattleFlyType.CollectionFly, goal.WorldPosition, CollectionScale,
            () => Tell(DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE, Battle.SkillTurnCount));
    });

    void HandlePieceFlyToCurtain(List<SinglePiecesMatchData> datas, bool flyTogether) => StartFlights(datas, flyTogether, (data, index) =>
    {
        if (Battle.GetElementObject(data.CompleteElementCollectID)?.Get<IPiecesCollector>() is { } collector)
        {
            bool isDrill = data.CompleteElementCollectType == Ele_Drill;
            return Copy(data, index, isDrill ? EBattleFlyType.DrillFly : EBattleFlyType.CurtainFly, collector.PiecesFlyTargetPos, isDrill ? DrillScale : CurtainScale, collector.OnPiecesCollect);
        }
        LogUtil.LogError($"HandlePieceFlyToCurtain error,{data.CompleteElementCollectID} do not exist in _elementObjectCache!");
        return null;
    });

    /// <summary>Flies something that an element has made to the counter of a goal.</summary>
    public void HandlePieceFlyToMission(
        EBattleFlyType flyType, Node node, MissionTypeEnum missionType, float targetScale, float delay = 0,
        Action? onComplete = null, bool setSortingOrder = true, bool despawn = true)
    {
        LogUtil.LogFormat("HandlePieceFlyToMission,flyType = {0},delay = {1}，missionType = {2},targetScale = {3},delay = {4}", flyType, delay, missionType, targetScale, delay);
        if (!Battle.CurrentBattleUIData.MissionDic.TryGetValue(missionType, out Node? counter))
        {
            LogUtil.LogError($"处理棋子飞向目标动画错误，{missionType}不是本局目标");
            return;
        }
        HandlePieceFly([new BattlePiecesFlyData
        {
            BattleFlyType = flyType,
            FlyObj = node,
            Delay = delay,
            TargetScale = targetScale,
            MissionType = missionType,
            TargetPos = counter.WorldPosition,
            SetSortingOrder = setSortingOrder,
            Despwan = despawn,
            OnComplete = () =>
            {
                Tell(DispatcherName.BATTLE_SINGLE_MISSION_UPDATE, missionType);
                onComplete?.Invoke();
            },
        }]);
    }

    /// <summary>Sends things that were taken together on their way to one target.</summary>
    public void HandlePieceFly(List<BattlePiecesFlyData> flights)
    {
        int sideways = flights.FindIndex(LeavesSideways);
        if (sideways >= 0)
        {
            HandleCollectionPiecesFly(flights[sideways]);
            flights.RemoveAt(sideways);
        }
        if (flights.Count == 0) return;
        foreach (BattlePiecesFlyData flight in flights) SetLayers(flight);

        CollectMoveBase mover = flights[0].BattleFlyType switch
        {
            EBattleFlyType.CurtainFly => Battle.PiecesFlyHandler_Curtain,
            EBattleFlyType.DrillFly => Battle.PiecesFlyHandler_Drill,
            _ => Battle.PiecesFlyHandler,
        };
        Vector2 target = flights[0].TargetPos;
        if (!flights.Exists(static flight => flight.Delay > 0))
        {
            foreach (BattlePiecesFlyData flight in flights) Lift(flight.FlyObj);
            mover.HandleCollectAnimation(flights[0].MissionType, flights.ConvertAll(static flight => flight.FlyObj), target, node => OnPiecesFlyComplete(flights, node), flights[0].TargetScale);
            return;
        }
        foreach (BattlePiecesFlyData flight in flights)
        {
            // What waits would hide the place that it flies from.
            flight.FlyObj.IsActive = flight.Delay <= 0;
            After(flight.Delay, () =>
            {
                flight.FlyObj.IsActive = true;
                Lift(flight.FlyObj);
                mover.HandleCollectAnimation(flight.MissionType, [flight.FlyObj], target, node => OnPiecesFlyComplete(flights, node), flight.TargetScale);
            });
        }
    }

    void Tell(string message, object data) => MessageDispatcher.SendMessage(this, message, data);

    void StartFlights(List<SinglePiecesMatchData> datas, bool flyTogether, Func<SinglePiecesMatchData, int, BattlePiecesFlyData?> start)
    {
        List<BattlePiecesFlyData> flights = [];
        for (int i = 0; i < datas.Count; i++)
            if (start(datas[i], i) is { } flight) flights.Add(flight);
        if (flights.Count == 0) return;
        if (flyTogether) HandlePieceFly(flights);
        else foreach (BattlePiecesFlyData flight in flights) HandlePieceFly([flight]);
    }

    /// <summary>The piece itself belongs to the rules, so a copy of it flies.</summary>
    static BattlePiecesFlyData Copy(
        SinglePiecesMatchData data, int index, EBattleFlyType flyType, Vector2 target, float scale, Action onArrive,
        MissionTypeEnum mission = Mission_None, Pieces? pieces = null) => new()
        {
            BattleFlyType = flyType,
            FlyObj = Battle.CreateTempPieces(data.PiecesType, data.PiecesPos),
            TargetPos = target,
            TargetScale = scale,
            Delay = data.Delay,
            SortingOrderOffset = index,
            MissionType = mission,
            Pieces = pieces,
            OnComplete = onArrive,
        };

    /// <summary>A piece jumps off its cell before it sinks.</summary>
    static void Lift(Node node) => node.Get<BattlePieces>()?.PlayCommonAnimation("Ani_Pieces_Lift");

    /// <summary>Pieces that leave through an exit at the side of the board first move out of it.</summary>
    static bool LeavesSideways(BattlePiecesFlyData flight) =>
        flight.Pieces is { } pieces && pieces.isCollectionTypePieces()
        && !BattleHelper.IsDown(GameDirector.getInstance().getMoveDiretionAtTile(pieces.Column, pieces.Row));

    void HandleCollectionPiecesFly(BattlePiecesFlyData flight)
    {
        LogUtil.LogFormat("HandleCollectionPiecesFly,data = {0}", flight);
        Pieces pieces = flight.Pieces!;
        CoordinateInt direction = GameDirector.getInstance().getMoveDiretionAtTile(pieces.Column, pieces.Row);
        bool isStraight = BattleHelper.IsTop(direction) || BattleHelper.IsLeft(direction) || BattleHelper.IsRight(direction);
        Vector2 nudge = isStraight ? new Vector2(direction.column * Cof_TileWidth, direction.row * Cof_TileHeight) / 2 : Vector2.Zero;
        SetLayers(flight);
        flight.FlyObj.MoveBy(nudge, NudgeTime).Ease(Eases.InQuad).OnDone(() => Battle.PiecesFlyHandler.HandleCollectAnimation(
            flight.MissionType, [flight.FlyObj], flight.TargetPos, node => OnPiecesFlyComplete([flight], node), flight.TargetScale));
    }

    static void SetLayers(BattlePiecesFlyData flight)
    {
        if (!flight.SetSortingOrder) return;
        Node node = flight.FlyObj;
        int uses = node.Uses, offset = flight.SortingOrderOffset;
        BattleHelper.SetRendererSortingOrder(node, (int)EBattleOrderInLayer.Pieces_StartFly * 10 + offset, multiply: false);
        After(LeaveBoardTime, () =>
        {
            if (node.Uses == uses) BattleHelper.SetRendererSortingOrder(node, Battle.CurrentBattleUIData.SortingOrder + offset + OverPageOrder, multiply: false);
        });
    }

    static void OnPiecesFlyComplete(List<BattlePiecesFlyData> flights, Node node)
    {
        if (flights.Find(flight => flight.FlyObj == node) is not { } arrived) return;
        if (arrived.Despwan) Pool.DespawnGameObject(node);
        arrived.OnComplete?.Invoke();
    }
}
