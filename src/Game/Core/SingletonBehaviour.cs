namespace Hedgerow;

/// <summary>A singleton service that the start-up creates. Further instances work, but <see cref="instance"/> never returns them.</summary>
public abstract class SingletonBehaviour<T> : Component where T : SingletonBehaviour<T>
{
    static T? _instance;

    /// <summary>The instance; null until the start-up has created it. Check with <c>instance.Exists()</c>.</summary>
    public static T instance => _instance.Exists() ? _instance : null!;

    protected override void Created()
    {
        if (_instance.Exists())
            Log.Warning($"Duplicate {typeof(T).Name} on '{Node.Name}' is ignored: the one on '{_instance.Node.Name}' is used");
        else _instance = (T)this;
    }
}

/// <summary>A singleton service that is created on first access.</summary>
public abstract class SingletonBehaviourWhenNeed<T> : Component where T : SingletonBehaviourWhenNeed<T>, new()
{
    static T? _instance;

    public static T instance
    {
        get
        {
            // An instance created while its world was ending can't be used in the next one.
            if (_instance.Exists() && _instance.Node.World == World.Current) return _instance;
            // Assigned before it is added, because its creation may already access the instance.
            _instance = new T();
            return new Node(typeof(T).Name).Add(_instance);
        }
    }
}

/// <summary>A singleton data object without a node, created on first access.</summary>
public abstract class SingletonScriptable<T> where T : SingletonScriptable<T>, new()
{
    static T? _instance;

    public static T instance
    {
        get
        {
            Init();
            return _instance!;
        }
    }

    /// <summary>Creates the instance, unless it exists.</summary>
    public static void Init()
    {
        if (_instance is not null) return;
        // Assigned first, because AfterCreate may already access the instance.
        _instance = new T();
        _instance.AfterCreate();
    }

    /// <summary>Called once after the creation.</summary>
    protected virtual void AfterCreate() { }
}
