using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Flights of matched pieces to the places where they count.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>Flies an item from an element to the counter of a goal. Without <paramref name="onArrive"/>, the item returns to the pool there.</summary>
    public void HandlePieceFlyToMission(Node node, MissionTypeEnum missionType, float targetScale, Action? onArrive = null, bool isLifted = true)
    {
        if (CounterOf(missionType) is { } counter)
            Battle.Flights.Start([new BattlePiecesFlyData(node, counter) { TargetScale = targetScale, OnComplete = onArrive, SetSortingOrder = isLifted }]);
    }

    /// <summary>Sends a copy of a piece to each place where it counts.</summary>
    static void Collect(SinglePiecesMatchData data, List<BattlePiecesFlyData> flights)
    {
        Pieces pieces = data.Pieces;
        if (pieces.MatchCompleteSkillCollect)
        {
            bool isSpecial = pieces.PiecesType != PiecesType_None && !pieces.isEffectNone();
            if (!isSpecial && Battle.CurrentBattleUIData.SkillCollectionPosObj is { } bar) Add(new SkillBarTarget(bar.WorldPosition));
            else MessageDispatcher.SendMessage(null, DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY, Battle.SkillTurnCount);
        }
        if (pieces.MatchCompleteMission)
        {
            // A piece that has just become special has lost its colour.
            MissionTypeEnum mission = MissionOf(pieces.PiecesType == PiecesType_None ? data.PiecesType : pieces.PiecesType);
            bool flies = data.IsFly && !pieces.MatchCompleteSkillCollect;
            // On a double box, a piece counts twice, so two copies fly.
            for (int left = IsOnDoubleBox(pieces) ? 2 : 1; left > 0; left--)
            {
                if (!flies) MissionCounterTarget.Report(mission, hasFlown: false);
                else if (CounterOf(mission) is { } counter) Add(counter);
            }
        }
        if (data.CompleteElementCollectID != 0 && Battle.GetElementObject(data.CompleteElementCollectID) is { } view
            && view.Get<BattlePiecesBase>() is { } collector)
            Add(new CollectorTarget(collector, view, view.Uses));

        // The piece itself belongs to the rules, so a copy flies.
        void Add(FlightTarget target)
        {
            Node copy = Battle.CreateTempPieces(data.PiecesType, data.PiecesPos);
            flights.Add(new BattlePiecesFlyData(copy, target) { Delay = data.Delay, Nudge = NudgeOf(pieces) });
        }
    }

    static bool IsOnDoubleBox(Pieces pieces) => GameDirector.getInstance().itemsAtColumnRow(pieces.Column, pieces.Row)?.isHaveFixedItem(Ele_DoubleBox) == true;

    static MissionCounterTarget? CounterOf(MissionTypeEnum mission) =>
        BattleHelper.GetMissionNode(mission) is { } counter ? new MissionCounterTarget(mission, counter.WorldPosition) : null;

    /// <summary>Gets the movement before the flight: pieces that leave through an exit at the side of the board first move out of it.</summary>
    static Vector2 NudgeOf(Pieces pieces)
    {
        if (!pieces.isCollectionTypePieces()) return Vector2.Zero;
        CoordinateInt fall = GameDirector.getInstance().getMoveDiretionAtTile(pieces.Column, pieces.Row);
        return BattleHelper.IsDown(fall) ? Vector2.Zero : new Vector2(fall.column * Cof_TileWidth, fall.row * Cof_TileHeight) / 2;
    }
}
