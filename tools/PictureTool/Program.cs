using Levels.Text;
using PictureTool;

// Takes pictures of the running game: see PictureOptions for what it understands.
if (PictureOptions.Read(args) is not { } options) return 2;
try
{
    return VirtualScreen.RunsUnder(args) ?? Photographer.Run(options);
}
// What was asked for is wrong, or a level that somebody draws.
catch (Exception error) when (error is LevelTextException or IOException or FormatException)
{
    Console.Error.WriteLine(PlainLine.Of(error.Message));
    return 1;
}
