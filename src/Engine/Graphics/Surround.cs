namespace Engine;

/// <summary>The letterbox: what a window shows around the game where it has another shape: a calm picture, which the next one softly replaces.</summary>
public sealed class Surround(World world)
{
    const float ChangeTime = 0.8f;

    double changedAt;

    /// <summary>As large as the picture behind the game, which goes on in it.</summary>
    public Sprite? Picture { get; private set; }

    /// <summary>The one before, while it still shines through.</summary>
    public Sprite? Former { get; private set; }

    /// <summary>How dark it lies, 0 to 1: as dark as what the game covers with a shade.</summary>
    public float Shade { get; set; }

    /// <summary>How much of the picture is there already, 0 to 1.</summary>
    public float Share => Math.Min((float)(world.RealTime - changedAt) / ChangeTime, 1);

    public void Show(Sprite? picture)
    {
        if (picture is not null && picture != Picture) (Former, Picture, changedAt) = (Picture, picture, world.RealTime);
    }
}
