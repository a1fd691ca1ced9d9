namespace Hedgerow;

/// <summary>Lets components subscribe to messages and countdowns. All subscriptions end when the component is destroyed.</summary>
public static class Subscriptions
{
    /// <summary>Subscribes to all messages with a name.</summary>
    public static IDisposable Subscribe(this Component subscriber, string name, Action handler) => Listen(subscriber, name, _ => handler());

    /// <summary>Subscribes to all messages with a name and receives their data, as an object array for messages that carry several values.
    /// <see cref="DispatcherName"/> lists what each message carries.</summary>
    public static IDisposable Subscribe<T>(this Component subscriber, string name, Action<T> handler) => Listen(subscriber, name, message =>
    {
        object? carried = typeof(T) == typeof(object?[]) ? message.Datas : message.Data;
        if (carried is T data) handler(data);
        else LogUtil.LogError($"{subscriber.GetType().Name} expects a {typeof(T).Name} with {name}, but received {carried ?? "nothing"}");
    });

    /// <summary>Calls an action now, and again for each message with a name.</summary>
    public static IDisposable Watch(this Component subscriber, string name, Action show)
    {
        show();
        return subscriber.Subscribe(name, show);
    }

    /// <summary>Calls an action whenever the player returns to the game.</summary>
    public static IDisposable OnResume(this Component subscriber, Action handler)
    {
        GameManager.instance.HandleOnResume += handler;
        return subscriber.OnDestroyed(() => GameManager.instance.HandleOnResume -= handler);
    }

    /// <summary>Reports the remaining seconds of a countdown, now and at every tick. Replaces this component's earlier subscription to it.</summary>
    /// <returns>False if no countdown with that name is running.</returns>
    public static bool Follow(this Component subscriber, string countdown, Action<long> show, Action? whenOver = null)
    {
        if (Countdowns.Running(countdown) is not { } timer) return false;
        string key = $"{subscriber.GetType().Name} {subscriber.Node.Id}";
        timer.Follow(key, left =>
        {
            if (subscriber.IsGone) timer.Unfollow(key);
            else show(left);
        }, () =>
        {
            if (!subscriber.IsGone) whenOver?.Invoke();
        });
        timer.NotifyTime();
        return true;
    }

    static IDisposable Listen(Component subscriber, string name, MessageHandler handler)
    {
        MessageDispatcher.AddListener(name, handler);
        return subscriber.OnDestroyed(() => MessageDispatcher.RemoveListener(name, handler));
    }
}
