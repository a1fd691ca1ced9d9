using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Darkens everything except the cells that the player should look at.</summary>
public sealed partial class BattleManager
{
    const int OverPage = 5;

    /// <summary>How far a portal extends beyond its cell, as a fraction of the cell.</summary>
    const float PortalShare = 0.2f;

    const float DarkenTime = 0.12f, BrightenTime = 0.25f;

    BoardShade? _clippingNode;
    Tween? _shadeFade;

    /// <summary>Sorting order of the shade. Anything that should stay bright is drawn above it.</summary>
    public int ClippingNodeSortingOrder { get; private set; }

    /// <summary>Darkens everything except the board.</summary>
    public void SetClipInfo()
    {
        var targets = new List<CoordinateInt>();
        for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
                if (IsShowClipNode(column, row)) targets.Add(new CoordinateInt(column, row));
        SetClipInfo(targets, CurrentBattleUIData.SortingOrder + OverPage);
    }

    /// <summary>Darkens everything except some cells.</summary>
    public void SetClipInfo(List<CoordinateInt>? targets, int sortingOrder)
    {
        if (targets is null || targets.Count == 0)
        {
            LogUtil.LogError("Can't highlight cells: none are given");
            return;
        }
        if (_clippingNode is null)
        {
            _clippingNode = new Node("ClippingNode", _scene) { Alpha = 0 }.Add<BoardShade>();
            _clippingNode.Node.Add<LetterboxShade>();
        }
        _clippingNode.Order = ClippingNodeSortingOrder = sortingOrder;
        _clippingNode.Holes.Clear();
        foreach (CoordinateInt cell in targets)
            if (IsShowClipNode(targets, cell.column, cell.row)) AddHoles(_clippingNode.Holes, cell.column, cell.row);
        ShowClipNode(true);
    }

    public void ShowClipNode(bool isShow)
    {
        if (_clippingNode?.Node is not { } shade) return;
        World.Tweens.KillAll(shade);
        shade.IsActive = true;
        _shadeFade = shade.FadeTo(isShow ? 1 : 0, isShow ? DarkenTime : BrightenTime).OnDone(() => shade.IsActive = isShow);
    }

    /// <summary>Skips the rest of the shade's fade.</summary>
    public void FinishShade() => _shadeFade?.Complete();

    /// <summary>Whether a cell can stay bright: it must have a tile and, on a large board, be in view.</summary>
    public bool IsShowClipNode(int column, int row) => IsInBoard(column, row) && GameDirector.getInstance().tilesExistAtColumnRow(column, row);

    /// <summary>Whether a cell stays bright while some cells are highlighted.</summary>
    public bool IsShowClipNode(List<CoordinateInt> targets, int column, int row) =>
        IsShowClipNode(column, row) && targets.Contains(new CoordinateInt(column, row));

    static void AddHoles(List<(Vector2 Min, Vector2 Max)> holes, int column, int row)
    {
        var size = new Vector2(Cof_TileWidth, Cof_TileHeight);
        Vector2 min = BattleHelper.GetPos(column, row) - size / 2;
        holes.Add((min, min + size));
        if (GameDirector.getInstance().itemsAtColumnRow(column, row)?.getWholeItems().OfType<ItemTransmit>().FirstOrDefault() is not { } portal) return;
        // An entrance extends to the side where pieces leave the cell, an exit to the side where they enter.
        CoordinateInt flow = GameDirector.getInstance().getMoveDiretionAtTile(column, row);
        Vector2 shift = new Vector2(flow.column, flow.row) * size * (portal.TransmitType == TransmitType_In ? PortalShare : -PortalShare);
        holes.Add((min + shift, min + size + shift));
    }
}
