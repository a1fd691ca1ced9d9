using System.Numerics;

namespace Hedgerow;

/// <summary>The layout of the bubble: its size, the rows of its images, and its position on the screen.</summary>
public sealed partial class Permanent_AwardPreview
{
    const float FrameBorder = 50, TextBorder = 48, SideBorder = 40;

    /// <summary>Minimum width of a bubble with text for which no other width is specified.</summary>
    const float MinTextWidth = 600;

    /// <summary>How far the arrow overlaps the frame. The edge of a bubble with a single low row is flatter.</summary>
    const float ArrowDepth = 24, FlatArrowDepth = 14, FlatHeight = 144;

    /// <summary>Minimum distance of the arrow from the ends of an edge, so that it doesn't touch the round corners.</summary>
    const float Corner = 60;

    /// <summary>Distance from the pressed element to the bubble, in world units.</summary>
    static readonly Vector2 _offsetY = new(0, 0.5f);

    /// <summary>Number of images in the first and second row. Each entry applies up to a total number of images. 99 means all remaining images.</summary>
    static readonly Dictionary<EAwardPreviewType, (int UpTo, int First, int Second)[]> Rows = new()
    {
        [EAwardPreviewType.MedalActivity] = [(4, 99, 0), (6, 3, 99), (8, 4, 99), (int.MaxValue, 3, 3)],
        [EAwardPreviewType.CollecteActivity] = [(5, 99, 0), (6, 3, 99), (7, 4, 99), (int.MaxValue, 5, 99)],
        [EAwardPreviewType.PassActivity] = [(3, 99, 0), (4, 2, 99), (6, 3, 99), (int.MaxValue, 3, 3)],
    };

    /// <summary>Returns the row of an image: 0, 1 or 2.</summary>
    internal static int RowOf(EAwardPreviewType type, int index, int total)
    {
        if (!Rows.TryGetValue(type, out (int UpTo, int First, int Second)[]? table)) return 0;
        (_, int first, int second) = Array.Find(table, row => total <= row.UpTo);
        return index < first ? 0 : index < first + second ? 1 : 2;
    }

    void ImmediatelyFlushLayout()
    {
        Util.RefreshImmediately(Tran_AllItems);
        Util.RefreshImmediately(Txt_Item.Node);
    }

    void ShowText()
    {
        bool hasText = _permanentData.Text.Length > 0;
        Txt_Item.Node.IsActive = hasText;
        if (hasText) Txt_Item.SetStr(_permanentData.Text, _permanentData.param);
        ImmediatelyFlushLayout();
        Tran_AllItems.SetLocalPositionY(hasText ? -_permanentData.Dis - Txt_Item.Node.Box!.Height : 5);
        ImmediatelyFlushLayout();
    }

    /// <summary>Sets the size of the bubble and its position beside the pressed element.</summary>
    void SetUIInfo()
    {
        PermanentAwardData data = _permanentData;
        bool hasText = data.Text.Length > 0;
        float text = hasText ? Txt_Item.Node.Box!.Height + TextBorder : 0, least = hasText && data.Width == 0 ? MinTextWidth : data.Width;
        var size = new Vector2(MathF.Max(Tran_Items1.Box!.Width + SideBorder, least), Tran_AllItems.Box!.Height + FrameBorder + text + data.Height);
        Img_Frame.Box!.Size = Tran_Tips.Box!.Size = size;

        Node arrow = Img_Direction.Node;
        bool isBeside = data.Dir is EAwardPreviewPos.Left or EAwardPreviewPos.Right;
        int side = data.Dir is EAwardPreviewPos.Down or EAwardPreviewPos.Left ? -1 : 1;
        arrow.Rotation = data.Dir switch { EAwardPreviewPos.Left => 270, EAwardPreviewPos.Right => 90, _ => 0 };
        if (isBeside)
        {
            Tran_Tips.WorldPosition = data.WorldPos;
            Tran_Tips.Position += new Vector2(side * size.X / 2, 0);
            arrow.Position = new Vector2(-side * (size.X / 2 - ArrowDepth), 0);
        }
        else
        {
            Tran_Tips.WorldPosition = data.WorldPos + data.Offset + side * _offsetY;
            Tran_Tips.Position += new Vector2(0, side * size.Y / 2);
            arrow.Position = new Vector2(0, -side * (size.Y / 2 - (size.Y == FlatHeight ? FlatArrowDepth : ArrowDepth)));
            SpriteLoader.instance.LoadSprite(Img_Direction, side > 0 ? "frame_com_bubble3" : "frame_com_bubble2");
        }
        KeepOnScreen(size, isBeside);
    }

    /// <summary>Shifts the bubble into its area. The arrow keeps pointing at the pressed element.</summary>
    void KeepOnScreen(Vector2 size, bool isBeside)
    {
        Vector2 place = Tran_Tips.Position, pressed = Tran_Tips.Parent!.ToLocal(_permanentData.WorldPos);
        float area = _permanentData.WidthArea > 0 ? _permanentData.WidthArea
            : (isBeside ? GameManager.instance.GetRootCanvasHeight() : GameManager.instance.GetRootCanvasWidth()) / 2;
        if (isBeside)
        {
            Tran_Tips.SetLocalPositionY(Shifted(place.Y, size.Y / 2, area));
            Img_Direction.Node.SetLocalPositionY(Pointing(pressed.Y - Tran_Tips.Position.Y, size.Y / 2));
        }
        else
        {
            Tran_Tips.SetLocalPositionX(Shifted(place.X, size.X / 2, area));
            Img_Direction.Node.SetLocalPositionX(Pointing(pressed.X - Tran_Tips.Position.X, size.X / 2));
        }

        static float Shifted(float at, float half, float area) => at + half > area ? area - half : at - half < -area ? half - area : at;

        static float Pointing(float at, float half) => Math.Clamp(at, -MathF.Max(half - Corner, 0), MathF.Max(half - Corner, 0));
    }
}
