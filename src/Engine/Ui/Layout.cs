namespace Engine;

/// <summary>Places children by a rule, at the end of a step or at once when somebody needs their places now.</summary>
public abstract class Layout : Component
{
    static readonly List<Layout> waiting = [];
    bool isWaiting;

    /// <summary>Asks for a new arrangement at the end of this step.</summary>
    public void Invalidate()
    {
        if (isWaiting) return;
        isWaiting = true;
        waiting.Add(this);
    }

    /// <summary>Arranges the children now.</summary>
    public abstract void Arrange();

    internal static void Flush()
    {
        for (int i = 0; i < waiting.Count; i++)
        {
            waiting[i].isWaiting = false;
            if (waiting[i].IsLive) waiting[i].Arrange();
        }
        waiting.Clear();
    }

    protected override void Enabled() => Invalidate();
}
