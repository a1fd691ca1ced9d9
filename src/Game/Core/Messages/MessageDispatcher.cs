namespace Hedgerow;

/// <summary>The message bus: tells features that don't call one another what happened, by name, at once, in the order in which they began to listen.</summary>
public static class MessageDispatcher
{
    /// <summary>The filter of those who want every message of a name.</summary>
    const int defalteFilter = -1;

    /// <summary>By name and by filter: the id of the node that a message must be for.</summary>
    static readonly Dictionary<string, OrderedDictionary<int, MessageHandler?>> mMessageHandlers = [];

    /// <summary>What the log has heard last. Every falling piece sends a message in each frame: told once, they leave room for the story of the game.</summary>
    static (string Type, bool IsHeard) lastTold;

    /// <summary>Told of messages that nobody took.</summary>
    public static MessageHandler? MessageNotHandled { get; set; }

    public static void AddListener(string type, MessageHandler? handler) => AddListener(type, defalteFilter, handler);

    /// <summary>Listens to messages of a name that are for one node.</summary>
    public static void AddListener(Node? owner, string type, MessageHandler? handler) => AddListener(type, FilterOf(owner), handler);

    public static void AddListener(string type, int filter, MessageHandler? handler)
    {
        if (!mMessageHandlers.TryGetValue(type, out OrderedDictionary<int, MessageHandler?>? filters)) mMessageHandlers[type] = filters = [];
        filters[filter] = filters.GetValueOrDefault(filter) + handler;
    }

    public static void RemoveListener(string type, MessageHandler? handler) => RemoveListener(type, defalteFilter, handler);

    public static void RemoveListener(Node? owner, string type, MessageHandler? handler) => RemoveListener(type, FilterOf(owner), handler);

    /// <summary>Ends the registration of a handler that was added last.</summary>
    public static void RemoveListener(string type, int filter, MessageHandler? handler)
    {
        if (!mMessageHandlers.TryGetValue(type, out OrderedDictionary<int, MessageHandler?>? filters)
            || !filters.TryGetValue(filter, out MessageHandler? chain)) return;
        filters[filter] = chain -= handler;
        if (chain is null) filters.Remove(filter);
        if (filters.Count == 0) mMessageHandlers.Remove(type);
    }

    public static void ClearListeners() => mMessageHandlers.Clear();

    public static void SendMessage(string type) => Send(null, "", type, null);

    /// <summary>Sends a short text along, as the recipient.</summary>
    public static void SendMessage(string type, string text) => Send(null, text, type, null);

    public static void SendMessage(object? sender, string type, object? data) => Send(sender, "", type, data);

    public static void SendMessage(object? sender, string type, object?[] datas) => Send(sender, "", type, null, datas);

    /// <summary>Sends to one recipient: those who listen for that node, and those who listen to all.</summary>
    public static void SendMessage(object? sender, object? recipient, string type, object? data) => Send(sender, recipient ?? "", type, data);

    /// <summary>Delivers a message that the caller filled and keeps.</summary>
    public static void SendMessage(IMessage message)
    {
        (string Type, bool IsHeard) told = (message.Type, mMessageHandlers.ContainsKey(message.Type));
        if (told != lastTold) LogUtil.Log($"Message {told.Type}{(told.IsHeard ? "" : ", which nobody hears")}");
        lastTold = told;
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

    /// <summary>Calls all handlers that were there when their turn came.
    /// Those of a component that is gone end here, and one that fails costs neither the others nor the sender anything.</summary>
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
