using System.Globalization;
using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>A number that reads and writes like any other, but never lies in memory as it is: nobody finds the coins by looking for their number.</summary>
public struct SafeInt : IEquatable<SafeInt>
{
    int m_EncryptKey, m_Value;

    public SafeInt(int x) => Value = x;

    /// <summary>The number. Each one that is set gets a mask of its own.</summary>
    public int Value
    {
        readonly get => unchecked(m_Value - m_EncryptKey);
        set
        {
            m_EncryptKey = RandomNumberGenerator.GetInt32(100, 100_000);
            m_Value = unchecked(value + m_EncryptKey);
        }
    }

    public static implicit operator int(SafeInt number) => number.Value;

    public static implicit operator SafeInt(int number) => new(number);

    public static SafeInt operator +(SafeInt a, SafeInt b) => new(unchecked(a.Value + b.Value));

    public static SafeInt operator +(SafeInt a, int b) => new(unchecked(a.Value + b));

    public static SafeInt operator +(int a, SafeInt b) => new(unchecked(a + b.Value));

    public static SafeInt operator -(SafeInt a, SafeInt b) => new(unchecked(a.Value - b.Value));

    public static SafeInt operator -(SafeInt a, int b) => new(unchecked(a.Value - b));

    public static SafeInt operator -(int a, SafeInt b) => new(unchecked(a - b.Value));

    public static bool operator ==(SafeInt a, SafeInt b) => a.Value == b.Value;

    public static bool operator !=(SafeInt a, SafeInt b) => a.Value != b.Value;

    public readonly bool Equals(SafeInt other) => Value == other.Value;

    public override readonly bool Equals(object? obj) => obj is SafeInt other && Equals(other);

    public override readonly int GetHashCode() => Value;

    public override readonly string ToString() => Value.ToString(CultureInfo.InvariantCulture);
}
