/*
 * Paints the board's floor and its frame with Skia, from an array that says which cells exist.
 * Draw replaces the two picture nodes at once, then a routine runs Paint on a worker thread and
 * puts the results into the nodes on the main thread. Paint joins the cells into one path, derives
 * the board and rim outlines from it by growing and shrinking, and fills one bitmap for each
 * picture. The array is read off the main thread and again by later repaints, so it must not
 * change after it is passed in.
 */
using System.Collections;
using System.Numerics;
using SkiaSharp;

namespace Hedgerow;

/// <summary>Paints the cells of a level as one rounded board: a floor below the pieces, and a frame above them that they slide in from.</summary>
static class BoardPainter
{
    /// <summary>
    /// Pixels, 100 to a world unit. Room is the empty border of the bitmaps and has to hold Margin,
    /// Rim and the shifted, blurred shadow, or they are cut off.
    /// </summary>
    const float Margin = 9, Rim = 9, Round = 24, InnerRound = 7, HoleRound = 12, Room = 40, CellInset = 1.5f, CellRound = 13;

    static readonly SKColor Floor = SKColor.Parse("#f04a4fa5"), Edge = SKColor.Parse("#e9ebfb"),
        Shadow = SKColor.Parse("#66120a24"), InnerShadow = SKColor.Parse("#80120a24");
    static readonly SKColor[] CellFill = [SKColor.Parse("#a820245a"), SKColor.Parse("#8c2a2f6b")];
    static readonly SKColor[] CellLine = [SKColor.Parse("#70181b4a"), SKColor.Parse("#506e74cf")];

    static SKSize Tile => new(Cof_TileWidth * 100, Cof_TileHeight * 100);

    /// <summary>Distance from the edge of the cells to the middle of the rim, in world units.</summary>
    public const float Reach = (Margin + Rim / 2) / 100;

    /// <summary>Adds both pictures below a node, replacing existing ones. They are painted on a worker thread; calls back when they are in place.</summary>
    public static void Draw(Node parent, bool[,] cells, Action? onComplete)
    {
        // The frame lies one step above the cover of the surrounding cells, which uses MaskFront *
        // 10. Pieces therefore vanish under the rim and not at a bare edge.
        Picture floor = Replace(parent, "Floor", (int)EBattleOrderInLayer.Tile * 10),
            frame = Replace(parent, "Frame", (int)EBattleOrderInLayer.MaskFront * 10 + 1);
        if (World.Current.Backend.ShowsPixels) World.Current.Routines.Start(parent, Show());
        else onComplete?.Invoke();

        IEnumerator Show()
        {
            // Read before the worker starts, so that the worker doesn't touch the World.
            bool isFine = World.Current.Textures.AreFine;
            (TexturePixels Floor, TexturePixels Frame)? painted = null;
            yield return Loom.RunWorkThreadThenMainThread(() => painted = Paint(cells, isFine));
            if (painted is { } pixels)
            {
                // A repaint runs all of Paint and keeps one half of the result.
                Put(floor, pixels.Floor, isFine => Paint(cells, isFine).Floor);
                Put(frame, pixels.Frame, isFine => Paint(cells, isFine).Frame);
            }
            onComplete?.Invoke();
        }

        void Put(Picture picture, TexturePixels pixels, Func<bool, TexturePixels> paint)
        {
            // Taken from the cells and not from the pixels, so the picture is equally large
            // whatever isFine is.
            SKSizeI size = SizeOf(cells);
            picture.Parts = pixels.VisibleBlocks();
            picture.Sprite = new Sprite
            {
                Name = picture.Node.Name, Texture = World.Current.Textures.Load(pixels, paint), Size = new Vector2(size.Width, size.Height),
            };
        }
    }

    static Picture Replace(Node parent, string name, int order)
    {
        parent.Find(name)?.Destroy();
        Picture picture = new Node(name, parent).Add<Picture>();
        picture.Order = order;
        return picture;
    }

    static SKSizeI SizeOf(bool[,] cells) => new((int)(Tile.Width * cells.GetLength(0) + 2 * Room), (int)(Tile.Height * cells.GetLength(1) + 2 * Room));

