using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The controls of a level and the views that they show.</summary>
public sealed partial class BattleManager
{
    readonly Dictionary<ItemTypeEnum, IBattleElementControl> _elementControls = [];
    readonly Dictionary<ulong, Node> _elementObjectCache = [];
    readonly Dictionary<Node, ulong> _elementIds = [];
    readonly Dictionary<ulong, LineFlyObject> _lineFlyObjectCache = [];

    /// <summary>All controls of the level, in the order in which they were created.</summary>
    public IReadOnlyList<IBattleControl> Controls => _battleControlList;

    /// <summary>Views of pieces and elements, by the ID of the piece or element.</summary>
    public IReadOnlyDictionary<ulong, Node> ElementObjects => _elementObjectCache;

    /// <summary>Creates all controls of the level, in their fixed order.</summary>
    public void LoadControl()
    {
        foreach (Func<IBattleControl> make in BattleControls.All)
        {
            IBattleControl control = make();
            if (control is IBattleElementControl element) _elementControls.Add(element.ItemType, element);
            _battleControlList.Add(control);
        }
    }

    public void AddElementObject(ulong id, Node node)
    {
        _elementObjectCache[id] = node;
        _elementIds[node] = id;
    }

    public Node? GetElementObject(ulong id) => _elementObjectCache.GetValueOrDefault(id);

    /// <summary>Gets the view of a piece, or null if it has none.</summary>
    public static BattlePieces? ViewOf(Pieces? pieces) => pieces is null ? null : instance.GetElementObject(pieces.ObjUUID)?.Get<BattlePieces>();

    public void RemoveElementObject(Node node)
    {
        // Another view may use this ID by now.
        if (_elementIds.Remove(node, out ulong id) && GetElementObject(id) == node) _elementObjectCache.Remove(id);
    }

    public void RemoveElementObject(ulong id)
    {
        if (_elementObjectCache.Remove(id, out Node? node)) _elementIds.Remove(node);
    }

    public LineFlyObject? GetLineFlyObject(ulong id) => _lineFlyObjectCache.GetValueOrDefault(id);

    public void AddLineFlyObject(ulong id, LineFlyObject flight) => _lineFlyObjectCache[id] = flight;

    /// <summary>Removes a flight whose ID is not known.</summary>
    public void RemoveLineFlyObject(LineFlyObject flight)
    {
        foreach ((ulong id, LineFlyObject each) in _lineFlyObjectCache)
        {
            if (each != flight) continue;
            _lineFlyObjectCache.Remove(id);
            return;
        }
    }

    public void RemoveLineFlyObject(ulong id) => _lineFlyObjectCache.Remove(id);

    /// <summary>Creates the views of all pieces and elements on the board.</summary>
    public void DrawElement()
    {
        GameDirector director = GameDirector.getInstance();
        for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
        {
            for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            {
                if (director.piecesAtColumnRow(column, row) is { } pieces) CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, setDefaultPos: true);
                if (director.itemsAtColumnRow(column, row) is not { } items) continue;
                foreach (ItemBase item in items.getWholeItems()) CreateElement(item);
            }
        }
    }

    /// <summary>Creates the view of a piece and registers it under the ID of the piece.</summary>
    public Node CreatePieces(Pieces pieces, int sortingOrder, bool setDefaultPos)
    {
        BattlePieces view = BattlePoolManager.instance.SpawnBattlePieces(true);
        view.LoadPiecesInfo(pieces, sortingOrder, setDefaultPos, playIdle: true, setDefaultParent: true);
        AddElementObject(pieces.ObjUUID, view.Node);
        return view.Node;
    }

    public Node? CreateElement(ItemBase? item)
    {
        if (item is null)
        {
            LogUtil.LogError("Can't create a view for an element that is null");
            return null;
        }
        if (_elementControls.TryGetValue(item.ItemType, out IBattleElementControl? control)) return control.Create(item);
        if (item.ItemType != ItemType_PiecesCreate) LogUtil.LogError($"{item.ItemType} has no view: add its control to {nameof(BattleControls)}");
        return null;
    }

    public Node? CreateElement(BlockBase? block) => block switch
    {
        Pieces pieces => CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, setDefaultPos: true),
        _ => CreateElement(block as ItemBase),
    };

    /// <summary>Creates a temporary view of a piece, without registering it.</summary>
    public BattlePieces CreateTempPieces(Pieces pieces, Vector2 position, int sortingOrder, bool setDefaultPos)
    {
        BattlePieces view = BattlePoolManager.instance.SpawnBattlePieces(true);
        view.LoadPiecesInfo(pieces, sortingOrder, setDefaultPos, playIdle: false, setDefaultParent: true);
        view.Node.WorldPosition = position;
        return view;
    }

    /// <summary>Creates a temporary view of a plain piece.</summary>
    public Node CreateTempPieces(PiecesType type, Vector2 position)
    {
        BattlePieces view = BattlePoolManager.instance.SpawnBattlePieces(true);
        view.LoadTempPiecesInfo(type, position);
        return view.Node;
    }

    /// <summary>Updates the view of a piece to its current state.</summary>
    public void UpdatePiecesSprite(Pieces pieces)
    {
        if (GetElementObject(pieces.ObjUUID) is { } node) UpdatePiecesSprite(node, pieces);
    }

    public void UpdatePiecesSprite(Node node, Pieces pieces) =>
        node.Get<BattlePieces>()?.LoadPiecesInfo(pieces, (int)EBattleOrderInLayer.Pieces, setDefaultPos: true, playIdle: true, setDefaultParent: true);

    public void PlayPiecesAnimation(Node node, CoordinateInt direction, bool isDropEnd) => node.Get<BattlePieces>()?.PlayCommonAnimation(direction, isDropEnd);

    public void ClickElement(ItemBase item)
    {
        if (_elementControls.TryGetValue(item.ItemType, out IBattleElementControl? control)) control.OnClick(item);
    }
}
