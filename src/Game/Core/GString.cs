using System.Globalization;
using System.Text;

namespace Hedgerow;

/// <summary>Builds short texts in a buffer that is reused, for texts that change often, such as countdowns.</summary>
public static class GString
{
    /// <summary>One for each thread, because worker threads format texts too.</summary>
    [ThreadStatic] static StringBuilder? shared;

    static StringBuilder Empty => (shared ??= new StringBuilder()).Clear();

    public static string Format(string format, params object?[] args) => Empty.AppendFormat(CultureInfo.InvariantCulture, format, args).ToString();

    public static string Concat(string a, string b) => Empty.Append(a).Append(b).ToString();

    public static string Concat(string a, string b, string c) => Empty.Append(a).Append(b).Append(c).ToString();
}
