using System.ComponentModel;
using System.Reflection;

namespace Hedgerow;

public static class EnumExtensions
{
    /// <summary>The description of an enum member for log messages, or its name if it has none.</summary>
    public static string Describe(this Enum member) =>
        member.GetType().GetField(member.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description ?? member.ToString();
}
