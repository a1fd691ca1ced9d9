/*
 * Turns indented text into motion sets and figures, which accumulate in the reader's dictionaries
 * from one call to the next. Unindented lines choose the current set or figure, describe the
 * figure or start a motion, and indented lines add tracks and events to the draft of that motion.
 * The draft becomes a motion only at the next unindented line or the end of the text, and is then
 * stored in the current set. Presets are copied into a draft when it names them, so they must be
 * read before the motions that play them.
 */
using System.Numerics;

namespace Engine;

/// <summary>
/// Reads motions and figures from text.
/// <code>
/// set Page_Example                       # motions for any node that uses this set
/// motion in 0.3                          # seconds; the default is the length of its tracks
///   Frame scale 0:0 0.2:1.08 0.3:1       # path, property, time:value [ease]...
///   Frame alpha 0:0 0.1:1 linear
///   event opened 0.3
/// motion idle loop play breathe on Frame for 2.4   # a preset: [on PATH] [for SECONDS] [after SECONDS] [by STRENGTH]
///
/// figure lamp 128 128                    # a set with parts, back to front
/// part glass Item_Lamp_1 at 64,20        # sprite and position of its pivot; [in PARENT] [hidden]
/// skin red glass=Item_Lamp_2
/// </code>
/// </summary>
public sealed class MotionReader
{
    /// <summary>
    /// The keywords are the lower-case names of the enum, so a new track kind can be read here
    /// without further changes. The lookup is case-sensitive: "scale" is a property, "Scale" is
    /// taken as a path.
    /// </summary>
    static readonly Dictionary<string, TrackKind> Kinds = Enum.GetValues<TrackKind>().ToDictionary(kind => kind.ToString().ToLowerInvariant());

    /// <summary>
    /// Chained readers hold the same dictionary, not a copy, so a preset that one of them reads is
    /// visible to the others too.
    /// </summary>
    readonly Dictionary<string, Motion> presets;

    /// <summary>Creates a reader that shares the presets of another one.</summary>
    public MotionReader(MotionReader? before = null) => presets = before?.presets ?? [];

    /// <summary>
    /// The motions of a figure aren't listed here. They are reached through its own Motions.
    /// </summary>
    public Dictionary<string, MotionSet> Sets { get; } = [];
    public Dictionary<string, FigureData> Figures { get; } = [];

    /// <summary>Reads one file. Motions in the set named "presets" are available as presets to every file read after it.</summary>
    public void Read(string text, string file)
    {
        MotionSet? set = null;
        FigureData? figure = null;
        Draft? motion = null;
        foreach (LineReader line in LineReader.Lines(text, file))
        {
            if (line.Indent > 0)
            {
                if (motion is null) throw line.Error("a track must be below a motion line");
                motion.Read(line, presets);
                continue;
            }
            // The previous motion must be stored before the keyword is handled, because "set" and
            // "figure" replace the set it belongs to. This also clears the draft, so an indented
            // line below anything but a motion is an error.
            Finish();
            switch (line.Word("a keyword"))
            {
                case "set":
                    figure = null;
                    string setName = line.Word("the set's name");
                    // A set that already exists is extended, so its motions can be spread over
                    // several places or files.
                    if (!Sets.TryGetValue(setName, out set)) Sets[setName] = set = new MotionSet(setName);
                    break;
                case "figure":
                    string name = line.Word("the figure's name");
                    if (Figures.TryGetValue(name, out figure))
                    {
                        // Its parts were defined together with its picture. This file adds motions.
                        set = figure.Motions;
                        break;
                    }
                    set = new MotionSet(name);
                    figure = new FigureData { Name = name, Size = new Vector2(line.Float("width"), line.Float("height")), Motions = set };
                    Figures[name] = figure;
                    break;
                case "part":
                    (figure ?? throw line.Error("a part must be below a figure line")).Parts.Add(ReadPart(line));
                    break;
                case "skin":
                    ReadSkin(line, figure ?? throw line.Error("a skin must be below a figure line"));
                    break;
                case "motion":
                    if (set is null) throw line.Error("a motion must be below a set or figure line");
                    motion = new Draft(line, presets);
                    break;
                default: throw line.Error("expected set, figure, part, skin or motion");
            }
        }
        // The last motion has no unindented line after it that would store it.
        Finish();

        void Finish()
        {
            if (motion is null || set is null) return;
            Motion done = motion.Finish();
            // A later motion of the same name replaces the earlier one.
            set.Motions[done.Name] = done;
            // A preset is registered only once it is complete, so it can't play itself, but
            // motions further down in the same file can use it.
            if (set.Name == "presets") presets[done.Name] = done;
            motion = null;
        }
    }

