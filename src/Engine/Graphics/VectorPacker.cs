using System.Numerics;

namespace Engine;

/// <summary>Packs values from 0 to 1 into a single float, as a whole number of 24 bits that a shader can unpack exactly. Other values are clamped.</summary>
public static class VectorPacker
{
    /// <summary>Packs four values with 6 bits each, the first one lowest.</summary>
    public static float ToFloat(float x, float y, float z, float w) => Pack(6, x, y, z, w);

    public static float ToFloat(Vector4 vector) => ToFloat(vector.X, vector.Y, vector.Z, vector.W);

    /// <summary>Packs three values with 8 bits each.</summary>
    public static float ToFloat(float x, float y, float z) => Pack(8, x, y, z);

    /// <summary>Packs two values with 12 bits each.</summary>
    public static float ToFloat(float x, float y) => Pack(12, x, y);

    static float Pack(int bits, params ReadOnlySpan<float> values)
    {
        int packed = 0;
        for (int i = 0; i < values.Length; i++) packed |= (int)(Math.Clamp(values[i], 0, 1) * ((1 << bits) - 1)) << (bits * i);
        return packed;
    }
}
