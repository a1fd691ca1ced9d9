using System.Collections;
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Colour pieces: they shoot beams at their targets and mark them, then the marked pieces burst.</summary>
public sealed partial class PiecesMatchControl
{
    /// <summary>Length of a beam at scale 1, in world units.</summary>
    const float BeamLength = 6;

    const float ChargeTime = 0.16f;

    /// <summary>Seconds that two swapped colour pieces dance before they explode.</summary>
    const float DanceTime = 1.8f;

    void HandleColorMatch(MsgColorMatch msg)
    {
        var targets = new Pieces?[msg.willMatchRecordList.Count];
        for (int i = 0; i < targets.Length; i++) targets[i] = GameDirector.getInstance().getPiecesWithID(msg.willMatchRecordList[i].piecesID);
        FireColorPiece(msg.colorPieces, targets, Cof_ColorEffectMatchEachWaitTime, Cof_ColorEffectMatchWaitTime_1 + Cof_ColorEffectMatchWaitTime_2);
    }

    void HandleColorWithNormalEffectMatch(MsgColorWithNormalEffectMatch msg) => FireColorPiece(
        msg.colorPieces, [.. msg.piecesRecordList], Cof_EffectColorWithEffectEachWaitTime,
        Cof_EffectColorWithEffectWaitTime_1 + Cof_EffectColorWithEffectWaitTime_2);

    /// <param name="gap">Seconds between two beams, as in the rules.</param>
    /// <param name="wait">Seconds that the rules wait in addition to the beams.</param>
    void FireColorPiece(Pieces colorPieces, Pieces?[] targets, float gap, float wait)
    {
        World.Current.Routines.Start(Battle.Attempt, PlayColorLineEffect(PlaceOf(colorPieces), targets, gap, wait));
        Sound("sfx_color_bomb");
        HandlePiecesMatch(colorPieces, 0);
    }

    void HandleColorMatchInProcess(MsgColorMatchInProcess msg)
    {
        if (BattleManager.ViewOf(msg.pieces) is { } view) Mark(msg.pieces, view, CellCentre(msg.pieces));
    }

    void HandleColorMatchEnd(MsgColorMatchEnd msg)
    {
        foreach (ulong id in msg.targetPiecesIDList) DestroyColorPointEffect(id);
        if (msg.targetPiecesIDList.Count > 0) Sound("sfx_color_end");
    }

    /// <summary>Turns a target into the kind of special piece that the colour piece was swapped with.</summary>
    void HandleColorWithEffectMatchInProcess(MsgColorWithNormalEffectMatchInProcess msg)
    {
        (Pieces pieces, bool willAutoMatch) = (msg.pieces, msg.willAutoMatch);
        if (BattleManager.ViewOf(pieces) is not { } view) return;
        Vector2 centre = CellCentre(pieces);
        int uses = view.Node.Uses;
        After(ChargeTime, () =>
        {
            // The piece may have exploded already.
            if (view.Node.Uses != uses || view.Pieces != pieces) return;
            Battle.UpdatePiecesSprite(pieces);
            if (!willAutoMatch) return;
            Battle.CheckCollectActivityItemAnimation(pieces, 1);
            Mark(pieces, view, centre);
        });
    }

    void HandleColorWithColorMatch(MsgColorWithColorMatch msg)
    {
        Vector2 middle = (PlaceOf(msg.piecesA) + PlaceOf(msg.piecesB)) / 2;
        PlayColorWithColorEffect(middle);
        Sound("sfx_color+color");
        HandlePiecesMatch(msg.piecesA, 0);
        HandlePiecesMatch(msg.piecesB, 0);
    }

