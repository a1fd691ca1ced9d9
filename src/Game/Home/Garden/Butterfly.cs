/*
 * Switches between flying and resting, with the sitting timer as the state: while it is above
 * zero, Update only counts it down. Otherwise the butterfly steers towards a random goal, and on
 * arrival it either sits down or picks another one.
 */
using System.Numerics;

namespace Hedgerow;

/// <summary>A butterfly that flutters within its parent's rectangle and sits down now and then.</summary>
public sealed class Butterfly : Component
{
    const float Speed = 150, Steering = 1.4f, Arrival = 30;

    /// <summary>How far it leans in the direction of its flight, in degrees.</summary>
    const float Lean = 42;

    const float SitShare = 0.45f, MinSitTime = 1.5f, MaxSitTime = 5;

    Vector2 goal, speed;
    float time, sitting;

    protected override void Started()
    {
        // A random phase keeps several butterflies from fluttering in step.
        time = Util.Random.NextSingle() * 100;
        Node.Position = RandomPosition();
        TakeOff();
    }

    protected override void Update()
    {
        float seconds = Node.World.Delta;
        if (sitting > 0)
        {
            sitting -= seconds;
            if (sitting <= 0) TakeOff();
            return;
        }
        time += seconds;
        Vector2 toGoal = goal - Node.Position;
        float distance = toGoal.Length();
        // Returning here also keeps the division by distance below away from zero.
        if (distance < Arrival)
        {
            if (Util.Random.NextSingle() < SitShare) SitDown();
            else goal = RandomPosition();
            return;
        }
        // Closes part of the gap to the wanted velocity, so turns are curved: a frame of 0.02 s
        // closes 2.8 % of it.
        speed += (toGoal / distance * Speed - speed) * Steering * seconds;
        // Butterflies don't fly in straight lines.
        var flutter = new Vector2(MathF.Sin(time * 4.3f) * 70, MathF.Sin(time * 7.9f) * 110);
        Node.Position += (speed + flutter) * seconds;
        // A sideways speed of 75 gives -21 degrees; flutter can push the lean beyond 42.
        Node.Rotation = -(speed.X + flutter.X) / Speed * Lean;
    }

    void TakeOff()
    {
        goal = RandomPosition();
        Node.Get<Figure>()?.Play("fly");
    }

    void SitDown()
    {
        // Without this, the next flight would start with the old momentum.
        speed = Vector2.Zero;
        sitting = MinSitTime + (MaxSitTime - MinSitTime) * Util.Random.NextSingle();
        Node.Get<Figure>()?.Play("rest");
    }

    Vector2 RandomPosition() => Node.Parent?.Box is { } meadow
        ? meadow.Min + meadow.Size * new Vector2(Util.Random.NextSingle(), Util.Random.NextSingle())
        : Vector2.Zero;
}
