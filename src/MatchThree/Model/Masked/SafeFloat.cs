namespace MatchThree.Masked;

/// <summary>
/// A float that is never stored in plain form in memory. Its bits are masked, not its value: adding a key to the value would
/// lose hundredths of a second to rounding every frame, and the clock of a level would depend on the frame rate.
/// </summary>
public struct SafeFloat
{
    const float Tolerance = 0.00001f;

    int m_EncryptKey;
    int m_Value;

    public SafeFloat(float value) => SetValue(value);

    public readonly float Value => GetValue();

    public readonly float GetValue() => BitConverter.Int32BitsToSingle(unchecked(m_Value - m_EncryptKey));

    public void SetValue(float value)
    {
        m_EncryptKey = MaskKey.Next();
        m_Value = unchecked(BitConverter.SingleToInt32Bits(value) + m_EncryptKey);
    }

    public static SafeFloat operator -(SafeFloat a, float b) => new(a.GetValue() - b);

    public override readonly bool Equals(object? obj) =>
        obj is SafeFloat other && MathF.Abs(GetValue() - other.GetValue()) < Tolerance;

    public override readonly int GetHashCode() => GetValue().GetHashCode();
    public override readonly string ToString() => GetValue().ToString();
}
