namespace Hedgerow;

/// <summary>One thing that the panel for developers does.</summary>
/// <param name="Name">Of its node: Btn_ for what is pressed, Ipt_ for what is typed.</param>
/// <param name="Words">What the panel calls it.</param>
/// <param name="Do">Gets what was typed; nothing from a press.</param>
/// <param name="Value">What is set now; none for what only does something.</param>
public sealed record DeveloperEntry(string Name, string Words, Action<string> Do, Func<string>? Value = null)
{
    public bool IsTyped => Name.StartsWith("Ipt_", StringComparison.Ordinal);

    public static DeveloperEntry Press(string name, string words, Action press) => new(name, words, _ => press());

    public static DeveloperEntry Switch(string name, string words, Func<bool> isOn, Action<bool> set) =>
        new(name, words, _ => set(!isOn()), () => isOn() ? "on" : "off");

    /// <summary>Anything but a whole number changes nothing.</summary>
    public static DeveloperEntry Number(string name, string words, Func<int> value, Action<int> set) => new(name, words, typed =>
    {
        if (int.TryParse(typed, out int number)) set(number);
    }, () => $"{value()}");
}
