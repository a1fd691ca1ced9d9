namespace Desktop.Tests;

public class FilesTests
{
    /// <summary>Many file systems ignore case. The game couldn't be built there if two names differed only in case.</summary>
    [Fact]
    public void File_names_do_not_differ_only_in_case()
    {
        IEnumerable<string> names = Directory.EnumerateFiles(AppContext.BaseDirectory, "*", SearchOption.AllDirectories).SelectMany(WithFolders).Distinct();
        Assert.Empty(names.GroupBy(static name => name.ToLowerInvariant()).Where(static alike => alike.Count() > 1).SelectMany(static alike => alike));
    }

    static IEnumerable<string> WithFolders(string file)
    {
        for (string? name = file; !string.IsNullOrEmpty(name); name = Path.GetDirectoryName(name)) yield return name;
    }
}
