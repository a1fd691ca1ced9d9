using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A glowing outline around a group of cells, for the tutorial.</summary>
public sealed partial class MsgSwapTipsInfoControl
{
    const float LineScale = 0.97f;

    static readonly (int Column, int Row, float Angle)[] Sides = [(0, -1, 0), (0, 1, 180), (-1, 0, -90), (1, 0, 90)];

    readonly List<Action> _swapTipsLines = [];

    /// <summary>Draws the outline of a set of cells.</summary>
    public void DrawHintLine(IReadOnlyList<CoordinateInt> cells)
    {
        ClearTipsLine();
        foreach (CoordinateInt cell in cells)
        {
            foreach ((int column, int row, float angle) in Sides)
            {
                if (cells.Contains(new CoordinateInt(cell.column + column, cell.row + row))) continue;
                DrawSide(BattleHelper.GetPos(cell.column, cell.row) + new Vector2(column * Cof_TileWidth, row * Cof_TileHeight) / 2, angle);
            }
        }
    }

    public void ClearTipsLine()
    {
        foreach (Action leave in _swapTipsLines) leave();
        _swapTipsLines.Clear();
    }

    void DrawSide(Vector2 place, float angle)
    {
        if (BattlePoolManager.instance.SpawnParticle(EBattleParticleType.Effect_Move_NoticeFrame) is not { } line) return;
        line.Position = place;
        line.Rotation = angle;
        line.Scale = new Vector2(LineScale);
        // Half of the line would be hidden if it were drawn below the shade around the cells.
        BattleHelper.SetParticleSortingOrder(line, BattleManager.instance.ClippingNodeSortingOrder, multiply: false);
        Util.PlayParticleSystem(line);
        _swapTipsLines.Add(BattlePoolManager.instance.CreateReturnAction(line));
    }
}
