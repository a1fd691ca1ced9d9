/*
 * Wraps a dictionary without copying it, so later changes to the wrapped one show through here.
 * Reads are passed straight on, while writes exist only as explicit interface members that throw.
 * Code holding the class type therefore can't compile a write, and code holding `IDictionary` gets
 * a `NotSupportedException`.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Hedgerow;

/// <summary>A view of a dictionary through which it can't be changed.</summary>
public sealed class ReadOnlyDictionary<TKey, TValue>(IDictionary<TKey, TValue> dictionary) : IDictionary<TKey, TValue>, IReadOnlyDictionary<TKey, TValue>
    where TKey : notnull
{
    /// <summary>The dictionary itself, for tests that need entries of their own.</summary>
    internal IDictionary<TKey, TValue> Source => dictionary;

    public int Count => dictionary.Count;
    public bool IsReadOnly => true;
    public ICollection<TKey> Keys => dictionary.Keys;
    public ICollection<TValue> Values => dictionary.Values;
    /// <summary>
    /// Needed beside the public `Keys` because an interface member must match its return type
    /// exactly, and `ICollection` is not `IEnumerable`.
    /// </summary>
    IEnumerable<TKey> IReadOnlyDictionary<TKey, TValue>.Keys => dictionary.Keys;
    IEnumerable<TValue> IReadOnlyDictionary<TKey, TValue>.Values => dictionary.Values;

    public TValue this[TKey key] => dictionary[key];

    /// <summary>
    /// The public indexer has no setter and so can't fulfil `IDictionary`; this one adds a setter
    /// that throws, even for an existing key.
    /// </summary>
    TValue IDictionary<TKey, TValue>.this[TKey key]
    {
        get => dictionary[key];
        set => throw ReadOnlyError();
    }

    public bool ContainsKey(TKey key) => dictionary.ContainsKey(key);
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) => dictionary.TryGetValue(key, out value);
    public bool Contains(KeyValuePair<TKey, TValue> item) => dictionary.Contains(item);
    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => dictionary.CopyTo(array, arrayIndex);
    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => dictionary.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void IDictionary<TKey, TValue>.Add(TKey key, TValue value) => throw ReadOnlyError();
    /// <summary>
    /// Throws for an absent key too, instead of returning false.
    /// </summary>
    bool IDictionary<TKey, TValue>.Remove(TKey key) => throw ReadOnlyError();
    void ICollection<KeyValuePair<TKey, TValue>>.Add(KeyValuePair<TKey, TValue> item) => throw ReadOnlyError();
    bool ICollection<KeyValuePair<TKey, TValue>>.Remove(KeyValuePair<TKey, TValue> item) => throw ReadOnlyError();
    void ICollection<KeyValuePair<TKey, TValue>>.Clear() => throw ReadOnlyError();

    /// <summary>
    /// Builds the exception without throwing it, so that each caller's `throw` expression fits void
    /// and bool members alike.
    /// </summary>
    static NotSupportedException ReadOnlyError() => new("This dictionary is read-only");
}
