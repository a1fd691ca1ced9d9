namespace Hedgerow;

/// <summary>Animates the number in a text until it reaches a new value.</summary>
public sealed class RunningNumber : Component
{
    Tween? run;
    int value;

    /// <summary>Counts up to a value over some seconds. A lower value is shown at once.</summary>
    public void RunTo(int target, float seconds)
    {
        run?.Kill();
        int from = value;
        value = target;
        if (target <= from) Show(target);
        else run = Tween.Value(Node, 0, 1, seconds, share => Show(from + (int)MathF.Round((target - from) * share)));
    }

    void Show(int number) => Node.Get<Label>()!.Text = $"{number}";
}
