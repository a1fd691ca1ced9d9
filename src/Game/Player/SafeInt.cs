using System.Globalization;
using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>An integer that is masked in memory, so that cheating tools can't find the number of coins by searching for its value.</summary>
public struct SafeInt : IEquatable<SafeInt>
{
    int m_EncryptKey, m_Value;

    public SafeInt(int x) => Value = x;

    /// <summary>The plain number. A new random mask is used for each value set.</summary>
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
