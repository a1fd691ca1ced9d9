/*
 * Asks the rules for a hint by message, catches the answer in a temporary listener and plays it as
 * a click or a swap.
 */
using Hedgerow;
using MatchThree;

namespace PictureTool;

/// <summary>Makes the move that the game would hint at.</summary>
sealed class HintedMove : MsgDispatchDelegate
{
    MatchSwap? hint;

    /// <summary>Returns false if the board currently offers no move.</summary>
    public static bool Play()
    {
        var listener = new HintedMove();
        GameDirector rules = GameDirector.getInstance();
        MsgDispatch.getInstance().registMsgReceive(listener);
        // Only an answer delivered before this call returns can count, because the listener is
        // removed right after it. Without one, hint stays null and Play returns false.
        rules.getSwapMatchInfoMsg();
        MsgDispatch.getInstance().removeMsgReceive(listener);
        MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
        if (listener.hint is not { } move) return false;
        return move.clickMatch
            ? rules.tryClickEffectPiecesMatch(move.posA.column, move.posA.row)
            : BattleManager.instance.TrySwapPieces(move.posA.column, move.posA.row, move.posB.column, move.posB.row);
    }

    public void receiveMsg(MsgDispatchType type, MsgBase msg)
    {
        if (msg is MsgSwapTipsInfo tips) hint = tips.matchSwap;
    }
}
