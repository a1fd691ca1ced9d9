namespace Hedgerow;

/// <summary>Moves a band of light across its node's visual at regular intervals.</summary>
public sealed class CustomFlowLight : Component
{
    const float SweepTime = 2, RestTime = 4;

    float time;

    protected override void Update()
    {
        time = (time + Node.World.Delta) % (SweepTime + RestTime);
        Show(time < SweepTime ? time / SweepTime : 0);
    }

    protected override void Disabled() => Show(0);

    void Show(float place)
    {
        if (Node.Get<Visual>() is { } visual) visual.Paint.Shine = place;
    }
}
