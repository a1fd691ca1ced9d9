namespace Hedgerow;

/// <summary>The phases of a turn of the wheel.</summary>
public enum SpinWheelStateType { None, Start, Prepared, ConstantSpeed, SpeedDown }

/// <summary>Turns its node clockwise: accelerates, keeps a constant speed, and slows down until it stops at a given angle.</summary>
public sealed class SpinWheelHandler : Component
{
    /// <summary>Minimum angle that the wheel turns while it slows down, in degrees.</summary>
    const float MinRest = 780;

    float acceleateTime = 1, decelerateTime = 3;
    float time, endAngle;
    bool canStopSpin;

    /// <summary>Full speed in degrees per second.</summary>
    public int Velocity { get; set; } = 720;

    /// <summary>Called when the wheel has stopped.</summary>
    public Action? EndSpinHandler { get; set; }

    /// <summary>The current clockwise rotation in degrees, from 0 to 360.</summary>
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

    /// <summary>Starts turning from the upright position.</summary>
    public void StartSpin(float accelerationTime)
    {
        if (State != SpinWheelStateType.None) return;
        ResetData();
        acceleateTime = accelerationTime;
        State = SpinWheelStateType.Start;
    }

    /// <summary>Stops the wheel at an angle, in degrees clockwise, after some more seconds at full speed.</summary>
    public void StopSpin(float angle, float secondsLeft)
    {
        canStopSpin = true;
        endAngle = angle;
        decelerateTime = secondsLeft;
        if (State == SpinWheelStateType.Prepared) State = SpinWheelStateType.ConstantSpeed;
    }

    /// <summary>Puts the wheel upright and at rest.</summary>
    public void ResetData()
    {
        State = SpinWheelStateType.None;
        time = Angle = endAngle = 0;
        canStopSpin = false;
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

    /// <summary>Slows down from the current speed to the final angle, in as many turns as take about four seconds.</summary>
    void SlowDown()
    {
        State = SpinWheelStateType.SpeedDown;
        float start = Angle, distance = MinRest + ((endAngle - start - MinRest) % 360 + 360) % 360;
        // The ease starts at three times its average speed, so with this duration it continues at the current speed.
        Tween.Value(Node, 0, 1, 3 * distance / Velocity, share => Angle = start + distance * share).Ease(Eases.OutCubic).OnDone(() =>
        {
            Angle = endAngle;
            State = SpinWheelStateType.None;
            EndSpinHandler?.Invoke();
        });
    }
}
