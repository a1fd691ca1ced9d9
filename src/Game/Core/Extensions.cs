using System.Globalization;

namespace Hedgerow;

/// <summary>Short ways to show texts and to change one thing of a node.</summary>
public static class Extensions
{
    static readonly NumberFormatInfo Coins = new() { NumberGroupSeparator = " " };

    /// <summary>Shows the words of a key in the player's language, and again when that changes.</summary>
    public static void SetStr(this Label text, string key, params object?[] args)
    {
        if (GameManager.instance.Exists()) GameManager.instance.Localize.LoadLanguage(text, key, "", args);
    }

    /// <summary>Shows a text as it is.</summary>
    public static void SetSimpleStr(this Label text, string value)
    {
        if (GameManager.instance.Exists()) GameManager.instance.Localize.LoadLanguage(text, "", value);
    }

    /// <summary>Shows how much of an item there is: "x3", or how long it lasts.</summary>
    public static void SetPropStr(this Label text, Award award)
    {
        const string minutes = "common_min", hours = "common_energy_time";
        float count = award.Count;
        int allMinutes = (int)(count * 60);
        bool isEnergy = award.Id == "InfiniteEnergy";
        if (!isEnergy)
        {
            if (!ConfigUtil.ConfigItemData.TryGetValue(award.Id, out ConfigItem? item)) return;
            if (item.IsInfiniteProp != 1)
            {
                text.SetSimpleStr("x" + AwardText.Count(count));
                return;
            }
        }
        if (count < 1) text.SetStr(minutes, allMinutes);
        else if (isEnergy || allMinutes % 60 == 0) text.SetStr(hours, count);
        else
        {
            LocalizeHandler words = GameManager.instance.Localize;
            text.SetSimpleStr($"{words.GetLocalizeValue(hours, (int)count)} {words.GetLocalizeValue(minutes, allMinutes % 60)}");
        }
    }

    /// <summary>Shows a number of coins with a blank before each three digits.</summary>
    public static void SetShopGoldStr(this Label text, Award award) => text.Text = ((long)award.Count).ToString("#,0", Coins);

    /// <summary>Shows the picture that belongs to the player's language, and again when that changes.</summary>
    public static void SetLocalizeImg(this Image image, string name) => GameManager.instance.Localize.SetImgByLanguage(image, name, setNativeSize: true);

    public static void DestroyAllChild(this Node node) => node.DestroyChildren();

    public static void SetLocalPositionX(this Node node, float value) => node.Position = node.Position with { X = value };

    public static void SetLocalPositionY(this Node node, float value) => node.Position = node.Position with { Y = value };

    public static void SetPositionX(this Node node, float value) => node.WorldPosition = node.WorldPosition with { X = value };

    public static void SetPositionY(this Node node, float value) => node.WorldPosition = node.WorldPosition with { Y = value };

    /// <summary>From the middle of its anchors sideways.</summary>
    public static void SetAnchoredPositionX(this Box box, float value) => box.Offset = box.Offset with { X = value };

    public static void SetAnchoredPositionY(this Box box, float value) => box.Offset = box.Offset with { Y = value };

    public static void SetSizeDeltaX(this Box box, float value) => box.Extra = box.Extra with { X = value };

    public static void SetSizeDeltaY(this Box box, float value) => box.Extra = box.Extra with { Y = value };

    public static void SetAlpha(this Visual visual, float alpha) => visual.Color = visual.Color with { A = alpha };

    public static bool IsParentOf(this Node node, Node? target)
    {
        for (Node? above = target?.Parent; above is not null; above = above.Parent)
            if (above == node) return true;
        return false;
    }

    public static void ForEach<T>(this IEnumerable<T> items, Action<T> action)
    {
        foreach (T item in items) action(item);
    }
}
