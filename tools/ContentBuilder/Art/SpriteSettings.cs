using System.Numerics;
using Engine;

namespace ContentBuilder.Art;

/// <summary>
/// The settings of a sprite from its group's sprites.txt.
/// <code>
/// panel_popup border 70 90 70 80       # left, bottom, right, top: edges that aren't stretched
/// Item_Vine   pivot 0.5,0              # point that it rotates around, as a fraction of its size
/// star_big    density 2                # pixels per canvas unit
/// Pieces_*    size 98                  # width in the game, if it differs from the drawing's; * matches any ending
/// Pieces_A    halo #ff9a8a             # adds light around its shape: Pieces_A_Outline and Pieces_A_Glow
/// heart       also icon_life icon_hp   # other names of the same picture
/// </code>
/// </summary>
sealed class SpriteSettings
{
    public Vector4 Border { get; private set; }
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);
    public float Density { get; private set; } = 1;

    /// <summary>Width in canvas units, or null to keep the width of the drawing.</summary>
    public float? Width { get; private set; }

    /// <summary>The colour of the light around the shape, or null for none.</summary>
    public Color? Halo { get; private set; }

    public List<string> Aliases { get; } = [];

    /// <summary>The same settings for a picture derived from this one.</summary>
    public SpriteSettings WithoutAliases() => new() { Border = Border, Pivot = Pivot, Density = Density, Width = Width };

    /// <summary>Reads the settings of all sprites in a group, by name.</summary>
    public static Dictionary<string, SpriteSettings> Read(string file, IEnumerable<string> sprites)
    {
        var all = sprites.ToDictionary(name => name, _ => new SpriteSettings());
        if (!File.Exists(file)) return all;
        foreach (LineReader line in LineReader.Lines(File.ReadAllText(file), file))
        {
            string name = line.Word("the sprite's name");
            SpriteSettings[] named = name.EndsWith('*')
                ? [.. all.Where(item => item.Key.StartsWith(name[..^1], StringComparison.Ordinal)).Select(item => item.Value)]
                : all.TryGetValue(name, out SpriteSettings? one) ? [one] : [];
            if (named.Length == 0) throw line.Error($"there is no {name}.svg in this folder");
            while (!line.AtEnd)
            {
                Action<SpriteSettings> change = ReadSetting(line);
                foreach (SpriteSettings settings in named) change(settings);
            }
        }
        return all;
    }

    static Action<SpriteSettings> ReadSetting(LineReader line)
    {
        switch (line.Word(""))
        {
            case "border":
                var border = new Vector4(line.Float("left"), line.Float("bottom"), line.Float("right"), line.Float("top"));
                return settings => settings.Border = border;
            case "pivot":
                Vector2 pivot = line.Pair("the pivot");
                return settings => settings.Pivot = pivot;
            case "density":
                float density = line.Float("the pixels per unit");
                return settings => settings.Density = density;
            case "size":
                float width = line.Float("the width");
                return settings => settings.Width = width;
            case "halo":
                Color halo = Color.TryParse(line.Word("the colour"), out Color color) ? color : throw line.Error($"'{line.Last}' is not a colour like #ffcc00");
                return settings => settings.Halo = halo;
            case "also":
                var names = new List<string>();
                while (line.Peek is not (null or "border" or "pivot" or "density" or "size" or "halo")) names.Add(line.Word(""));
                return settings => settings.Aliases.AddRange(names);
            default: throw line.Error($"'{line.Last}' is not one of border, pivot, density, size, halo, also");
        }
    }
}
