using MatchThree;

namespace Hedgerow;

/// <summary>Single pieces that are hit: their sound, their burst, and where they go.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>Takes one piece off the board, as a blast does.</summary>
    public void HandlePiecesMatch(Pieces? pieces, float delay)
    {
        if (pieces is null)
        {
            LogUtil.LogError("No piece is named that shall leave the board");
            return;
        }
        // A fish was counted when it was made.
        if (pieces.EffectType != PiecesEffect_Fish) Battle.CheckCollectActivityItemAnimation(pieces, 1);
        HandlePiecesMatch([new SinglePiecesMatchData(pieces, pieces.PiecesType, PlaceOf(pieces)) { Delay = delay }]);
    }

    /// <summary>Takes pieces off the board together; those that count for something fly there one after another.</summary>
    public void HandlePiecesMatch(List<SinglePiecesMatchData>? datas)
    {
        if (datas is null || datas.Count == 0)
        {
            LogUtil.LogError("No pieces are named that shall leave the board");
            return;
        }
        if (Battle.IsSkipBattleEndAnimation) return;
        List<Flight> flights = [];
        foreach (SinglePiecesMatchData data in datas) TakeOff(data, flights);
        Battle.Flights.Start(flights);
    }

    void TakeOff(SinglePiecesMatchData data, List<Flight> flights)
    {
        Pieces pieces = data.Pieces;
        Node? node = Battle.GetElementObject(pieces.ObjUUID);
        DestroyColorPointEffect(pieces.ObjUUID);
        if (Battle.SelectedPiecesId == pieces.ObjUUID) Battle.HideSelectedTag();
        if (pieces.EffectType == PiecesEffect_Color)
        {
            Pool.DespawnGameObject(node, isElement: true);
            return;
        }

        // Pieces of several levels take a hit and stay.
        bool survives = pieces.isMatchStateNone();
        int level = survives ? pieces.ItemLevel : 0;
        if (BattleHelper.GetPieceAudioName(pieces.PiecesType, pieces.EffectType, ItemType_None, level) is { } sound) Sound(sound);
        EBattleParticleType burst = BurstOf(pieces, level);
        if (burst != EBattleParticleType.None) Battle.PlayParticles(data.PiecesPos, burst);

        Collect(data, flights);
        if (node is not null) RemoveView(node, data, survives, level);
    }

    static EBattleParticleType BurstOf(Pieces pieces, int level)
    {
        if (pieces.EffectType == PiecesEffect_Gift) return BattleHelper.GetGiftBoxParticleType(pieces.PiecesType);
        bool bursts = pieces.EffectType == PiecesEffect_Chameleon || pieces.isBaseColorTypePieces()
            || pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell or PiecesType_Coin;
        return bursts ? BattleHelper.GetPiecesMatchParticleType(pieces.PiecesType, pieces.EffectType, level) : EBattleParticleType.None;
    }

    static void RemoveView(Node node, SinglePiecesMatchData data, bool survives, int level)
    {
        Pieces pieces = data.Pieces;
        if (pieces.PiecesType == PiecesType_Shell) node.Get<BattlePieces>()?.PlayShellMatchAnimation(level);
        else if (survives)
        {
            if (pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut) Battle.UpdatePiecesSprite(pieces);
        }
        else if (IsPlayPiecesDisappearAnimation(data) && node.Get<BattlePieces>() is { } view)
            view.PlayCommonAnimation("Ani_Pieces_Disappear", Pool.Returning(node, isElement: true));
        else Pool.DespawnGameObject(node, isElement: true);
    }

    /// <summary>Pieces that go nowhere shrink away; those that fly are replaced by their copy at once.</summary>
    static bool IsPlayPiecesDisappearAnimation(SinglePiecesMatchData data) =>
        data.IsFromMatchChain && data.PiecesType is >= PiecesType_A and <= PiecesType_F && data.Pieces.isEffectNone()
        && !data.Pieces.MatchCompleteSkillCollect && !data.Pieces.MatchCompleteMission && data.CompleteElementCollectID == 0;

    static MissionTypeEnum MissionOf(PiecesType type) => BattleHelper.GetPiecesMissionType(type, PiecesEffect_None, ItemType_None);
}
