/*
 * Shows a drill that is fed with pieces and then drives off the board. Init loads the pictures for
 * its direction and sets the count, which OnPiecesCollect lowers until the bit spins and the
 * window closes. The departure does not depend on that count: Update watches the state of the
 * ItemDrill and calls LeaveBoard once it is no longer none. The drill field is then cleared, so
 * this happens once per Init.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The view of a drill. It counts the collected pieces, trembles when it is full, and leaves the board when the rules start it.</summary>
public sealed class DrillView : BattlePiecesBase
{
    /// <summary>
    /// Four pictures at 20 per second make one cycle of the bit last 0.2 seconds.
    /// </summary>
    const int BitPictures = 4;
    const float BitPicturesInSecond = 20;

    /// <summary>Distance that the drill moves, in cells. This is enough to leave any screen.</summary>
    const int CellsOut = 18;

    /// <summary>Distance of the window behind the centre of the drill.</summary>
    const float WindowDistance = 0.49f;

    const float PieceInWindow = 0.6f;

    [Node("Look")] readonly MotionPlayer look = null!;
    [Node("Look/Bit")] readonly SpriteRenderAnimation bit = null!;
    [Node("Look/Body")] readonly Picture body = null!;
    [Node("Look/Window")] readonly Node window = null!;
    [Node("Look/Window/Piece")] readonly Picture piece = null!;
    [Node("Look/Window/Count")] readonly Label count = null!;
    [Node("Look/Window/Full")] readonly Node full = null!;
    [Node("Chips")] readonly Particles chips = null!;

    ItemDrill? drill;
    int left;

    public override Vector2 PiecesFlyTargetPos => window.WorldPosition;
    public override float PieceScale => PieceInWindow;
    public override PiecesCollectMove Move => PiecesCollectMove.ToDrill;

    /// <summary>
    /// One cell in the drill's direction, in world units. It needs the drill field, so it can't be
    /// used after Update has cleared it.
    /// </summary>
    Vector2 Step => new(drill!.Direction.column * Cof_TileWidth, drill.Direction.row * Cof_TileHeight);

    public void Init(ItemDrill item)
    {
        drill = item;
        left = item.CollectCount;
        string direction = BattleHelper.NameOf(item.DirectionType);
        SpriteLoader.instance.LoadSprite(body, $"drill_body_{direction}");
        SpriteLoader.instance.LoadSprite(piece, BattleHelper.GetPiecesSpriteName(item.CollectType, 0));
        // Pictures are numbered from 1. OfType drops those that fail to load, so the list may be
        // shorter than four.
        bit.SpriteFrames = [.. Enumerable.Range(1, BitPictures).Select(number =>
            ResourceManager.instance.LoadAsset<Sprite>($"drill_bit_{direction}_{number}", groupName: BattleManager.ResourceGroup)).OfType<Sprite>()];
        (bit.FPS, bit.Loop) = (BitPicturesInSecond, true);
        bit.Stop();
        bit.SetSprite(0);
        // Normalizing makes the distance independent of the cell size: a drill facing +X has its
        // window at -0.49 on that axis.
        window.Position = Vector2.Normalize(Step) * -WindowDistance;
        // Half a step from the item's cell is the border to the next cell, so the picture is
        // centred over two cells.
        Node.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + Step / 2;
        BattleHelper.StackRenderers(Node, (int)EBattleOrderInLayer.Pieces);
        ShowCount();
        look.Play("rest");
    }

    public void OnClick()
    {
        // A full drill ignores taps, because "tap" would interrupt the "close" and "run" motions.
        if (left > 0) look.Play("tap");
    }

    /// <summary>Called when a piece arrives.</summary>
    public override void OnPiecesCollect()
    {
        left--;
        ShowCount();
        GameManager.instance.Audio.PlayAudio(left > 0 ? "sfx_drill_feed" : "sfx_drill_full");
        if (left > 0)
        {
            look.Play("feed");
            return;
        }
        bit.PlayFromZeroFrame();
        look.Play("close", () => look.Play("run"));
    }

    /// <summary>Starts the drill when its state changes, because the rules send no message for this.</summary>
    protected override void Update()
    {
        if (drill is not { } started || started.isMatchStateNone()) return;
        // LeaveBoard uses Step, so the field may be cleared only afterwards.
        LeaveBoard();
        drill = null;
    }

    void LeaveBoard()
    {
        BattleHelper.StackRenderers(Node, (int)EBattleOrderInLayer.Effect_Line_Fly);
        chips.Play();
        GameManager.instance.Audio.PlayAudio("sfx_drill_run");
        MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_SHAKE_CAMERA, 1);
        // The time grows with the distance and the ease is linear, so the drill crosses each cell
        // in exactly one strike interval. Another ease would break that pace.
        Node.MoveBy(Step * CellsOut, CellsOut * Cof_Time_DrillStrikeInterval).Ease(Eases.Linear)
            .OnDone(BattlePoolManager.instance.CreateReturnAction(Node, isElement: true));
    }

    void ShowCount()
    {
        count.Text = $"{Math.Max(left, 0)}";
        count.Node.IsActive = left > 0;
        full.IsActive = left <= 0;
    }
}
