using System.Numerics;

namespace Engine;

/// <summary>
/// Reads particle effects from text.
/// <code>
/// preset crumbs                    # settings that emitters in this file can start from
///   gravity -9
///
/// effect fx_petals
/// emit fx_petal fx_leaf like crumbs   # sprites, one of them chosen for each particle; [like PRESET]
///   count 14 size 0.5              # several settings per line; colours and curves take the rest of it
///   rate 20 for 1.5                # per second, after the first ones; or: rate 8 loop
///   after 0.1
///   life 0.4..0.8
///   from circle 0.3                # or ring 0.3, box 2,1; the default is a point
///   at 0,1                         # offset from the node
///   travel -9,0                    # velocity of the emitter, in units per second
///   speed 2..5
///   angle 60..120                  # the default is outwards
///   gravity -9                     # or x,y
///   drag 2
///   size 0.4..0.7
///   turn 0..360
///   spin -200..200
///   color #ffffff #ffcc00
///   grow 0:0.2 0.2:1 1:0.5         # over a particle's life, from 0 to 1
///   fade 0:1 0.7:1 1:0
///   widen 0:0 1:1                  # the width only; heighten does the height
///   glow 1
///   follow                         # particles move with the node
///   point                          # sprites turn into the direction of flight
/// </code>
/// </summary>
public static class EffectReader
{
    /// <summary>Adds the effects of one file.</summary>
    public static void Read(string text, string file, Dictionary<string, Effect> into)
    {
        var presets = new Dictionary<string, Emitter>();
        Effect? effect = null;
        Emitter? emitter = null;
        foreach (LineReader line in LineReader.Lines(text, file))
        {
            if (line.Indent > 0)
            {
                if (emitter is null) throw line.Error("this line must be below an emit or preset line");
                while (!line.AtEnd) ReadSetting(line, emitter);
                continue;
            }
            switch (line.Word("a keyword"))
            {
                case "preset":
                    emitter = presets[line.Word("the preset's name")] = new Emitter { Sprites = [] };
                    break;
                case "effect":
                    effect = new Effect(line.Word("the effect's name"));
                    if (!into.TryAdd(effect.Name, effect)) throw line.Error($"duplicate effect '{effect.Name}'");
                    emitter = null;
                    break;
                case "emit":
                    emitter = ReadEmitter(line, presets);
                    (effect ?? throw line.Error("an emit line must be below an effect line")).Emitters.Add(emitter);
                    break;
                default: throw line.Error("expected effect, emit or preset");
            }
        }
    }

    static Emitter ReadEmitter(LineReader line, Dictionary<string, Emitter> presets)
    {
        var sprites = new List<string>();
        while (!line.AtEnd && line.Peek != "like") sprites.Add(line.Word(""));
        if (sprites.Count == 0) throw line.Error("emit needs at least one sprite");
        if (!line.Take("like")) return new Emitter { Sprites = [.. sprites] };
        string name = line.Word("the preset's name");
        return presets.TryGetValue(name, out Emitter? preset)
            ? preset with { Sprites = [.. sprites] }
            : throw line.Error($"there is no preset '{name}' above this line");
    }

    static void ReadSetting(LineReader line, Emitter emitter)
    {
        string setting = line.Word("");
        switch (setting)
        {
            case "count": emitter.Count = (int)line.Float("the number"); break;
            case "rate":
                emitter.Rate = line.Float("the number per second");
                emitter.Loops = line.Take("loop");
                if (line.Take("for")) emitter.Time = line.Float("the seconds");
                break;
            case "after": emitter.Delay = line.Float("the seconds"); break;
            case "life": emitter.Life = ReadRange(line); break;
            case "from": ReadShape(line, emitter); break;
            case "at": emitter.Place = line.Pair("the place"); break;
            case "travel": emitter.Travel = line.Pair("the distance per second"); break;
            case "speed": emitter.Speed = ReadRange(line); break;
            case "angle": emitter.Angle = ReadRange(line); break;
            case "gravity": emitter.Gravity = line.Peek?.Contains(',') == true ? line.Pair("gravity") : new Vector2(0, line.Float("gravity")); break;
            case "drag": emitter.Drag = line.Float("the drag"); break;
            case "size": emitter.Size = ReadRange(line); break;
            case "turn": emitter.Turn = ReadRange(line); break;
            case "spin": emitter.Spin = ReadRange(line); break;
            case "color": emitter.Colors = ReadColors(line); break;
            case "grow": emitter.Grow = ReadCurve(line); break;
            case "fade": emitter.Fade = ReadCurve(line); break;
            case "widen": emitter.Widen = ReadCurve(line); break;
            case "heighten": emitter.Heighten = ReadCurve(line); break;
            case "glow": emitter.Glow = line.Float("the glow"); break;
            case "follow": emitter.Follows = true; break;
            case "point": emitter.Points = true; break;
            default: throw line.Error($"unknown emitter setting '{setting}'");
        }
    }

    static RandomRange ReadRange(LineReader line)
    {
        string word = line.Word("a number or a range like 1..2");
        int dots = word.IndexOf("..", StringComparison.Ordinal);
        if (dots < 0) return new RandomRange(line.ToNumber(word, "the value"), line.ToNumber(word, "the value"));
        return new RandomRange(line.ToNumber(word.AsSpan(0, dots), "the lower end"), line.ToNumber(word.AsSpan(dots + 2), "the upper end"));
    }

    static void ReadShape(LineReader line, Emitter emitter)
    {
        string shape = line.Word("the shape");
        emitter.Shape = shape switch
        {
            "circle" => EmitterShape.Circle,
            "ring" => EmitterShape.Ring,
            "box" => EmitterShape.Box,
            _ => throw line.Error($"'{shape}' is not one of circle, ring, box"),
        };
        emitter.Extent = emitter.Shape == EmitterShape.Box ? line.Pair("its size") : new Vector2(line.Float("its radius"));
    }

    static Color[] ReadColors(LineReader line)
    {
        var colors = new List<Color>();
        while (!line.AtEnd) colors.Add(Color.TryParse(line.Word(""), out Color color) ? color : throw line.Error($"'{line.Last}' is not a colour"));
        return colors.Count > 0 ? [.. colors] : throw line.Error("a colour is missing");
    }

    static Vector2[] ReadCurve(LineReader line)
    {
        var curve = new List<Vector2>();
        while (!line.AtEnd)
        {
            string[] pair = line.Word("").Split(':');
            if (pair.Length != 2) throw line.Error($"'{line.Last}' is not SHARE:VALUE");
            curve.Add(new Vector2(line.ToNumber(pair[0], "the share"), line.ToNumber(pair[1], "the value")));
        }
        return curve.Count > 0 ? [.. curve] : throw line.Error("a SHARE:VALUE is missing");
    }
}
