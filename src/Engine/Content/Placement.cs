/*
 * Turns the layout attributes of a markup element into anchors, pivot, offset and extra size,
 * once, when a template is compiled. The constructor does the parsing and works out both axes with
 * Side; Apply then only copies the results to the box of a node, so one placement serves any
 * number of nodes. Unreadable values throw in the constructor, with the place of the attribute.
 */
using System.Numerics;

namespace Engine;

/// <summary>The position and size of a rectangle within its parent, from the markup attributes at, pos, size, fit, margin and pivot.</summary>
sealed class Placement
{
    /// <summary>
    /// TemplatePart skips these names on elements with a box, so an attribute that is read only
    /// here must be listed. The sprite is read too but isn't listed, because a component still
    /// needs it.
    /// </summary>
    public static readonly HashSet<string> Attributes = ["at", "pos", "size", "width", "height", "fit", "margin", "pivot"];

    readonly Vector2 anchorMin, anchorMax, pivot, offset, extra;

    public Placement(Element markup)
    {
        Vector2 at = Pair("at") ?? new Vector2(0.5f), pos = Pair("pos") ?? Vector2.Zero;
        // The single attributes win over the pair: a size of 200 by 50 with a width of 300 gives
        // 300 by 50.
        var size = new Vector2(Number("width") ?? Pair("size")?.X ?? 100, Number("height") ?? Pair("size")?.Y ?? 100);
        // Left, bottom, right, top: the distance of each stretched side from the parent's.
        Vector4 margin = markup["margin"] is null
            ? default
            : (Vector4)(MarkupValue.Read(typeof(Vector4), markup["margin"]!) ?? throw Wrong("margin", "one or four numbers"));
        // A page fills its parent unless its markup names another fit.
        string? fit = markup["fit"] ?? (markup.Kind == "Page" ? "stretch" : null);
        bool isWide = fit is "stretch" or "wide", isTall = fit is "stretch" or "tall";
        if (fit is not null && !isWide && !isTall) throw Wrong("fit", "stretch, wide or tall");
        // Any explicit size or fit switches this off, even if it gives only one of the two
        // dimensions.
        TakesNativeSize = fit is null && markup["size"] is null && markup["width"] is null && markup["height"] is null && markup["sprite"] is not null;
        pivot = Pair("pivot") ?? new Vector2(0.5f);
        (anchorMin.X, anchorMax.X, extra.X, offset.X) = Side(isWide, at.X, size.X, pos.X, pivot.X, margin.X, margin.Z);
        (anchorMin.Y, anchorMax.Y, extra.Y, offset.Y) = Side(isTall, at.Y, size.Y, pos.Y, pivot.Y, margin.Y, margin.W);

        // A missing attribute gives null, so that the default applies; one that is present but
        // unreadable throws.
        Vector2? Pair(string name) => markup[name] is { } text ? MarkupValue.Pair(text) ?? throw Wrong(name, "a pair of numbers or the name of a place") : null;

        float? Number(string name) => markup[name] is { } text ? MarkupValue.Number(text) ?? throw Wrong(name, "a number") : null;

        ContentException Wrong(string name, string expected) => markup.Attributes[name].Error($"{name}: '{markup[name]}' is not {expected}");
    }

    /// <summary>Whether the rectangle takes the size of its sprite.</summary>
    public bool TakesNativeSize { get; }

    public void Apply(Node node)
    {
        Box box = node.AddBox();
        (box.AnchorMin, box.AnchorMax, box.Pivot, box.Offset, box.Extra) = (anchorMin, anchorMax, pivot, offset, extra);
    }

    /// <summary>
    /// Works out one axis. A stretched side ignores at and size, an unstretched one ignores the
    /// margins. Stretched with low 10, high 30, pos 0 and pivot 0.5, Extra is -40 and Offset is 0 +
    /// 10 - 40 * 0.5 = -10.
    /// </summary>
    static (float Min, float Max, float Extra, float Offset) Side(bool isStretched, float at, float size, float pos, float pivot, float low, float high) =>
        isStretched ? (0, 1, -low - high, pos + low - (low + high) * pivot) : (at, at, size, pos);
}
