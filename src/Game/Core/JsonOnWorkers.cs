using System.Collections;

namespace Hedgerow;

/// <summary>Reads and writes records while the game goes on.</summary>
public static class JsonOnWorkers
{
    extension(JsonHelper)
    {
        /// <summary>Hands over the text of a record as it stands now, in the next frame; at once for none.</summary>
        public static void SerializeObjectWithCallback(object? obj, Action<string> onComplete, Formatting formatting = Formatting.None)
        {
            // Written here and now: a worker would read the record while the game goes on changing it.
            string text = JsonHelper.SerializeObject(obj, formatting);
            if (obj is null) onComplete(text);
            else Loom.QueueOnMainThread(() => onComplete(text));
        }

        /// <summary>Reads a record on a worker and hands it over on the main thread; at once for an empty text.</summary>
        public static void DeserializeObjectWithCallback<T>(string? content, Action<T?> onComplete)
        {
            if (string.IsNullOrEmpty(content))
            {
                onComplete(default);
                return;
            }
            T? record = default;
            Loom.RunWorkThreadThenMainThread(() => record = JsonHelper.DeserializeObject<T>(content), () => onComplete(record));
        }

        /// <summary>A routine that ends when the record has been read and handed over.</summary>
        public static IEnumerator DeserializeObjectAsync<T>(string? content, Action<T?>? onComplete) =>
            Loom.WaitFor(done => JsonHelper.DeserializeObjectWithCallback<T>(content, record =>
            {
                done();
                onComplete?.Invoke(record);
            }));
    }
}
