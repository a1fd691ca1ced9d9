using System.ComponentModel;
using System.Reflection;

namespace Hedgerow;

public static class EnumWords
{
    /// <summary>What a member means, for people who read logs: its description, or its name.</summary>
    public static string Words(this Enum member) =>
        member.GetType().GetField(member.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description ?? member.ToString();
}
