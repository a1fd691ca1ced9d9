using System.Collections;

namespace Hedgerow;

/// <summary>JSON conversion with callbacks on the main thread.</summary>
public static class AsyncJson
{
    extension(JsonHelper)
    {
        /// <summary>Serialises an object in its current state and passes on the text in the next frame, or at once if the object is null.</summary>
        public static void SerializeObjectWithCallback(object? obj, Action<string> onComplete, Formatting formatting = Formatting.None)
        {
            // Serialised on the main thread: on a worker, the object could change meanwhile.
            string text = JsonHelper.SerializeObject(obj, formatting);
            if (obj is null) onComplete(text);
            else Loom.QueueOnMainThread(() => onComplete(text));
        }

        /// <summary>Deserialises a text on a worker and passes on the result on the main thread, or at once if the text is empty.</summary>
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

        /// <summary>A routine that ends when the text has been deserialised and passed on.</summary>
        public static IEnumerator DeserializeObjectAsync<T>(string? content, Action<T?>? onComplete) =>
            Loom.WaitFor(done => JsonHelper.DeserializeObjectWithCallback<T>(content, record =>
            {
                done();
                onComplete?.Invoke(record);
            }));
    }
}
