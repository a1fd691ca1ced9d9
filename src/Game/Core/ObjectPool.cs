namespace Hedgerow;

/// <summary>A pool of reusable objects. Not thread-safe.</summary>
public sealed class ObjectPool<T> where T : new()
{
    readonly int growSize;
    T[] pool = [];

    /// <summary>Creates a pool with a number of objects. When empty, it grows by <paramref name="growSize"/>; with 0 it never grows.</summary>
    public ObjectPool(int size, int growSize = 20)
    {
        this.growSize = growSize;
        Resize(size, copyExisting: false);
    }

    public int Length => pool.Length;

    /// <summary>The number of objects in use.</summary>
    public int Allocated { get; private set; }

    public int Available => Length - Allocated;

    /// <summary>Takes an object from the pool, or returns the default if the pool is empty and can't grow.</summary>
    public T? Allocate()
    {
        if (Allocated >= Length)
        {
            if (growSize <= 0) return default;
            Resize(Length + growSize, copyExisting: true);
        }
        return pool[Allocated++];
    }

    /// <summary>Returns an object to the pool. Does nothing if none are in use.</summary>
    public void Release(T item)
    {
        if (Allocated > 0) pool[--Allocated] = item;
    }

    /// <summary>Replaces all objects with new ones.</summary>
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
