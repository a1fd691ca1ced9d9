
namespace Hedgerow;

/// <summary>A pool of pre-created copies of one template.</summary>
public sealed class UIPrefabPoolEntity(string prefabName, int capacity, ESceneType sceneType = ESceneType.All)
{
    public const string GROUP_NAME = "PrefabPoolEntity";

    readonly Queue<Node> _itemQueue = [];
    int _index;

    public string PrefabName => prefabName;

    /// <summary>The number of copies in a full pool.</summary>
    public int Capacity { get; private set; } = capacity;

    public ESceneType SceneType => sceneType;

    public Node? DefaultParent { get; private set; }

    public Template? PrefabObj { get; private set; }

    public void InitPool(Node parent)
    {
        DefaultParent = parent;
        if (Capacity <= 0) LogUtil.LogError($"The pool of '{PrefabName}' has the capacity 0: set one");
    }

    public void ChangeCapacity(int count) => Capacity = count;

    public void SetOriginGameObject(Template? template) => PrefabObj = template;

    /// <summary>Whether copies are missing and the template to create them is loaded.</summary>
    public bool NeedAddGameObject() => PrefabObj is not null && _itemQueue.Count < Capacity;

    public int GetNeedAddGameObjectCount() => Capacity - _itemQueue.Count;

    public void AddGameObject(int count = 1)
    {
        for (int i = 0; i < count; i++)
        {
            Node copy = PrefabObj!.Create(DefaultParent);
            copy.Name = $"{PrefabName}_{++_index}";
            _itemQueue.Enqueue(copy);
        }
    }

    /// <summary>Takes a copy from the pool. If the pool is empty, creates a copy and keeps one ready from then on.</summary>
    public Node? GetGameObject(Node? parent)
    {
        if (_itemQueue.TryDequeue(out Node? copy))
        {
            if (parent is not null) copy.SetParent(parent, keepPlace: false);
            return copy;
        }
        if (ResourceManager.instance.LoadAsset<Template>(PrefabName, groupName: GROUP_NAME, isPermanent: true) is not { } template) return null;
        Capacity = 1;
        return template.Create(parent ?? DefaultParent);
    }

    /// <summary>Describes the pool for the log; empty if the log level excludes information messages.</summary>
    public override string ToString() => LogUtil.LogLevel < E_LogLevel.Info ? ""
        : $"PrefabName = {PrefabName} \nInitCount = {Capacity} \n_itemQueue.Count = {_itemQueue.Count} \n";

    public void Release()
    {
        PrefabObj = null;
        while (_itemQueue.TryDequeue(out Node? copy)) copy.Destroy();
    }
}
