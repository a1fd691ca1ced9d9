using System.Globalization;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>General helpers for numbers, texts, nodes and motions. Errors are logged and have no other effect.</summary>
public static partial class Util
{
    const float Tolerance = 0.000001f;

    /// <summary>A non-breaking space.</summary>
    public const string Replace_Space_Str = "\u00a0";

    /// <summary>The source of randomness. Tests replace it with a seeded one.</summary>
#pragma warning disable RS0030 // The only place that may create one.
    public static Random Random { get; set; } = new();
#pragma warning restore RS0030

    /// <summary>Draws a random index by weight; -1 for an empty list. The first index has one more chance than its weight.</summary>
    public static int WeightToRandom(IReadOnlyList<int> weights)
    {
        int sum = 0, passed = 0;
        for (int i = 0; i < weights.Count; i++) sum += weights[i];
        int drawn = Random.Next(sum + 1);
        for (int i = 0; i < weights.Count; i++)
            if ((passed += weights[i]) >= drawn) return i;
        return -1;
    }

    /// <summary>A random point in a circle of radius 1.</summary>
    public static Vector2 RandomInCircle()
    {
        (float sin, float cos) = MathF.SinCos(Random.NextSingle() * MathF.Tau);
        return new Vector2(sin, cos) * MathF.Sqrt(Random.NextSingle());
    }

    /// <summary>Shuffles a list in place and returns it.</summary>
    public static List<T> DisorderList<T>(List<T> list)
    {
        for (int i = 0; i < list.Count; i++)
        {
            int other = Random.Next(i, list.Count);
            (list[i], list[other]) = (list[other], list[i]);
        }
        return list;
    }

    public static bool CheckFloatEquals(float a, float b) => MathF.Abs(a - b) < Tolerance;

    public static bool CheckVector2Equals(Vector2 a, Vector2 b) => CheckFloatEquals(a.X, b.X) && CheckFloatEquals(a.Y, b.Y);

    public static bool CheckVector3Equals(Vector3 a, Vector3 b) => CheckVector2Equals(new(a.X, a.Y), new(b.X, b.Y)) && CheckFloatEquals(a.Z, b.Z);

    /// <summary>The direction of a vector in degrees, counterclockwise from the right.</summary>
    public static float AngleOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));

    /// <summary>The angle in degrees by which one vector must turn around an axis to point in the direction of another.</summary>
    public static float AngleSigned(Vector3 a, Vector3 b, Vector3 axis) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Dot(axis, Vector3.Cross(a, b)), Vector3.Dot(a, b)));

    /// <summary>An opaque colour from components between 0 and 255.</summary>
    public static Color GetColorByRGB(float r, float g, float b) => new(r / 255, g / 255, b / 255);

    /// <summary>Whether the game runs inside an authoring tool. It never does.</summary>
    public static bool IsEditor() => false;

    /// <summary>Parses a number independently of the system's language. Fails for infinity and NaN.</summary>
    public static bool FloatTryParse(string? text, out float value) =>
        float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    public static bool DoubleTryParse(string? text, out double value) =>
        double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out value) && double.IsFinite(value);

    /// <summary>Parses a number, or throws.</summary>
    public static float FloatParse(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    public static double DoubleParse(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Adds a text to a list, unless it is empty.</summary>
    public static void AddListForValue(List<string> list, string? value)
    {
        if (!string.IsNullOrEmpty(value)) list.Add(value);
    }

    public static byte[]? GetBytes(string? text) => string.IsNullOrEmpty(text) ? null : Encoding.UTF8.GetBytes(text);

    /// <summary>The length of a player's text for limits: characters beyond ASCII count twice.</summary>
    public static int StrLength(string text) => PlayerText.Length(text);

    /// <summary>Replaces all spaces with non-breaking ones.</summary>
    public static string ReplaceTextSpaceForbidLine(string text) => text.Replace(" ", Replace_Space_Str);

    public static string GetMd5EncryptStr(string text) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Positions for items in centred rows, from top to bottom.</summary>
    public static List<Vector2> GetItemListPosByFormat(int count, int perRow, float width, float height)
    {
        var places = new List<Vector2>(count);
        for (int i = 0; i < count; i++)
        {
            int row = i / perRow, inRow = Math.Min(perRow, count - row * perRow);
            places.Add(new Vector2((i % perRow - (inRow - 1) / 2f) * width, -row * height));
        }
        return places;
    }
}
