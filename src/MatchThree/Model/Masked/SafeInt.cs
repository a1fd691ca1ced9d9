namespace MatchThree.Masked;

/// <summary>An integer that is never stored in plain form, so that memory scanners can't find the score or the remaining moves.</summary>
public struct SafeInt
{
    int m_EncryptKey;
    int m_Value;

    public SafeInt(int value) => SetValue(value);

    public readonly int Value => GetValue();

    public readonly int GetValue() => unchecked(m_Value - m_EncryptKey);

    public void SetValue(int value)
    {
        m_EncryptKey = MaskKey.Next();
        m_Value = unchecked(value + m_EncryptKey);
    }

    public static SafeInt operator +(SafeInt a, int b) => new(unchecked(a.GetValue() + b));
    public static SafeInt operator -(SafeInt a, int b) => new(unchecked(a.GetValue() - b));

    public override readonly bool Equals(object? obj) => obj is SafeInt other && GetValue() == other.GetValue();
    public override readonly int GetHashCode() => GetValue().GetHashCode();
    public override readonly string ToString() => GetValue().ToString();
}
