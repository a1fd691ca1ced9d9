using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The opening animation of a level: the board is empty at first, then its columns drop in one after another.</summary>
public sealed partial class BattleManager
{
    /// <summary>Seconds between the first and the last column, and seconds that each column needs to drop.</summary>
    const float ColumnsTime = 0.2f, DropTime = 0.2f;

    /// <summary>Shorter than the exit animation of the page above the board.</summary>
    const float ClearTime = 0.12f;

    /// <summary>Views that are already on the board but still hidden.</summary>
    readonly List<Node> arriving = [];

    /// <summary>Fades the pieces out before the level starts again. Otherwise, they would flash up between the pages and vanish.</summary>
    public void ClearBoard() => Tween.Value(Attempt, 1, 0, ClearTime, alpha => ElementRootObject.Alpha = alpha);

    /// <summary>Hides everything on the board until <see cref="FillBoard"/>.</summary>
    public void EmptyBoard()
    {
        arriving.Clear();
        arriving.AddRange(ElementRootObject.Children.Where(view => view.IsActive));
        foreach (Node view in arriving) view.IsActive = false;
    }

    public void FillBoard()
    {
        float width = MatchDataPool.TotalNumColumns * Cof_TileWidth;
        foreach (Node view in arriving)
        {
            Vector2 place = view.Position;
            // The tiles of a surface lie between the columns. They drop together, so that it stays in one piece.
            float share = view.Depth == SurfaceDepth ? 0.5f : Math.Clamp(place.X / width + 0.5f, 0, 1);
            Tween.Delay(Attempt, share * ColumnsTime, () => Drop(view, place));
        }
        arriving.Clear();
    }

    void Drop(Node view, Vector2 place)
    {
        view.Position = place + new Vector2(0, Cof_TileHeight);
        view.IsActive = true;
        view.MoveTo(place, DropTime).Ease(Eases.InQuad).OnDone(() =>
        {
            view.Get<BattlePieces>()?.PlayCommonAnimation(new CoordinateInt(0, -1), isDropEnd: true);
            GameManager.instance.Audio.PlayAudio("sfx_drop");
        });
    }
}
