namespace Hedgerow;

/// <summary>An entry of the developer panel.</summary>
/// <param name="Name">The name of its node, which starts with Btn_ for buttons and Ipt_ for text fields.</param>
/// <param name="Words">The label on the panel.</param>
/// <param name="Do">The action. Receives the text that was entered, or an empty text from a button.</param>
/// <param name="Value">Returns the current value; null if there is none to show.</param>
public sealed record DeveloperEntry(string Name, string Words, Action<string> Do, Func<string>? Value = null)
{
    public bool IsTyped => Name.StartsWith("Ipt_", StringComparison.Ordinal);

    public static DeveloperEntry Press(string name, string words, Action press) => new(name, words, _ => press());

    public static DeveloperEntry Switch(string name, string words, Func<bool> isOn, Action<bool> set) =>
        new(name, words, _ => set(!isOn()), () => isOn() ? "on" : "off");

    /// <summary>Creates an entry for an integer. Any other text is ignored.</summary>
    public static DeveloperEntry Number(string name, string words, Func<int> value, Action<int> set) => new(name, words, typed =>
    {
        if (int.TryParse(typed, out int number)) set(number);
    }, () => $"{value()}");
}