    /// <summary>
    /// The options after the sprite may come in any order. Without "at" the pivot is the lower left
    /// corner. The parent's name isn't checked here; Figure looks it up among all parts, so it may
    /// be defined further down.
    /// </summary>
    static FigurePart ReadPart(LineReader line)
    {
        string name = line.Word("the part's name"), sprite = line.Word("its sprite");
        Vector2 pivot = default;
        string? parent = null;
        bool hidden = false;
        while (!line.AtEnd)
        {
            switch (line.Word(""))
            {
                case "at": pivot = line.Pair("the pivot"); break;
                case "in": parent = line.Word("its parent part"); break;
                case "hidden": hidden = true; break;
                default: throw line.Error($"'{line.Last}' is not one of at, in, hidden");
            }
        }
        return new FigurePart(name, sprite, pivot, parent, hidden);
    }

    static void ReadSkin(LineReader line, FigureData figure)
    {
        string name = line.Word("the skin's name");
        var look = new Dictionary<string, string>();
        while (!line.AtEnd)
        {
            string[] pair = line.Word("").Split('=');
            // Skins must come after the parts they change, since names are checked against the
            // parts read so far.
            if (pair.Length != 2 || !figure.Parts.Exists(part => part.Name == pair[0])) throw line.Error($"'{line.Last}' is not PART=SPRITE of a part above");
            look[pair[0]] = pair[1];
        }
        figure.Skins[name] = look;
    }

    /// <summary>A motion that is still being read.</summary>
    sealed class Draft
    {
        readonly string name;
        readonly List<Track> tracks = [];
        readonly List<MotionEvent> events = [];
        readonly bool loops;
        /// <summary>
        /// 0 means that no length was given, and Finish then derives it.
        /// </summary>
        readonly float length;

        public Draft(LineReader line, Dictionary<string, Motion> presets)
        {
            name = line.Word("the motion's name");
            // A leading digit tells a length from a property or path. The order is fixed: length,
            // then "loop", then at most one track, event or preset on the same line.
            if (line.Peek is { } word && char.IsDigit(word[0])) length = line.Float("its length");
            loops = line.Take("loop");
            if (!line.AtEnd) Read(line, presets);
        }

        public void Read(LineReader line, Dictionary<string, Motion> presets)
        {
            if (line.Take("event"))
            {
                string happens = line.Word("the event's name");
                events.Add(new MotionEvent(line.Float("its time"), happens));
                return;
            }
            if (line.Take("play"))
            {
                AddPreset(line, presets);
                return;
            }
            string path = "", kind = line.Word("the animated property");
            // The path is optional. In "Frame alpha 0:0" the first word is no property, so it
            // becomes the path and the next word the property; in "alpha 0:0" the path stays
            // empty, which means the playing node itself.
            if (!Kinds.ContainsKey(kind)) (path, kind) = (kind, line.Word("the animated property"));
            if (!Kinds.TryGetValue(kind, out TrackKind track)) throw line.Error($"'{kind}' is not one of {string.Join(", ", Kinds.Keys)}");
            tracks.Add(new Track { Path = path == "." ? "" : path, Kind = track, Keys = ReadKeys(line, track) });
        }

        public Motion Finish()
        {
            // A given length wins even if keys lie beyond it. Otherwise the latest key or event
            // counts: keys up to 0.3 and an event at 0.5 give 0.5. ReadKeys guarantees that a
            // track has a last key.
            float end = length;
            if (end <= 0)
            {
                foreach (Track track in tracks) end = MathF.Max(end, track.Keys[^1].Time);
                foreach (MotionEvent happens in events) end = MathF.Max(end, happens.Time);
            }
            return new Motion { Name = name, Length = end, Loops = loops, Tracks = [.. tracks], Events = [.. events.OrderBy(happens => happens.Time)] };
        }

