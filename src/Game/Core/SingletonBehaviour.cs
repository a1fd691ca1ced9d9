namespace Hedgerow;

/// <summary>A service of which there is one, made by the start-up. A second one works too, but nobody reaches it.</summary>
public abstract class SingletonBehaviour<T> : Component where T : SingletonBehaviour<T>
{
    static T? _instance;

    /// <summary>The one; null until the start-up has made it, which <c>instance.Exists()</c> tells.</summary>
    public static T instance => _instance.Exists() ? _instance : null!;

    protected override void Created()
    {
        if (_instance.Exists())
            LogUtil.LogWarning($"There is a {typeof(T).Name} already, on '{_instance.Node.Name}': the one on '{Node.Name}' is reached by nobody");
        else _instance = (T)this;
    }
}

/// <summary>A service of which there is one, made by the first who asks for it.</summary>
public abstract class SingletonBehaviourWhenNeed<T> : Component where T : SingletonBehaviourWhenNeed<T>, new()
{
    static T? _instance;

    public static T instance
    {
        get
        {
            // One that was made while its world ended is of no use to the next.
            if (_instance.Exists() && _instance.Node.World == World.Current) return _instance;
            // Known before it is added, because its creation may ask for it already.
            _instance = new T();
            return new Node(typeof(T).Name).Add(_instance);
        }
    }
}
