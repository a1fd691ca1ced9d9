/*
 * Spins a wheel for about a second, stops it at a given sector and measures each step, so that the
 * final angle and a smooth slowdown are checked together.
 */
namespace Hedgerow.Tests;

public sealed class WheelTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(7)]
    public void The_wheel_stops_with_the_drawn_sector_on_top_and_never_jumps(int place)
    {
        SpinWheelHandler wheel = new Node("Wheel").Add(new SpinWheelHandler());
        bool hasEnded = false;
        wheel.EndSpinHandler = () => hasEnded = true;
        float before = 0, speed = 0, sharpest = 0;
        wheel.StartSpin(1);
        game.Run(1.05);
        wheel.StopSpin(360 - 45 * place, 0.5f);
        for (int step = 0; step < 500 && !hasEnded; step++)
        {
            before = wheel.Angle;
            game.Run();
            // Adding 360 keeps the turn positive across zero: from 350 to 10 gives 20.
            float turned = (wheel.Angle - before + 360) % 360;
            if (step > 0) sharpest = MathF.Max(sharpest, MathF.Abs(turned - speed));
            speed = turned;
        }
        Assert.True(hasEnded);
        // Place 0 asks for 360, which the wheel reports as 0.
        Assert.Equal((360 - 45 * place) % 360, wheel.Angle);
        Assert.InRange(sharpest, 0, 1);
    }
}
