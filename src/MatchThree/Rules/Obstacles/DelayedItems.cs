namespace MatchThree;

/// <summary>A list of items with a delay in seconds each. When the delay of an item is over, the item is removed and passed to the callback.</summary>
sealed class DelayedItems<T>(Action<T> timeOver)
{
    readonly List<(T item, float time)> entries = [];

    public bool IsEmpty => entries.Count == 0;

    public void add(T item, float seconds) => entries.Add((item, seconds));

    public void update(float dt)
    {
        for (int i = 0; i < entries.Count;)
        {
            (T item, float time) = entries[i];
            time -= dt;
            if (time > 0)
            {
                entries[i++] = (item, time);
                continue;
            }

            entries.RemoveAt(i);
            timeOver(item);
        }
    }
}
