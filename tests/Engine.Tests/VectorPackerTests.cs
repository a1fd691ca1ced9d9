/*
 * Checks that two, three or four components share 24 bits equally, the first one lowest, limited
 * to 0..1 and cut off: 0.5 * 63 = 31.5 becomes 31.
 */
using System.Numerics;

namespace Engine.Tests;

public class VectorPackerTests
{
    [Fact]
    public void Values_are_packed_into_24_bits()
    {
        Assert.Equal(16777215, VectorPacker.ToFloat(Vector4.One));
        Assert.Equal(31, VectorPacker.ToFloat(0.5f, 0, 0, 0));
        Assert.Equal(63 + 63 * 262144, VectorPacker.ToFloat(1.7f, -0.2f, 0, 1));
        Assert.Equal(127 + 255 * 65536, VectorPacker.ToFloat(0.5f, 0, 1));
        Assert.Equal(4095, VectorPacker.ToFloat(1, 0));
        Assert.Equal(16773120, VectorPacker.ToFloat(0, 1));
    }
}
