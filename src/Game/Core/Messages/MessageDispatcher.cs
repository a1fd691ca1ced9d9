namespace Hedgerow;

/// <summary>The message bus. Decouples features by delivering messages by name, synchronously, in the order in which listeners subscribed.</summary>
public static class MessageDispatcher
{
    /// <summary>The filter of listeners that receive every message with a name.</summary>
    const int defalteFilter = -1;

    /// <summary>Handlers by message name, then by filter: the id of the node that the message must be addressed to.</summary>
    static readonly Dictionary<string, OrderedDictionary<int, MessageHandler?>> mMessageHandlers = [];

    /// <summary>The last message logged. Repeats are skipped, because every falling piece sends a message in each frame and would flood the log.</summary>
    static (string Type, bool HasListener) lastLogged;

    /// <summary>Called for messages without a listener.</summary>
    public static MessageHandler? MessageNotHandled { get; set; }

    public static void AddListener(string type, MessageHandler? handler) => AddListener(type, defalteFilter, handler);

    /// <summary>Subscribes to messages with a name that are addressed to one node.</summary>
    public static void AddListener(Node? owner, string type, MessageHandler? handler) => AddListener(type, FilterOf(owner), handler);

    public static void AddListener(string type, int filter, MessageHandler? handler) => AddListener(CreateRequest(type, filter, handler));

    /// <summary>Subscribes, and returns the request to its pool.</summary>
    public static void AddListener(MessageListener listener)
    {
        if (!mMessageHandlers.TryGetValue(listener.MessageType, out OrderedDictionary<int, MessageHandler?>? filters))
            mMessageHandlers[listener.MessageType] = filters = [];
        filters[listener.Filter] = filters.GetValueOrDefault(listener.Filter) + listener.Handler;
        MessageListener.Release(listener);
    }

    public static void RemoveListener(string type, MessageHandler? handler) => RemoveListener(type, defalteFilter, handler);

    public static void RemoveListener(Node? owner, string type, MessageHandler? handler) => RemoveListener(type, FilterOf(owner), handler);

    /// <summary>Removes the most recent registration of a handler.</summary>
    public static void RemoveListener(string type, int filter, MessageHandler? handler) => RemoveListener(CreateRequest(type, filter, handler));

    /// <summary>Unsubscribes, and returns the request to its pool.</summary>
    public static void RemoveListener(MessageListener listener)
    {
        if (mMessageHandlers.TryGetValue(listener.MessageType, out OrderedDictionary<int, MessageHandler?>? filters)
            && filters.TryGetValue(listener.Filter, out MessageHandler? chain))
        {
            filters[listener.Filter] = chain -= listener.Handler;
            if (chain is null) filters.Remove(listener.Filter);
            if (filters.Count == 0) mMessageHandlers.Remove(listener.MessageType);
        }
        MessageListener.Release(listener);
    }

    public static void ClearListeners() => mMessageHandlers.Clear();

    public static void SendMessage(string type) => Send(null, "", type, null);

    /// <summary>Sends a short text, which listeners receive in <see cref="IMessage.Recipient"/>.</summary>
    public static void SendMessage(string type, string text) => Send(null, text, type, null);

    public static void SendMessage(object? sender, string type, object? data) => Send(sender, "", type, data);

    public static void SendMessage(object? sender, string type, object?[] datas) => Send(sender, "", type, null, datas);

    /// <summary>Sends to the listeners of one node and to those that receive every message with that name.</summary>
    public static void SendMessage(object? sender, object? recipient, string type, object? data) => Send(sender, recipient ?? "", type, data);

    /// <summary>Delivers a message that the caller has filled in and still owns.</summary>
    public static void SendMessage(IMessage message)
    {
        (string Type, bool HasListener) current = (message.Type, mMessageHandlers.ContainsKey(message.Type));
        if (current != lastLogged) LogUtil.Log($"Message {current.Type}{(current.HasListener ? "" : " (no subscribers)")}");
        lastLogged = current;
        bool isTaken = false;
        if (mMessageHandlers.TryGetValue(message.Type, out OrderedDictionary<int, MessageHandler?>? filters))
        {
            foreach (int filter in filters.Keys.ToArray())
            {
                if (!filters.TryGetValue(filter, out MessageHandler? chain)) continue;
                if (chain is null) RemoveListener(message.Type, filter, null);
                else if (filter == defalteFilter || (message.Recipient is Node recipient && recipient.Id == filter)) isTaken |= Deliver(message, filter, chain);
            }
        }
        if (isTaken) return;
        MessageNotHandled?.Invoke(message);
        message.IsHandled = true;
    }

    static MessageListener CreateRequest(string type, int filter, MessageHandler? handler)
    {
        MessageListener listener = MessageListener.Allocate();
        (listener.MessageType, listener.Filter, listener.Handler) = (type, filter, handler);
        return listener;
    }

    static void Send(object? sender, object recipient, string type, object? data, object?[]? datas = null)
    {
        Message message = Message.Allocate();
        (message.Type, message.Sender, message.Recipient, message.Data) = (type, sender, recipient, data);
        if (datas is not null) message.Datas = datas;
        try
        {
            SendMessage((IMessage)message);
        }
        finally
        {
            Message.Release(message);
        }
    }

    /// <summary>Calls all handlers that were subscribed when delivery to their filter started. Removes handlers of destroyed components.
    /// An exception in one handler is logged and reaches neither the others nor the sender.</summary>
    static bool Deliver(IMessage message, int filter, MessageHandler chain)
    {
        bool isTaken = false;
        foreach (MessageHandler handler in Delegate.EnumerateInvocationList(chain))
        {
            if (handler.Target is Component { IsGone: true })
            {
                RemoveListener(message.Type, filter, handler);
                continue;
            }
            message.IsSent = isTaken = true;
            try
            {
                handler(message);
            }
            catch (Exception error)
            {
                Log.Error($"{handler.Method.DeclaringType?.Name} failed at message {message.Type}", error);
            }
        }
        return isTaken;
    }

    static int FilterOf(Node? owner) => owner.Exists() ? owner.Id : defalteFilter;
}