    static (TexturePixels Floor, TexturePixels Frame) Paint(bool[,] cells, bool isFine)
    {
        SKSize tile = Tile;
        // The three steps add up to Margin: -15 + 31 - 7 = 9. Growing by 31 and shrinking by 7
        // leaves outer corners with radius 24 (Round), and the last shrinking gives inner corners
        // radius 7 (InnerRound).
        SKSizeI size = SizeOf(cells);
        using SKPath ground = Ground(cells, tile), board = Grow(Grow(Grow(ground, Margin - Round), Round + InnerRound), -InnerRound);
        using var fill = new SKPaint { IsAntialias = true, Color = Floor };

        using SKBitmap floor = Empty(size), frame = Empty(size);
        using (var canvas = new SKCanvas(floor))
        {
            canvas.DrawPath(board, fill);
            DrawCells(canvas, cells, tile);
        }
        // The outer outline grows by 21 and shrinks by 12, which leaves the 9 of Rim. Gaps in the
        // board narrower than 42 pixels close on the way and stay filled.
        using (var canvas = new SKCanvas(frame))
        {
            using SKPath outside = Grow(Grow(board, Rim + HoleRound), -HoleRound), rim = outside.Op(board, SKPathOp.Difference);
            // Clipped to the outside of the board, so this shadow darkens the background only. The
            // next one falls inside, onto floor and pieces. The rim is drawn last and covers where
            // both begin.
            DrawShadow(canvas, outside, board, SKClipOperation.Difference, new SKPoint(0, 7), 9, Shadow);
            DrawShadow(canvas, rim, board, SKClipOperation.Intersect, new SKPoint(0, 3), 4, InnerShadow);
            using var edge = new SKPaint { IsAntialias = true, Color = Edge };
            canvas.DrawPath(rim, edge);
            // The cover of the surrounding cells also hides the corners of the floor, so they are painted again on the frame. Pieces never pass there.
            using SKPath wide = Ground(cells, tile, Round, 0), high = Ground(cells, tile, 0, Round),
                open = wide.Op(high, SKPathOp.Union), corners = board.Op(open, SKPathOp.Difference);
            // Cells extended by 24 to the sides or up and down cover the whole margin of 9 beside
            // them. What remains of the board is the small piece diagonal to each outer corner.
            canvas.DrawPath(corners, fill);
        }
        return (Pixels(floor), Pixels(frame));

        TexturePixels Pixels(SKBitmap painted) => TexturePixels.Of(painted.GetPixelSpan(), size.Width, size.Height, isFine).WithoutMipmaps();
    }

    static SKBitmap Empty(SKSizeI size)
    {
        // The pixels are read as one span of width × height, so the format is fixed here.
        var bitmap = new SKBitmap(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        return bitmap;
    }

    static void DrawShadow(SKCanvas canvas, SKPath shape, SKPath border, SKClipOperation side, SKPoint offset, float softness, SKColor color)
    {
        using var shadow = new SKPaint { IsAntialias = true, Color = color, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, softness) };
        canvas.Save();
        // Clipping must come before the shift: the border stays in place while only the shadow
        // moves.
        canvas.ClipPath(border, side, antialias: true);
        canvas.Translate(offset);
        canvas.DrawPath(shape, shadow);
        canvas.Restore();
    }

    /// <summary>Combines all cells into one shape, after extending each horizontally or vertically.</summary>
    static SKPath Ground(bool[,] cells, SKSize tile, float wider = 0, float higher = 0)
    {
        var ground = new SKPath();
        for (int column = 0; column < cells.GetLength(0); column++)
        {
            for (int row = 0; row < cells.GetLength(1); row++)
            {
                if (!cells[column, row]) continue;
                using var builder = new SKPathBuilder();
                SKRect place = CellAt(cells, column, row, tile);
                place.Inflate(wider, higher);
                builder.AddRect(place);
                using SKPath cell = builder.Detach();
                // Op returns a new path, so the previous one is disposed in each round. The caller
                // owns the last; without cells it is empty.
                SKPath joined = ground.Op(cell, SKPathOp.Union);
                ground.Dispose();
                ground = joined;
            }
        }
        return ground;
    }

    /// <summary>
    /// Row 0 is at the bottom of the board, but y grows downwards in the bitmap. Of 9 rows, row 0
    /// starts 8 tiles below Room and row 8 starts at Room.
    /// </summary>
    static SKRect CellAt(bool[,] cells, int column, int row, SKSize tile) =>
        SKRect.Create(Room + column * tile.Width, Room + (cells.GetLength(1) - 1 - row) * tile.Height, tile.Width, tile.Height);

    static void DrawCells(SKCanvas canvas, bool[,] cells, SKSize tile)
    {
        for (int column = 0; column < cells.GetLength(0); column++)
        {
            for (int row = 0; row < cells.GetLength(1); row++)
            {
                if (!cells[column, row]) continue;
                SKRect cell = CellAt(cells, column, row, tile);
                // Neighbours end up 3 pixels apart. Each line reaches 1 pixel beyond its cell, so
                // 1 pixel of floor shows between them.
                cell.Inflate(-CellInset, -CellInset);
                // Alternates like a chessboard: (0, 0) and (1, 1) get shade 0, (1, 0) gets 1.
                int shade = (column + row) % 2;
                using var fill = new SKPaint { IsAntialias = true, Color = CellFill[shade] };
                using var line = new SKPaint { IsAntialias = true, Color = CellLine[shade], Style = SKPaintStyle.Stroke, StrokeWidth = 2 };
                canvas.DrawRoundRect(cell, CellRound, CellRound, fill);
                canvas.DrawRoundRect(cell, CellRound, CellRound, line);
            }
        }
    }

    /// <summary>Moves the edge of a shape outwards, or inwards if the distance is negative, and rounds its corners.</summary>
    static SKPath Grow(SKPath shape, float by)
    {
        // A stroke is centred on the outline, so twice the distance reaches just far enough to
        // each side. For -7 it is 14 wide, and its inner half is cut off the shape.
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = MathF.Abs(by) * 2, StrokeJoin = SKStrokeJoin.Round };
        using SKPath seam = pen.GetFillPath(shape)!;
        return shape.Op(seam, by > 0 ? SKPathOp.Union : SKPathOp.Difference);
    }
}
