using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A level begins with an empty board. Its columns drop in one after the other.</summary>
public sealed partial class BattleManager
{
    /// <summary>Seconds from the first column to the last, and those that each needs.</summary>
    const float ColumnsTime = 0.2f, DropTime = 0.2f;

    /// <summary>What stands on the board and is not seen yet.</summary>
    readonly List<Node> arriving = [];

    /// <summary>Keeps the board empty until it is filled.</summary>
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
            Tween.Delay(Attempt, Math.Clamp(place.X / width + 0.5f, 0, 1) * ColumnsTime, () => Drop(view, place));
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
