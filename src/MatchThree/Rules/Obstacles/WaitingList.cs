namespace MatchThree;

/// <summary>Things that each wait for some seconds; when the time of one is over, it is handed back.</summary>
sealed class WaitingList<T>(Action<T> timeOver)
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