    void PlayColorWithColorEffect(Vector2 middle)
    {
        SwapPosData swap = Battle.LastSwapPos;
        string dance = swap.Item1.Row == swap.Item2.Row ? "hecheng_heng" : "hecheng_shu";
        PlayOnce(EBattleSpineType.Spine_Chess_Color, dance, middle, EBattleOrderInLayer.Spine_Chess_Color);
        Battle.PlayParticles(middle, EBattleParticleType.Effect_ColorWithColor_Ready);
        After(DanceTime, () =>
        {
            Battle.PlayParticles(middle, EBattleParticleType.Effect_ColorWithColor_Bomb);
            Shake(3);
        });
    }

    /// <summary>Marks a piece: it trembles in a halo until it bursts.</summary>
    void Mark(Pieces pieces, BattlePieces view, Vector2 centre)
    {
        if (_colorPointEffects.ContainsKey(pieces.ObjUUID)) return;
        view.PlayShakeAnimation();
        view.ShowEfffectPiecesOutline();
        Node? light = Battle.PlayParticles(centre, EBattleParticleType.Effect_Color_Point_Start, autoDespawn: false);
        if (light is not null)
        {
            light.SetParent(view.CommonObj, keepPlace: false);
            light.Position = Vector2.Zero;
        }
        _colorPointEffects[pieces.ObjUUID] = new ColorPointEffectData(Pool.CreateReturnAction(light), view);
    }

    /// <summary>Removes the mark from a piece, if it has one, with a last spark in its colour.</summary>
    public void DestroyColorPointEffect(ulong id)
    {
        if (!_colorPointEffects.Remove(id, out ColorPointEffectData mark)) return;
        Battle.PlayParticles(mark.Pieces.Node.WorldPosition, OfColor(EBattleParticleType.Effect_Color_Final_A, mark.Pieces.Pieces?.PiecesType));
        mark.EndLight();
        mark.Pieces.HideOutline();
        mark.Pieces.StopCommonAnimation();
    }

    IEnumerator PlayColorLineEffect(Vector2 position, Pieces?[] targets, float gap, float wait)
    {
        Node? light = Pool.SpawnParticle(EBattleParticleType.Effect_Color_Start), wheel = Pool.SpawnSpine(EBattleSpineType.Spine_Chess_Color);
        Action endLight = Pool.CreateReturnAction(light), endWheel = Pool.CreateReturnAction(wheel);
        if (light is not null)
        {
            light.WorldPosition = position;
            BattleHelper.SetParticleSortingOrder(light, (int)EBattleOrderInLayer.Effect_Color_Start);
        }
        if (wheel is not null)
        {
            wheel.WorldPosition = position;
            BattleHelper.SetRendererSortingOrder(wheel, (int)EBattleOrderInLayer.Spine_Chess_Color);
            Util.PlaySpine(wheel, "out");
        }
        yield return Wait.Real(ChargeTime);
        foreach (Pieces? target in targets)
        {
            if (target is null || Battle.GetElementObject(target.ObjUUID) is not { } node) continue;
            ThrowBeam(position, node.WorldPosition, target.PiecesType);
            Sound("sfx_color_start");
            yield return Wait.Real(gap);
        }
        yield return Wait.Real(wait - ChargeTime);
        endLight();
        endWheel();
        Battle.PlayParticles(position, EBattleParticleType.Effect_Pieces_Color);
    }

    static void ThrowBeam(Vector2 from, Vector2 to, PiecesType color)
    {
        if (Battle.PlayParticles(from, OfColor(EBattleParticleType.Effect_Color_Line_A, color)) is not { } beam) return;
        Vector2 way = to - from;
        // The beam is drawn pointing left. Only its length is scaled; otherwise it would be too thin for near targets.
        beam.Rotation = Util.AngleOf(-way);
        beam.Scale = new Vector2(way.Length() / BeamLength, 1);
    }

    /// <summary>Gets the effect of a colour, from six consecutive values that start with red.</summary>
    static EBattleParticleType OfColor(EBattleParticleType red, PiecesType? type) =>
        type is >= PiecesType_A and <= PiecesType_F ? red + (type.Value - PiecesType_A) : red;
}
