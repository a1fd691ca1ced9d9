using System.ComponentModel;
using System.Reflection;

namespace Hedgerow;

public static class EnumExtensions
{
    /// <summary>The description of an enum member for log messages, or its name if it has none.</summary>
    public static string Describe(this Enum member) =>
        member.GetType().GetField(member.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description ?? member.ToString();

    public static bool IsRewarded(this EAdsSundrys ads) => ads is >= EAdsSundrys.激励广告 and <= EAdsSundrys.激励广告_金币商店;

    public static bool IsInterstitial(this EAdsSundrys ads) => ads is >= EAdsSundrys.插屏广告 and <= EAdsSundrys.插屏广告_关卡暂停;
}
