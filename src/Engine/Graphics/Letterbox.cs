namespace Engine;

/// <summary>The letterbox: a blurred picture around the game, for windows with another aspect ratio. A new picture fades in over the previous one.</summary>
public sealed class Letterbox(World world)
{
    const float ChangeTime = 0.8f, DarkTime = 0.16f, LightTime = 2;

    /// <summary>The objects that darken it at the moment, each with its amount.</summary>
    readonly Dictionary<object, float> shades = [];

    double changedAt, darkerAt, lighterAt;
    float shade, lightest, darkest;
    bool staysDark;

    /// <summary>The current picture. It has the same size as the game's background and continues it.</summary>
    public Sprite? Picture { get; private set; }

    /// <summary>The previous picture, while it is still partly visible.</summary>
    public Sprite? Former { get; private set; }

    /// <summary>How dark it is, from 0 to 1: as dark as the dimmed parts of the game. It brightens slowly,
    /// because a wide window would otherwise flash whenever the game is bright for a moment between two pages.
    /// It darkens within <see cref="DarkTime"/>, even if the game does so at once behind a full-screen page.</summary>
    public float Shade
    {
        get
        {
            float way = staysDark ? 0 : Math.Min((float)(world.RealTime - lighterAt) / LightTime, 1);
            return Math.Min(Math.Max(shade, darkest * (1 - way * way)), lightest + (float)(world.RealTime - darkerAt) / DarkTime);
        }
    }

    /// <summary>How far the current picture has faded in, from 0 to 1.</summary>
    public float Share => Math.Min((float)(world.RealTime - changedAt) / ChangeTime, 1);

    /// <summary>Sets how much an object darkens it, from 0 to 1. The highest value of all objects counts.</summary>
    public void Darken(object by, float darkness)
    {
        if (shades.GetValueOrDefault(by) == darkness) return;
        shades[by] = darkness;
        if (darkness == 0) shades.Remove(by);
        float now = 0;
        foreach (float each in shades.Values) now = Math.Max(now, each);
        if (now > shade) (lightest, darkerAt) = (Shade, world.RealTime);
        if (now < shade && shade >= Shade) (darkest, lighterAt) = (Shade, world.RealTime);
        shade = now;
    }

    /// <summary>Keeps the current darkness while a scene changes, or lets it brighten again.</summary>
    public void StayDark(bool stay) => (darkest, lighterAt, staysDark) = (Shade, world.RealTime, stay);

    public void Show(Sprite? picture)
    {
        if (picture is not null && picture != Picture) (Former, Picture, changedAt) = (Picture, picture, world.RealTime);
    }
}
