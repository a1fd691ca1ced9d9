namespace Hedgerow;

/// <summary>A message as its listeners receive it. The object is pooled and reused after delivery, so don't keep a reference to it.</summary>
public interface IMessage
{
    /// <summary>The message's name, one of <see cref="DispatcherName"/>.</summary>
    string Type { get; set; }

    object? Sender { get; set; }

    /// <summary>The node that the message is for, or a short text for all listeners.</summary>
    object? Recipient { get; set; }

    object? Data { get; set; }

    /// <summary>Only set for messages that carry several values.</summary>
    object?[] Datas { get; set; }

    bool IsSent { get; set; }

    /// <summary>Whether the message was reported as unhandled because it had no listeners.</summary>
    bool IsHandled { get; set; }

    void Clear();
}

public delegate void MessageHandler(IMessage message);

/// <summary>A pooled message.</summary>
public sealed class Message : IMessage
{
    static readonly ObjectPool<Message> msgPool = new(40, 10);

    public string Type { get; set; } = "";
    public object? Sender { get; set; }
    public object? Recipient { get; set; }
    public object? Data { get; set; }
    public object?[] Datas { get; set; } = [];
    public bool IsSent { get; set; }
    public bool IsHandled { get; set; }

    public static Message Allocate()
    {
        Message message = msgPool.Allocate()!;
        message.IsSent = message.IsHandled = false;
        return message;
    }

    /// <summary>Clears a message and returns it to the pool, so that the pool keeps no references to sent data.</summary>
    public static void Release(IMessage? message)
    {
        message?.Clear();
        if (message is Message pooled) msgPool.Release(pooled);
    }

    public void Clear()
    {
        Type = "";
        Sender = Recipient = Data = null;
        Datas = [];
        IsSent = IsHandled = false;
    }
}

/// <summary>A pooled request to subscribe to messages or to unsubscribe.</summary>
public sealed class MessageListener
{
    static readonly ObjectPool<MessageListener> lisenerPool = new(40, 10);

    public string MessageType { get; set; } = "";

    /// <summary>The id of the node that the messages must be addressed to; -1 for all messages with that name.</summary>
    public int Filter { get; set; } = -1;
    public MessageHandler? Handler { get; set; }

    public static MessageListener Allocate()
    {
        MessageListener listener = lisenerPool.Allocate()!;
        listener.Clear();
        return listener;
    }

    public static void Release(MessageListener? listener)
    {
        if (listener is null) return;
        listener.Clear();
        lisenerPool.Release(listener);
    }

    void Clear() => (MessageType, Filter, Handler) = ("", -1, null);
}