        static Track.Key[] ReadKeys(LineReader line, TrackKind kind)
        {
            var keys = new List<Track.Key>();
            while (!line.AtEnd)
            {
                string word = line.Word("");
                int colon = word.IndexOf(':');
                if (colon < 0) throw line.Error($"'{word}' is not TIME:VALUE");
                float time = line.ToNumber(word.AsSpan(0, colon), "the time");
                // Track.Apply searches the keys in order of time. Equal times are allowed and make
                // a jump: with "0.2:1 0.2:0" the value is 0 from 0.2 on.
                if (keys.Count > 0 && time < keys[^1].Time) throw line.Error($"times must be in order, but {time} follows {keys[^1].Time}");
                string text = word[(colon + 1)..];
                Ease ease = Eases.InOutSine;
                // A word without a colon is the ease of the key before it and shapes the way to
                // that key. In "0:0 0.1:1 linear" the change from 0 to 0.1 is linear.
                if (line.Peek is { } next && !next.Contains(':'))
                    ease = Eases.Find(line.Word("")) ?? throw line.Error($"there is no ease '{next}'");
                // A sprite track keeps the text as a name, because sprites switch and have no
                // value to blend.
                keys.Add(new Track.Key(time, kind == TrackKind.Sprite ? default : ReadValue(line, kind, text), ease, kind == TrackKind.Sprite ? text : null));
            }
            if (keys.Count == 0) throw line.Error("a track needs at least one TIME:VALUE");
            return [.. keys];
        }

        static Vector4 ReadValue(LineReader line, TrackKind kind, string text)
        {
            if (kind == TrackKind.Color)
                return Color.TryParse(text, out Color color) ? new Vector4(color.R, color.G, color.B, color.A) : throw line.Error($"'{text}' is not a colour");
            string[] parts = text.Split(',');
            float x = line.ToNumber(parts[0], "the value");
            // A single number for the scale applies to both axes.
            float y = parts.Length > 1 ? line.ToNumber(parts[1], "the value") : kind == TrackKind.Scale ? x : 0;
            return new Vector4(x, y, 0, 0);
        }

        /// <summary>
        /// Copies the preset's tracks and events into this motion, changed by the options. Whether
        /// the preset loops isn't taken over; only this motion's own line decides that.
        /// </summary>
        void AddPreset(LineReader line, Dictionary<string, Motion> presets)
        {
            string preset = line.Word("the preset's name");
            if (!presets.TryGetValue(preset, out Motion? source)) throw line.Error($"there is no preset '{preset}'");
            string path = "";
            float stretch = 1, delay = 0, strength = 1;
            while (!line.AtEnd)
            {
                switch (line.Word(""))
                {
                    case "on": path = line.Word("the path"); break;
                    // Turns the wanted duration into a factor for all times. A preset of 1.2
                    // seconds played "for 2.4" gets the factor 2, so with "after 0.1" its key at
                    // 0.6 moves to 1.3.
                    case "for": stretch = line.Float("the seconds") / source.Length; break;
                    case "after": delay = line.Float("the seconds"); break;
                    case "by": strength = line.Float("the strength"); break;
                    default: throw line.Error($"'{line.Last}' is not one of on, for, after, by");
                }
            }
            foreach (Track track in source.Tracks)
            {
                // The preset's paths are taken relative to the given one: "Frame" and "Icon" give
                // "Frame/Icon". Empty parts and "." are dropped, so that no stray slash remains
                // and the node itself keeps the empty path.
                tracks.Add(new Track
                {
                    Path = string.Join('/', new[] { path, track.Path }.Where(part => part is not ("" or "."))),
                    Kind = track.Kind,
                    Keys = [.. track.Keys.Select(key => key with { Time = key.Time * stretch + delay, Value = Strengthened(track.Kind, key.Value, strength) })],
                });
            }
            events.AddRange(source.Events.Select(happens => happens with { Time = happens.Time * stretch + delay }));
        }

        /// <summary>
        /// Strength scales the distance from the resting value, which is 1 for the scale and 0 for
        /// position and rotation. With 0.5, a scale of 1.08 becomes 1.04, whereas plain
        /// multiplication would shrink it to 0.54. Other kinds keep their values.
        /// </summary>
        static Vector4 Strengthened(TrackKind kind, Vector4 value, float strength) => kind switch
        {
            TrackKind.Scale => Vector4.One + (value - Vector4.One) * strength,
            TrackKind.Position or TrackKind.X or TrackKind.Y or TrackKind.Rotation => value * strength,
            _ => value,
        };
    }
}
