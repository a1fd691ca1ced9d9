namespace Hedgerow;

/// <summary>How far a turn of the wheel has come.</summary>
public enum SpinWheelStateType { None, Start, Prepared, ConstantSpeed, SpeedDown }

/// <summary>Turns its node clockwise: faster and faster, then steadily, and softly to rest where it is told.</summary>
public sealed class SpinWheelHandler : Component
{
    /// <summary>The least that it still turns while it slows down, in degrees.</summary>
    const float ShortestRest = 780;

    float acceleateTime = 1, decelerateTime = 3;
    float time, endAngle;
    bool canStopSpin;

    /// <summary>Degrees a second at full speed.</summary>
    public int Velocity { get; set; } = 720;

    /// <summary>Called when it has come to rest.</summary>
    public Action? EndSpinHandler { get; set; }

    /// <summary>Degrees that it has turned clockwise, from 0 to 360.</summary>
    public float Angle
    {
        get;
        private set
        {
            field = value % 360;
            Node.Rotation = -field;
        }
    }

    public SpinWheelStateType State { get; private set; }

    /// <summary>Sets out from the upright position.</summary>
    public void StartSpin(float accelerationTime)
    {
        if (State != SpinWheelStateType.None) return;
        acceleateTime = accelerationTime;
        time = Angle = 0;
        canStopSpin = false;
        State = SpinWheelStateType.Start;
    }

    /// <summary>Lets it come to rest at an angle, in degrees clockwise, after some more seconds of full speed.</summary>
    public void StopSpin(float angle, float secondsLeft)
    {
        canStopSpin = true;
        endAngle = angle;
        decelerateTime = secondsLeft;
        if (State == SpinWheelStateType.Prepared) State = SpinWheelStateType.ConstantSpeed;
    }

    protected override void Update()
    {
        float delta = Node.World.Delta;
        switch (State)
        {
            case SpinWheelStateType.Start:
                time += delta;
                Turn(delta, MathF.Min(time / acceleateTime, 1));
                if (time >= acceleateTime) State = canStopSpin ? SpinWheelStateType.ConstantSpeed : SpinWheelStateType.Prepared;
                break;
            case SpinWheelStateType.Prepared:
                Turn(delta, 1);
                break;
            case SpinWheelStateType.ConstantSpeed when decelerateTime > 0:
                decelerateTime -= delta;
                Turn(delta, 1);
                break;
            case SpinWheelStateType.ConstantSpeed:
                SlowDown();
                break;
        }
    }

    void Turn(float delta, float share) => Angle += delta * share * Velocity;

    /// <summary>Slows down from the speed that it has, over as many turns as bring it to rest in about four seconds.</summary>
    void SlowDown()
    {
        State = SpinWheelStateType.SpeedDown;
        float start = Angle, distance = ShortestRest + ((endAngle - start - ShortestRest) % 360 + 360) % 360;
        // The ease begins three times as fast as it is on average.
        Tween.Value(Node, 0, 1, 3 * distance / Velocity, share => Angle = start + distance * share).Ease(Eases.OutCubic).OnDone(() =>
        {
            Angle = endAngle;
            State = SpinWheelStateType.None;
            EndSpinHandler?.Invoke();
        });
    }
}
