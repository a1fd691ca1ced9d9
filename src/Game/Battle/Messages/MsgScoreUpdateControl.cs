using MatchThree;

namespace Hedgerow;

/// <summary>Sends the old and the new score to the level page.</summary>
public sealed class MsgScoreUpdateControl : BattleMsgControlBase
{
    int _lastScore;

    public override MsgDispatchType MsgType => Msg_ScoreUpdate;

    protected override void HandleMsg(MsgBase msg)
    {
        int score = ((MsgScoreUpdate)msg).currentScore;
        MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SCORE_UPDATE, [_lastScore, score]);
        _lastScore = score;
    }

    protected override void OnGameRestart() => _lastScore = 0;
}
