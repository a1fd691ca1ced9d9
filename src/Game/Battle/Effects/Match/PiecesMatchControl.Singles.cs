using System.Numerics;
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
            LogUtil.LogError("HandlePiecesMatch error,pieces is null!");
            return;
        }
        HandlePiecesMatch([new SinglePiecesMatchData(pieces, pieces.PiecesType, CellCentre(pieces)) { Delay = delay }]);
    }

    /// <summary>Takes pieces off the board together; those that count for something fly there one after another.</summary>
    public void HandlePiecesMatch(List<SinglePiecesMatchData>? datas)
    {
        if (datas is null || datas.Count == 0)
        {
            LogUtil.LogError("HandlePiecesMatch error,datas is empty!");
            return;
        }
        if (Battle.IsSkipBattleEndAnimation) return;
        List<SinglePiecesMatchData> missions = [], collections = [], curtains = [];
        foreach (SinglePiecesMatchData data in datas) TakeOff(data, missions, collections, curtains);
        HandlePieceFlyToMission(missions, flyTogether: true);
        HandlePieceFlyToCollection(collections, flyTogether: true);
        HandlePieceFlyToCurtain(curtains, flyTogether: true);
    }

    void TakeOff(SinglePiecesMatchData data, List<SinglePiecesMatchData> missions, List<SinglePiecesMatchData> collections, List<SinglePiecesMatchData> curtains)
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
        if (burst != EBattleParticleType.None) Battle.PlayParticles(node?.WorldPosition ?? data.PiecesPos, burst);

        if (pieces.MatchCompleteSkillCollect)
        {
            if (pieces.PiecesType != PiecesType_None && !pieces.isEffectNone())
                MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SINGLE_COLLECTION_UPDATE_NO_FLY, Battle.SkillTurnCount);
            else collections.Add(data);
        }
        if (pieces.MatchCompleteMission)
        {
            if (pieces.MatchCompleteSkillCollect || pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Balloon)
                MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SINGLE_MISSION_UPDATE_NO_FLY, MissionOf(pieces.PiecesType));
            else missions.Add(data);
        }
        if (data.CompleteElementCollectID != 0) curtains.Add(data);
        if (node is not null) RemoveView(node, data, survives, level);
    }

    static EBattleParticleType BurstOf(Pieces pieces, int level)
    {
        if (pieces.EffectType == PiecesEffect_Gift) return BattleHelper.GetGiftBoxParticleType(pieces.PiecesType);
        bool bursts = pieces.EffectType == PiecesEffect_Chameleon || pieces.isBaseColorTypePieces()
            || pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell;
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
        {
            int uses = node.Uses;
            view.PlayCommonAnimation("Ani_Pieces_Disappear", () => Pool.DespawnGameObject(node, isElement: true, uses));
        }
        else Pool.DespawnGameObject(node, isElement: true);
    }

    /// <summary>Pieces that go nowhere shrink away; those that fly are replaced by their copy at once.</summary>
    static bool IsPlayPiecesDisappearAnimation(SinglePiecesMatchData data) =>
        data.IsFromMatchChain && data.PiecesType is >= PiecesType_A and <= PiecesType_F && data.Pieces.isEffectNone()
        && !data.Pieces.MatchCompleteSkillCollect && !data.Pieces.MatchCompleteMission && data.CompleteElementCollectID == 0;

    static MissionTypeEnum MissionOf(PiecesType type) => BattleHelper.GetPiecesMissionType(type, PiecesEffect_None, ItemType_None);
}
