namespace Hedgerow;

/// <summary>Puts pictures among those of the player.</summary>
public static class PhotoManager
{
    /// <summary>Writes a picture as it is into the game's album. What goes wrong is logged.</summary>
    public static void SavePhoto(byte[] picture, string fileName)
    {
        try
        {
            File.WriteAllBytes(GetPhotoSavePath(fileName), picture);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"'{fileName}' can't be written among the player's pictures: {error.Message}");
        }
    }

    /// <summary>Where a picture lies in the game's album, whose folder is made if need be.</summary>
    public static string GetPhotoSavePath(string fileName) =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(Device.PictureFolder, "Hedgerow")).FullName, Path.GetFileName(fileName));
}
