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
            if (string.IsNullOrEmpty(content)) onComplete(default);
            else ReadOnWorker(() => JsonHelper.DeserializeObject<T>(content), onComplete);
        }

        public static void DeserializeObjectWithCallback(string? content, Type type, Action<object?> onComplete) =>
            ReadOnWorker(() => JsonHelper.DeserializeObject(content, type), onComplete);

        /// <summary>Same as above for UTF-8. If it can't be read, logs the error and passes on null.</summary>
        public static void DeserializeObjectWithCallback<T>(byte[] data, Action<T?> onComplete) =>
            ReadOnWorker(() => JsonHelper.Deserialize<T>(data), onComplete);

        public static void DeserializeObjectWithCallback(byte[] data, Type type, Action<object?> onComplete) =>
            ReadOnWorker(() => JsonHelper.Deserialize(data, type), onComplete);

        /// <summary>A routine that ends when the text has been deserialised and passed on.</summary>
        public static IEnumerator DeserializeObjectAsync<T>(string? content, Action<T?>? onComplete) =>
            Loom.WaitFor(done => JsonHelper.DeserializeObjectWithCallback<T>(content, Then(done, onComplete)));

        public static IEnumerator DeserializeObjectAsync<T>(byte[] data, Action<T?>? onComplete) =>
            Loom.WaitFor(done => JsonHelper.DeserializeObjectWithCallback<T>(data, Then(done, onComplete)));

        public static IEnumerator DeserializeObjectAsync(byte[] data, Type type, Action<object?>? onComplete) =>
            Loom.WaitFor(done => JsonHelper.DeserializeObjectWithCallback(data, type, Then(done, onComplete)));
    }

    /// <summary>Ends the routine first, so that it also ends if the callback fails.</summary>
    static Action<T?> Then<T>(Action done, Action<T?>? onComplete) => record =>
    {
        done();
        onComplete?.Invoke(record);
    };

    static void ReadOnWorker<T>(Func<T?> read, Action<T?> onComplete)
    {
        T? record = default;
        Loom.RunWorkThreadThenMainThread(() =>
        {
            try
            {
                record = read();
            }
            catch (Exception error)
            {
                LogUtil.LogError($"Can't read {typeof(T).Name}: {error.Message}");
            }
        }, () => onComplete(record));
    }
}
