using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Shows the matches that the rules report, with effects and sounds.</summary>
public sealed partial class PiecesMatchControl : BattleSingletonControlBase<PiecesMatchControl>
{
    /// <summary>Seconds per frame. Most times here are counted in frames.</summary>
    public const float FRAME_TIME = 0.016f;

    /// <summary>Frames between the flash of a line piece and the start of its rockets.</summary>
    const float LINE_BOMB_WAITFPS = 8;

    /// <summary>Marks on the targets of colour pieces, by the ID of the marked piece.</summary>
    readonly Dictionary<ulong, ColorPointEffectData> _colorPointEffects = [];

    static BattleManager Battle => BattleManager.instance;
    static BattlePoolManager Pool => BattlePoolManager.instance;

    protected override void OnReceiveMsg(MsgDispatchType msgType, MsgBase msg)
    {
        switch (msg)
        {
            case MsgPiecesNormalMatch match: HandleNormalMatchChain(match); break;
            case MsgPiecesMatch match: HandlePiecesMatch(match.matchedPieces, 0); break;
            case MsgFishStartFly start: HandleFishStartFly(start); break;
            case MsgHorizontalMatch match: HandleHorizontalMatch(match); break;
            case MsgVerticalMatch match: HandleVerticalMatch(match); break;
            case MsgBombMatch match: HandleBombMatch(match); break;
            case MsgColorMatch match: HandleColorMatch(match); break;
            case MsgColorMatchInProcess match: HandleColorMatchInProcess(match); break;
            case MsgColorMatchEnd match: HandleColorMatchEnd(match); break;
            case MsgLineWithLineMatch match: HandleLineWithLineMatch(match); break;
            case MsgFishWithLineMatch match: HandleFishWithLineMatch(match); break;
            case MsgFishWithFishMatch match: HandleFishWithFishMatch(match); break;
            case MsgFishWithBombMatch match: HandleFishWithBombMatch(match); break;
            case MsgBombWithLineMatch match: HandleBombWithLineMatch(match); break;
            case MsgBombWithBombMatch match: HandleBombWithBombMatch(match); break;
            case MsgColorWithNormalEffectMatch match: HandleColorWithNormalEffectMatch(match); break;
            case MsgColorWithNormalEffectMatchInProcess match: HandleColorWithEffectMatchInProcess(match); break;
            case MsgColorWithColorMatch match: HandleColorWithColorMatch(match); break;
            case MsgBalloonBombMatch match: HandleBalloonBombMatch(match); break;
            case MsgLineMatchBroken broken: HandleLineWithMatchBroken(broken); break;
        }
    }

    protected override void OnGameOver() => _colorPointEffects.Clear();

    protected override void OnGameRestart() => _colorPointEffects.Clear();

    static Vector2 CellCentre(Pieces pieces) => BattleHelper.GetPos(pieces.Column, pieces.Row);

    /// <summary>Gets the position of a piece's view, or the centre of its cell if it has no view.</summary>
    static Vector2 PlaceOf(Pieces pieces) => Battle.GetElementObject(pieces.ObjUUID)?.WorldPosition ?? CellCentre(pieces);

    /// <summary>Calls an action later, unless the attempt at the level has ended by then.</summary>
    static void After(float seconds, Action action) => Tween.Delay(Battle.Attempt, seconds, action);

    static void Sound(string name) => GameManager.instance.Audio.PlayAudio(name);

    /// <summary>Shakes the camera, with a strength from 1 (weak) to 3.</summary>
    void Shake(int strength) => MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SHAKE_CAMERA, strength);

    /// <summary>Plays an animation of a figure once, then returns it to the pool.</summary>
    static Node? PlayOnce(EBattleSpineType type, string motion, Vector2 position, EBattleOrderInLayer order)
    {
        if (Pool.SpawnSpine(type) is not { } node) return null;
        node.WorldPosition = position;
        BattleHelper.SetRendererSortingOrder(node, (int)order);
        Util.PlaySpine(node, motion, onComplete: Pool.CreateReturnAction(node));
        return node;
    }

    /// <summary>A mark on the target of a colour piece: the action that removes its light, and the view of the marked piece.</summary>
    readonly record struct ColorPointEffectData(Action EndLight, BattlePieces Pieces);
}
