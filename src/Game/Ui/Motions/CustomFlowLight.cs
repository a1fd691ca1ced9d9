namespace Hedgerow;

/// <summary>Moves a band of light across its node's visual at regular intervals.</summary>
public sealed class CustomFlowLight : BaseMaterialMeshEffects
{
    const float SweepTime = 2, RestTime = 4;

    float time;

    /// <summary>The angle of the band in degrees: 90 is upright.</summary>
    public int Angle { get; set; } = Paint.DefaultShineAngle;

    public override void CheckAndSetMaterial() => IsEnabled = true;

    public override void CleanMaterial() => IsEnabled = false;

    protected override void Update()
    {
        time = (time + Node.World.Delta) % (SweepTime + RestTime);
        Show(time < SweepTime ? time / SweepTime : 0);
    }

    protected override void Disabled() => Show(0);

    void Show(float place)
    {
        if (Node.Get<Visual>() is { } visual) (visual.Paint.Shine, visual.Paint.ShineAngle) = (place, Angle);
    }
}
