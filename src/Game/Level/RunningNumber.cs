using System.Globalization;

namespace Hedgerow;

/// <summary>Lets the number of its text run to a new value.</summary>
public sealed class RunningNumber : Component
{
    static readonly NumberFormatInfo grouped = new() { NumberGroupSeparator = " " };

    Tween? run;
    int value;

    /// <summary>Whether a blank stands before each three digits.</summary>
    public bool IsGrouped { get; set; }

    /// <summary>Runs to a value over some seconds; a lower one is shown at once.</summary>
    public void RunTo(int target, float seconds)
    {
        run?.Kill();
        int from = value;
        value = target;
        if (target <= from) Show(target);
        else run = Tween.Value(Node, 0, 1, seconds, share => Show(from + (int)MathF.Round((target - from) * share)));
    }

    void Show(int number) => Node.Get<Label>()!.Text = number.ToString(IsGrouped ? "#,0" : "0", grouped);
}
