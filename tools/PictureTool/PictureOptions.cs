/*
 * Turns the command line into one record that holds a default for each option that is left out.
 * Read takes the subject and the file first and then walks through pairs of option and value,
 * converting numbers with Number and languages with LanguageOf. Invalid input of the kinds it
 * expects ends in PrintHelp, whose null result tells the caller to stop. Values with a notation of
 * their own, such as moves and touches, are only stored here.
 */
using System.Globalization;
using Hedgerow;

namespace PictureTool;

/// <summary>The command-line options: what to take a picture of, and how.</summary>
sealed record PictureOptions(string Subject, string File)
{
    /// <summary>
    /// Nothing ties this text to the code, so a new option or a changed default has to be entered
    /// here as well as in Read or the properties.
    /// </summary>
    const string Help = """
        Takes screenshots of the running game.

          dotnet run --project tools/PictureTool -c Release -- SUBJECT FILE.png [options]
          dotnet run --project tools/PictureTool -c Release -- all FOLDER [--size]      all pages in all languages, side by side

        SUBJECT    game (as it starts), home:LEVEL (the home page before that level), online:LEVEL (the same, connected to a server),
                   level:NUMBER, level:FILE.level, the name of a template (in English), figure:NAME/MOTION, effect:NAME, or sprite:NAME
                   figure:NAME/MOTION/NEXT switches to the next motion at the first picture
        --size     size of the window, 540x960 by default
        --after    seconds before the first picture, 1 by default
        --frames   number of pictures side by side, with --every SECONDS between them (0.1 by default)
        --moves    moves in a level before the first picture: "4,4-4,3 2,1 Prop_5:4,4 hint" swaps two cells, activates one, uses a helper, plays the hint;
                   "last" leaves one move, "near" leaves one piece of every goal; cells are column,row from the lower left
        --player   the player's state: "Gold=50 Energy=0 Prop_5=0"; "Streak=2 NewWins=1" for a win streak (-2 for a lost one),
                   "Keys=30 NewKeys=4 Pass=1 Claimed=5" for a season, "Medals=40" for a medal cup,
                   "Gems=20" for a team's treasure, "Fish=20 Found=5" or "Berries=20" for a collection,
                   "Kitchen=150 Found=42" (pieces of each colour, and new ones) for the dessert kitchen,
                   "Christmas=1" for its Christmas theme; "Over=1" for events that have ended;
                   "Double=1" for a double bonus; "New=1" for a new player, who sees all introductions
        --language language of the game, named like its file of texts: de, ja, zhcn
        --seed     seed for the random numbers of a level
        --open     page to open after that: Page_Chapter for example, "Page_AwardGeneral Gold=500+Prop_5=2" with awards,
                   "Page_EmailContent Gold=500 9" for a letter with awards and its text repeated nine times,
                   or online "Page_Team 1000" with 1000 chat messages
        --touch    taps and drags after that: "270,480 2.5 100,90-160,90", in pixels from the upper left; 2.5 waits for 2.5 seconds
        --crop     crops each picture to its centre, for example 400x400 pixels
        --behind   background sprite, home_1 by default, or none
        """;

    /// <summary>
    /// The setters are private, so after Read has returned, other classes can rely on these values
    /// staying the same.
    /// </summary>
    public (int Width, int Height) Size { get; private set; } = (540, 960);
    public float After { get; private set; } = 1;
    public int Frames { get; private set; } = 1;
    public float Every { get; private set; } = 0.1f;
    public string Moves { get; private set; } = "";
    /// <summary>
    /// Comes from --player and has the notation that Player.Owns uses: "Gold=50 Energy=0" is two
    /// items, each a name and a whole number.
    /// </summary>
    public string Owns { get; private set; } = "";
    /// <summary>
    /// Null means that no seed was given, which is different from seed 0: Player.EnterLevel resets
    /// the random numbers only for a seed that isn't null.
    /// </summary>
    public int? Seed { get; private set; }
    public ELanguageType Language { get; private set; } = ELanguageType.English;
    public string Page { get; private set; } = "";
    public string Touches { get; private set; } = "";
    public (int Width, int Height)? Crop { get; private set; }
    public string Behind { get; private set; } = "home_1";

    /// <summary>Parses the command line. Prints the help and returns null if it is invalid.</summary>
    public static PictureOptions? Read(string[] args)
    {
        // The subject, the file and complete pairs make an even count. "game a.png --seed" has
        // three arguments and gets the help, and the check also guarantees that args[i + 1] exists
        // in the loop.
        if (args.Length < 2 || args.Length % 2 != 0) return PrintHelp();
        var options = new PictureOptions(args[0], args[1]);
        // Starts after the subject and the file and moves by whole pairs, so i is at an option's
        // name each time. If an option is repeated, the last value wins.
        for (int i = 2; i < args.Length; i += 2)
        {
            string value = args[i + 1];
            try
            {
                switch (args[i])
                {
                    // "540x960" is split at the "x" into part 0, 540, and part 1, 960. A lone
                    // "540" has no part 1, and the exception from that leads to the message below.
                    case "--size": options.Size = ((int)Number(value, 'x', 0), (int)Number(value, 'x', 1)); break;
                    case "--after": options.After = Number(value, ' ', 0); break;
                    case "--frames": options.Frames = (int)Number(value, ' ', 0); break;
                    case "--every": options.Every = Number(value, ' ', 0); break;
                    case "--crop": options.Crop = ((int)Number(value, 'x', 0), (int)Number(value, 'x', 1)); break;
                    // Stored without a check, like the other text options, so a mistake in the
                    // notation doesn't show until the text is used.
                    case "--moves": options.Moves = value; break;
                    case "--player": options.Owns = value; break;
                    case "--seed": options.Seed = (int)Number(value, ' ', 0); break;
                    case "--language": options.Language = LanguageOf(value); break;
                    case "--open": options.Page = value; break;
                    case "--touch": options.Touches = value; break;
                    case "--behind": options.Behind = value; break;
                    default: return PrintHelp($"There is no option '{args[i]}'");
                }
            }
            catch (Exception error) when (error is FormatException or IndexOutOfRangeException or ArgumentException)
            {
                // Reached by text that isn't a number, by a size with a missing part and by an
                // unknown language, which raise the three exceptions in the filter.
                return PrintHelp($"'{value}' is not valid for {args[i]}");
            }
        }
        return options;
    }

    /// <summary>
    /// Returns null with the type of Read, so that Read can report a problem and leave in a single
    /// statement.
    /// </summary>
    static PictureOptions? PrintHelp(string problem = "")
    {
        Console.Error.WriteLine(Help);
        // The problem comes after the long help text, so that it is still in view at the end of
        // the output.
        if (problem.Length > 0) Console.Error.WriteLine($"\n{problem}");
        return null;
    }

    /// <summary>
    /// Three file names are mapped by hand; any other has to equal the name of an enum member,
    /// apart from upper and lower case. Enum.Parse throws an ArgumentException for unknown names,
    /// which Read catches.
    /// </summary>
    static ELanguageType LanguageOf(string file) => file switch
    {
        "en" => ELanguageType.English,
        "zhcn" => ELanguageType.Zh_cn,
        "zhtw" => ELanguageType.Zh_tw,
        _ => Enum.Parse<ELanguageType>(file, ignoreCase: true),
    };

    /// <summary>
    /// The invariant culture makes "0.1" mean the same on a machine whose own decimal separator is
    /// a comma.
    /// </summary>
    static float Number(string text, char separator, int part) => float.Parse(text.Split(separator)[part], CultureInfo.InvariantCulture);
}
