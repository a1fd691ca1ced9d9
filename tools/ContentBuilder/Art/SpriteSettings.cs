using System.Numerics;
using Engine;

namespace ContentBuilder.Art;

/// <summary>
/// What a group's sprites.txt says about a sprite.
/// <code>
/// panel_popup border 70 90 70 80       # left, bottom, right, top: edges that keep their shape
/// Item_Vine   pivot 0.5,0              # point that it turns around, as a share of its size
/// star_big    density 2                # pixels for each canvas unit
/// heart       also icon_life icon_hp   # other names of the same picture
/// </code>
/// </summary>
sealed class SpriteSettings
{
    public Vector4 Border { get; private set; }
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);
    public float Density { get; private set; } = 1;
    public List<string> Aliases { get; } = [];

    /// <summary>Settings for all sprites of a group, by name.</summary>
    public static Dictionary<string, SpriteSettings> Read(string file, IEnumerable<string> sprites)
    {
        var all = sprites.ToDictionary(name => name, _ => new SpriteSettings());
        if (!File.Exists(file)) return all;
        foreach (LineReader line in LineReader.Lines(File.ReadAllText(file), file))
        {
            string name = line.Word("the sprite's name");
            if (!all.TryGetValue(name, out SpriteSettings? settings)) throw line.Error($"there is no {name}.svg in this folder");
            while (!line.AtEnd)
            {
                switch (line.Word(""))
                {
                    case "border": settings.Border = new Vector4(line.Float("left"), line.Float("bottom"), line.Float("right"), line.Float("top")); break;
                    case "pivot": settings.Pivot = line.Pair("the pivot"); break;
                    case "density": settings.Density = line.Float("the pixels a unit"); break;
                    case "also":
                        while (line.Peek is not (null or "border" or "pivot" or "density")) settings.Aliases.Add(line.Word(""));
                        break;
                    default: throw line.Error($"'{line.Last}' is none of border, pivot, density, also");
                }
            }
        }
        return all;
    }
}
