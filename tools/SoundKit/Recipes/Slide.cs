/*
 * Holds a number that may move evenly from one value to another, and parses it from a word of a
 * recipe.
 */
using System.Globalization;

namespace SoundKit;

/// <summary>A constant value, or one that changes linearly: "0.1" or "0.1>0.4".</summary>
readonly record struct Slide(float From, float To)
{
    public static implicit operator Slide(float value) => new(value, value);

    public float At(float share) => From + (To - From) * share;

    public static bool TryParse(string word, out Slide slide)
    {
        string[] ends = word.Split('>');
        slide = default;
        // Without a '>', both indexes reach the same word, so "0.1" becomes 0.1 to 0.1.
        if (ends.Length > 2 || !TryNumber(ends[0], out float from) || !TryNumber(ends[^1], out float to)) return false;
        slide = new Slide(from, to);
        return true;
    }

    /// <summary>
    /// The invariant culture keeps '.' as the decimal point on every system. NaN must be refused,
    /// since it would pass range checks made with &lt; and &gt;.
    /// </summary>
    public static bool TryNumber(string word, out float value) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}
