/*
 * Takes matched pieces off the board. A list of match data goes piece by piece through TakeOff,
 * which plays sound and burst, hands the piece to Collect and lets RemoveView update, animate or
 * pool its node. One list of flights is shared by the whole batch and started only after the last
 * piece. The overload for a single piece wraps it in a list of one and takes the same path.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Hits on single pieces: their sound, their burst, and their removal.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>Removes a piece from the board, as after an explosion.</summary>
    public void HandlePiecesMatch(Pieces? pieces, float delay)
    {
        if (pieces is null)
        {
            LogUtil.LogError("Can't remove a piece that is null");
            return;
        }
        // A fish was already counted when it was created.
        if (pieces.EffectType != PiecesEffect_Fish) Battle.CheckCollectActivityItemAnimation(pieces, 1);
        // IsFromMatchChain stays false here, so RemoveView won't play the disappear animation for
        // this piece.
        HandlePiecesMatch([new SinglePiecesMatchData(pieces, pieces.PiecesType, PlaceOf(pieces)) { Delay = delay }]);
    }

    /// <summary>Removes several pieces from the board. Those that count for a goal fly there one after another.</summary>
    public void HandlePiecesMatch(List<SinglePiecesMatchData>? datas)
    {
        if (datas is null || datas.Count == 0)
        {
            LogUtil.LogError("Can't remove pieces: none are given");
            return;
        }
        // Nothing below runs while the end animation is skipped: no sound, burst, Collect or
        // removal of a node.
        if (Battle.IsSkipBattleEndAnimation) return;
        List<BattlePiecesFlyData> flights = [];
        foreach (SinglePiecesMatchData data in datas) TakeOff(data, flights);
        Battle.Flights.Start(flights);
    }

    /// <summary>
    /// A colour piece only loses its mark, its selection and its node; it returns before sound,
    /// burst and Collect. For other pieces a missing node skips just RemoveView, so they still
    /// reach Collect.
    /// </summary>
    void TakeOff(SinglePiecesMatchData data, List<BattlePiecesFlyData> flights)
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

        // Pieces with several levels survive a hit.
        bool survives = pieces.isMatchStateNone();
        // The level picks the sound, the burst and the shell animation. A survivor with ItemLevel
        // 2 passes 2; a piece that goes passes 0, whatever its ItemLevel.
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
        // Gifts have returned above. A type outside this list gets None, and TakeOff then plays no
        // burst.
        bool bursts = pieces.EffectType == PiecesEffect_Chameleon || pieces.isBaseColorTypePieces()
            || pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell or PiecesType_Coin;
        return bursts ? BattleHelper.GetPiecesMatchParticleType(pieces.PiecesType, pieces.EffectType, level) : EBattleParticleType.None;
    }

    /// <summary>
    /// The order of the cases matters. A shell is tested first, so its node is never pooled here,
    /// even if the shell doesn't survive. Other survivors keep their node, and the disappear
    /// animation returns its node only when it completes.
    /// </summary>
    static void RemoveView(Node node, SinglePiecesMatchData data, bool survives, int level)
    {
        Pieces pieces = data.Pieces;
        if (pieces.PiecesType == PiecesType_Shell) node.Get<BattlePieces>()?.PlayShellMatchAnimation(level);
        else if (survives)
        {
            if (pieces.PiecesType is PiecesType_Liquorice or PiecesType_Walnut) Battle.UpdatePiecesSprite(pieces);
        }
        else if (IsPlayPiecesDisappearAnimation(data) && node.Get<BattlePieces>() is { } view)
            view.PlayCommonAnimation("Ani_Pieces_Disappear", Pool.CreateReturnAction(node, isElement: true));
        else Pool.DespawnGameObject(node, isElement: true);
    }

    /// <summary>Whether a piece shrinks away. A piece that flies to a target is replaced by its copy at once.</summary>
    static bool IsPlayPiecesDisappearAnimation(SinglePiecesMatchData data) =>
        data.IsFromMatchChain && data.PiecesType is >= PiecesType_A and <= PiecesType_F
        && data.Pieces.EffectType is PiecesEffect_None or PiecesEffect_Chameleon
        && !data.Pieces.MatchCompleteSkillCollect && !data.Pieces.MatchCompleteMission && data.CompleteElementCollectID == 0;

    static MissionTypeEnum MissionOf(PiecesType type) => BattleHelper.GetPiecesMissionType(type, PiecesEffect_None, ItemType_None);
}
