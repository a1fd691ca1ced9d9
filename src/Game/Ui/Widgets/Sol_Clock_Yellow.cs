namespace Hedgerow;

/// <summary>The yellow alarm clock beside a countdown. It ticks with every second that it is told.</summary>
public sealed class Sol_Clock_Yellow : Component, IWidget
{
    const string LoopMotion = "Sol_Clock_Yellow_Anim_all", IdleMotion = "Sol_Clock_Yellow_Anim_idle";

    /// <summary>The ticks by the seconds that are left, counted in fours.</summary>
    static readonly string[] Ticks = ["Sol_Clock_Yellow_Anim_2", "Sol_Clock_Yellow_Anim_1", "Sol_Clock_Yellow_Anim_4", "Sol_Clock_Yellow_Anim_3"];

    long _lastSecond = -1;
    bool isLooping;

    /// <summary>Lets it tick by itself, for things that last for a time.</summary>
    public void SetLoopState()
    {
        isLooping = true;
        Play(LoopMotion);
    }

    public void ResetState()
    {
        isLooping = false;
        Play(IdleMotion);
    }

    /// <summary>Ticks once when the seconds have changed.</summary>
    public void SetState(long second)
    {
        isLooping = false;
        if (second == _lastSecond) return;
        _lastSecond = second;
        if (second >= 0) Play(Ticks[second % Ticks.Length]);
    }

    protected override void Enabled()
    {
        if (isLooping) Play(LoopMotion);
    }

    void Play(string motion)
    {
        if (Node.IsActiveInTree) Util.PlayAnimation(Node, motion);
    }
}
