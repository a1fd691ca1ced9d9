namespace Hedgerow;

/// <summary>How a page, a widget or a service follows what happens elsewhere. All of it ends with the component that follows.</summary>
public static class Following
{
    /// <summary>Hears every message of a name.</summary>
    public static IDisposable Hear(this Component who, string name, Action heard) => Listen(who, name, _ => heard());

    /// <summary>Hears every message of a name and gets what it carries; a list of objects for those that carry several.
    /// <see cref="DispatcherName"/> tells what it is.</summary>
    public static IDisposable Hear<T>(this Component who, string name, Action<T> heard) => Listen(who, name, message =>
    {
        object? carried = typeof(T) == typeof(object?[]) ? message.Datas : message.Data;
        if (carried is T data) heard(data);
        else LogUtil.LogError($"{who.GetType().Name} expects a {typeof(T).Name} with {name}, but it came with {carried ?? "nothing"}");
    });

    /// <summary>Shows something now, and again with every message of a name.</summary>
    public static IDisposable Watch(this Component who, string name, Action show)
    {
        show();
        return who.Hear(name, show);
    }

    /// <summary>Shows the seconds that a countdown has left, now and with every tick. Who follows it already does so in the new way from now on.</summary>
    /// <returns>False where no countdown of that name runs.</returns>
    public static bool Follow(this Component who, string countdown, Action<long> show, Action? whenOver = null)
    {
        if (Countdowns.Running(countdown) is not { } timer) return false;
        string key = $"{who.GetType().Name} {who.Node.Id}";
        timer.Follow(key, left =>
        {
            if (who.IsGone) timer.Leave(key);
            else show(left);
        }, () =>
        {
            if (!who.IsGone) whenOver?.Invoke();
        });
        timer.TellTime();
        return true;
    }

    static IDisposable Listen(Component who, string name, MessageHandler heard)
    {
        MessageDispatcher.AddListener(name, heard);
        return who.WhenGone(() => MessageDispatcher.RemoveListener(name, heard));
    }
}
