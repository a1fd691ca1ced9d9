using System.Numerics;

namespace Hedgerow;

/// <summary>A score that rises from the board and fades.</summary>
public sealed class ScoreAnimation : Component
{
    const float WaitTime = 0.5f, RiseTime = 0.3f, Height = 1;

    Action? _onAnimationComplete;

    /// <summary>Shows the score for a moment, then makes it rise. Restarts if it is already shown.</summary>
    public void PlayScoreAnimation(Action? onComplete = null)
    {
        StopScoreAnimation();
        _onAnimationComplete = onComplete;
        Node.Alpha = 1;
        Tween.Delay(Node, WaitTime, DoPlayScoreAnimation);
    }

    /// <summary>Stops without calling back.</summary>
    public void StopScoreAnimation() => Node.World.Tweens.KillAll(Node);

    public void DoPlayScoreAnimation()
    {
        Node.FadeTo(0, RiseTime);
        Node.MoveBy(new Vector2(0, Height), RiseTime).OnDone(() => _onAnimationComplete?.Invoke());
    }
}
