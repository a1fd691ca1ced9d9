namespace Hedgerow;

/// <summary>The state of a clock: not set yet, ticking continuously, resting, or ticking with a countdown.</summary>
public enum EClockState { None, Loop, Idle, Play }

/// <summary>The yellow alarm clock beside a countdown. It ticks whenever <see cref="SetState"/> receives a new second.</summary>
public sealed class Sol_Clock_Yellow : Component, IWidget
{
    const string LoopMotion = "Sol_Clock_Yellow_Anim_all", IdleMotion = "Sol_Clock_Yellow_Anim_idle";

    /// <summary>The tick animations, indexed by the remaining seconds modulo 4.</summary>
    static readonly string[] Ticks = ["Sol_Clock_Yellow_Anim_2", "Sol_Clock_Yellow_Anim_1", "Sol_Clock_Yellow_Anim_4", "Sol_Clock_Yellow_Anim_3"];

    long _lastSecond = -1;
    EClockState _clockState;

    /// <summary>Lets the clock tick continuously by itself, for items that last for a limited time.</summary>
    public void SetLoopState()
    {
        _clockState = EClockState.Loop;
        Play(LoopMotion);
    }

    public void ResetState()
    {
        _clockState = EClockState.Idle;
        Play(IdleMotion);
    }

    /// <summary>Ticks once if the second has changed.</summary>
    public void SetState(long second)
    {
        _clockState = EClockState.Play;
        if (second == _lastSecond) return;
        _lastSecond = second;
        if (second >= 0) Play(Ticks[second % Ticks.Length]);
    }

    protected override void Enabled()
    {
        if (_clockState == EClockState.Loop) Play(LoopMotion);
    }

    void Play(string motion)
    {
        if (Node.IsActiveInTree) Util.PlayAnimation(Node, motion);
    }
}
