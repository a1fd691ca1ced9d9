namespace Hedgerow;

/// <summary>Saves pictures to the player's picture folder.</summary>
public static class PhotoManager
{
    /// <summary>Writes an encoded picture to the game's album. Errors are logged.</summary>
    public static void SavePhoto(byte[] picture, string fileName)
    {
        try
        {
            File.WriteAllBytes(GetPhotoSavePath(fileName), picture);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"'{fileName}' can't be saved to the player's pictures: {error.Message}");
        }
    }

    /// <summary>The path of a picture in the game's album. Creates the album's folder if needed.</summary>
    public static string GetPhotoSavePath(string fileName) =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(Device.PictureFolder, "Hedgerow")).FullName, Path.GetFileName(fileName));
}
