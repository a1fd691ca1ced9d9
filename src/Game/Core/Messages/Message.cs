namespace Hedgerow;

/// <summary>What a listener is told. The record serves the next message afterwards: read it, don't keep it.</summary>
public interface IMessage
{
    /// <summary>The message's name, one of <see cref="DispatcherName"/>.</summary>
    string Type { get; set; }

    object? Sender { get; set; }

    /// <summary>The one it is for, or a short text for everybody.</summary>
    object? Recipient { get; set; }

    object? Data { get; set; }

    /// <summary>Only for names that are sent with several objects.</summary>
    object?[] Datas { get; set; }

    bool IsSent { get; set; }

    /// <summary>Whether the message was reported because nobody listened.</summary>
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

    /// <summary>Empties a message and takes it back, so that the pool holds on to nothing that was sent.</summary>
    public static void Release(Message message)
    {
        message.Clear();
        msgPool.Release(message);
    }

    public void Clear()
    {
        Type = "";
        Sender = Recipient = Data = null;
        Datas = [];
        IsSent = IsHandled = false;
    }
}
