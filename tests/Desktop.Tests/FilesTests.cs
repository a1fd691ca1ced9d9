namespace Desktop.Tests;

public class FilesTests
{
    /// <summary>Many machines take two names for one that differ only in capitals, and then can't build the game.</summary>
    [Fact]
    public void No_file_is_called_like_another_or_like_a_folder()
    {
        IEnumerable<string> names = Directory.EnumerateFiles(AppContext.BaseDirectory, "*", SearchOption.AllDirectories).SelectMany(WithFolders).Distinct();
        Assert.Empty(names.GroupBy(static name => name.ToLowerInvariant()).Where(static alike => alike.Count() > 1).SelectMany(static alike => alike));
    }

    static IEnumerable<string> WithFolders(string file)
    {
        for (string? name = file; !string.IsNullOrEmpty(name); name = Path.GetDirectoryName(name)) yield return name;
    }
}
