using Levels.Text;
using PictureTool;

// Takes pictures of the running game. See PictureOptions for the command line.
if (PictureOptions.Read(args) is not { } options) return 2;
try
{
    return VirtualScreen.RunsUnder(args) ?? ScreenshotTool.Run(options);
}
// Errors in the arguments, or in a level file.
catch (Exception error) when (error is LevelTextException or IOException or FormatException)
{
    Console.Error.WriteLine(PrintableText.Of(error.Message));
    return 1;
}
