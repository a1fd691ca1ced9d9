namespace Engine;

/// <summary>The letterbox: what a window shows around the game where it has another shape: a calm picture, which the next one softly replaces.</summary>
public sealed class Surround(World world)
{
    const float ChangeTime = 0.8f, LightTime = 2;

    /// <summary>What darkens it now, and how much.</summary>
    readonly Dictionary<object, float> shades = [];

    double changedAt, lighterAt;
    float shade, darkest;
    bool staysDark;

    /// <summary>As large as the picture behind the game, which goes on in it.</summary>
    public Sprite? Picture { get; private set; }

    /// <summary>The one before, while it still shines through.</summary>
    public Sprite? Former { get; private set; }

    /// <summary>How dark it lies, 0 to 1: as dark as what the game covers with a shade. Its light comes back slowly,
    /// since a wide window would flash wherever the game is bright for a moment between two pages.</summary>
    public float Shade
    {
        get
        {
            float way = staysDark ? 0 : Math.Min((float)(world.RealTime - lighterAt) / LightTime, 1);
            return Math.Max(shade, darkest * (1 - way * way));
        }
    }

    /// <summary>How much of the picture is there already, 0 to 1.</summary>
    public float Share => Math.Min((float)(world.RealTime - changedAt) / ChangeTime, 1);

    /// <summary>Tells how dark something makes it, 0 to 1, until it tells otherwise. The darkest counts.</summary>
    public void Darken(object by, float darkness)
    {
        if (shades.GetValueOrDefault(by) == darkness) return;
        shades[by] = darkness;
        if (darkness == 0) shades.Remove(by);
        float now = 0;
        foreach (float each in shades.Values) now = Math.Max(now, each);
        if (now < shade && shade >= Shade) (darkest, lighterAt) = (shade, world.RealTime);
        shade = now;
    }

    /// <summary>Keeps it as dark as it is now while a scene changes, or lets the light come back.</summary>
    public void StayDark(bool stay) => (darkest, lighterAt, staysDark) = (Shade, world.RealTime, stay);

    public void Show(Sprite? picture)
    {
        if (picture is not null && picture != Picture) (Former, Picture, changedAt) = (Picture, picture, world.RealTime);
    }
}
