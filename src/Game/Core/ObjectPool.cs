namespace Hedgerow;

/// <summary>Ready-made objects that are handed out and taken back. It belongs to one thread.</summary>
public sealed class ObjectPool<T> where T : new()
{
    readonly int growSize;
    T[] pool = [];

    /// <summary>A pool of a size. It grows by steps when it runs empty, or never with a step of 0.</summary>
    public ObjectPool(int size, int growSize = 20)
    {
        this.growSize = growSize;
        Resize(size, copyExisting: false);
    }

    public int Length => pool.Length;

    /// <summary>How many are handed out now.</summary>
    public int Allocated { get; private set; }

    public int Available => Length - Allocated;

    /// <summary>Hands one out; none when the pool is empty and may not grow.</summary>
    public T? Allocate()
    {
        if (Allocated >= Length)
        {
            if (growSize <= 0) return default;
            Resize(Length + growSize, copyExisting: true);
        }
        return pool[Allocated++];
    }

    /// <summary>Takes one back. Nothing happens while none is handed out.</summary>
    public void Release(T item)
    {
        if (Allocated > 0) pool[--Allocated] = item;
    }

    /// <summary>Replaces all by new ones.</summary>
    public void Reset()
    {
        Resize(Length > 0 ? Length : growSize, copyExisting: false);
        Allocated = 0;
    }

    public void Resize(int size, bool copyExisting)
    {
        var next = new T[size];
        int kept = copyExisting ? Math.Min(pool.Length, size) : 0;
        Array.Copy(pool, next, kept);
        for (int i = kept; i < size; i++) next[i] = new T();
        pool = next;
    }
}
