using System.Globalization;
using Hedgerow;

namespace PictureTool;

/// <summary>What to photograph, and how.</summary>
sealed record PictureOptions(string Subject, string File)
{
    const string Help = """
        Takes a picture of the running game.

          dotnet run --project tools/PictureTool -c Release -- SUBJECT FILE.png [options]
          dotnet run --project tools/PictureTool -c Release -- all FOLDER [--size]      every page's template in every language, side by side

        SUBJECT    game (as it starts), home:LEVEL (the home page before that level), online:LEVEL (the same with all that the game's server brings),
                   level:NUMBER, level:FILE.level, the name of a template, figure:NAME/MOTION, effect:NAME, or sprite:NAME
                   figure:NAME/MOTION/NEXT shows how one motion takes over from another at the first picture
        --size     of the window, 540x960 unless told otherwise
        --after    seconds of the game before the first picture, 1 unless told otherwise
        --frames   pictures side by side in one strip, with --every SECONDS between them (0.1)
        --moves    in a level before the first picture: "4,4-4,3 2,1 Prop_5:4,4 hint" swaps two cells, fires one, uses a helper, then makes the hinted move,
                   "last" takes all moves but one, "near" brings every goal to its last piece; column, row from the lower left
        --player   what the player has: "Gold=50 Energy=0 Prop_5=0"; with "Streak=2 NewWins=1" a win streak runs (-2 for a lost one),
                   with "Keys=30 NewKeys=4 Pass=1 Claimed=5" a season, with "Medals=40" a medal cup,
                   with "Gems=20" a team's treasure, with "Fish=20 Found=5" or "Berries=20" a collection,
                   with "Kitchen=150 Found=42" (pieces of each colour, and new ones) the dessert kitchen,
                   at "Christmas=1" dressed for it; "Double=1" lets a double bonus run; "New=1" is somebody who meets everything for the first time
        --language the player's, by the name of its texts: de, ja, zh_cn
        --seed     a number that settles all chance of a level
        --open     a page that opens after that: Page_Chapter for example, "Page_AwardGeneral Gold=500+Prop_5=2" with awards,
                   "Page_EmailContent Gold=500 9" a letter with them that says everything nine times,
                   or online "Page_Team 1000" with as many lines of chat
        --touch    taps and drags after that: "270,480 2.5 100,90-160,90", in pixels from the upper left; 2.5 are seconds of waiting
        --crop     only the middle of each picture, 400x400 pixels for example
        --behind   a background sprite, home_1 unless told otherwise, or none
        """;

    public (int Width, int Height) Size { get; private set; } = (540, 960);
    public float After { get; private set; } = 1;
    public int Frames { get; private set; } = 1;
    public float Every { get; private set; } = 0.1f;
    public string Moves { get; private set; } = "";
    public string Owns { get; private set; } = "";
    public int? Seed { get; private set; }
    public ELanguageType Language { get; private set; } = ELanguageType.English;
    public string Page { get; private set; } = "";
    public string Touches { get; private set; } = "";
    public (int Width, int Height)? Crop { get; private set; }
    public string Behind { get; private set; } = "home_1";

    /// <summary>Reads the command line. Says what it should be and gives none where it is not understood.</summary>
    public static PictureOptions? Read(string[] args)
    {
        if (args.Length < 2 || args.Length % 2 != 0) return Refuse();
        var options = new PictureOptions(args[0], args[1]);
        try
        {
            for (int i = 2; i < args.Length; i += 2)
            {
                string value = args[i + 1];
                switch (args[i])
                {
                    case "--size": options.Size = ((int)Number(value, 'x', 0), (int)Number(value, 'x', 1)); break;
                    case "--after": options.After = Number(value, ' ', 0); break;
                    case "--frames": options.Frames = (int)Number(value, ' ', 0); break;
                    case "--every": options.Every = Number(value, ' ', 0); break;
                    case "--crop": options.Crop = ((int)Number(value, 'x', 0), (int)Number(value, 'x', 1)); break;
                    case "--moves": options.Moves = value; break;
                    case "--player": options.Owns = value; break;
                    case "--seed": options.Seed = (int)Number(value, ' ', 0); break;
                    case "--language": options.Language = value == "en" ? ELanguageType.English : Enum.Parse<ELanguageType>(value, ignoreCase: true); break;
                    case "--open": options.Page = value; break;
                    case "--touch": options.Touches = value; break;
                    case "--behind": options.Behind = value; break;
                    default: return Refuse();
                }
            }
        }
        catch (Exception error) when (error is FormatException or IndexOutOfRangeException or ArgumentException)
        {
            return Refuse();
        }
        return options;
    }

    static PictureOptions? Refuse()
    {
        Console.Error.WriteLine(Help);
        return null;
    }

    static float Number(string text, char separator, int part) => float.Parse(text.Split(separator)[part], CultureInfo.InvariantCulture);
}
