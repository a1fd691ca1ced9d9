using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Matched pieces that count for something fly there.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>Flies something that an element has made to the counter of a goal. What it does there may be told; else it goes back to the pool.</summary>
    public void HandlePieceFlyToMission(Node node, MissionTypeEnum missionType, float targetScale, Action? onArrive = null, bool isLifted = true)
    {
        if (GoalOf(missionType) is { } goal) Battle.Flights.Start([new Flight(node, goal) { Scale = targetScale, OnArrive = onArrive, IsLifted = isLifted }]);
    }

    /// <summary>Sends copies of a piece to all that it counts for.</summary>
    static void Collect(SinglePiecesMatchData data, List<Flight> flights)
    {
        Pieces pieces = data.Pieces;
        if (pieces.MatchCompleteSkillCollect)
        {
            bool isSpecial = pieces.PiecesType != PiecesType_None && !pieces.isEffectNone();
            if (!isSpecial && Battle.CurrentBattleUIData.SkillCollectionPosObj is { } bar) Add(new SkillGoal(bar.WorldPosition));
            else MessageDispatcher.SendMessage(null, DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY, Battle.SkillTurnCount);
        }
        if (pieces.MatchCompleteMission)
        {
            // A piece that has just become special has lost its colour.
            MissionTypeEnum mission = MissionOf(pieces.PiecesType == PiecesType_None ? data.PiecesType : pieces.PiecesType);
            bool flies = !pieces.MatchCompleteSkillCollect && pieces.PiecesType is not (PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Balloon);
            // Where a piece counts twice, two of them fly.
            for (int left = IsOnDoubleBox(pieces) ? 2 : 1; left > 0; left--)
            {
                if (!flies) MissionGoal.Tell(mission, hasFlown: false);
                else if (GoalOf(mission) is { } goal) Add(goal);
            }
        }
        if (data.CompleteElementCollectID != 0 && Battle.GetElementObject(data.CompleteElementCollectID) is { } view
            && view.Get<IPiecesCollector>() is { } collector)
            Add(new CollectorGoal(collector, view, view.Uses));

        // The piece itself belongs to the rules, so a copy of it flies.
        void Add(FlightGoal goal) =>
            flights.Add(new Flight(Battle.CreateTempPieces(data.PiecesType, data.PiecesPos), goal) { Delay = data.Delay, Nudge = NudgeOf(pieces) });
    }

    static bool IsOnDoubleBox(Pieces pieces) => GameDirector.getInstance().itemsAtColumnRow(pieces.Column, pieces.Row)?.isHaveFixedItem(Ele_DoubleBox) == true;

    static MissionGoal? GoalOf(MissionTypeEnum mission) =>
        BattleHelper.GetMissionNode(mission) is { } counter ? new MissionGoal(mission, counter.WorldPosition) : null;

    /// <summary>Pieces that leave through an exit at the side of the board first move out of it.</summary>
    static Vector2 NudgeOf(Pieces pieces)
    {
        if (!pieces.isCollectionTypePieces()) return Vector2.Zero;
        CoordinateInt fall = GameDirector.getInstance().getMoveDiretionAtTile(pieces.Column, pieces.Row);
        return BattleHelper.IsDown(fall) ? Vector2.Zero : new Vector2(fall.column * Cof_TileWidth, fall.row * Cof_TileHeight) / 2;
    }
}
