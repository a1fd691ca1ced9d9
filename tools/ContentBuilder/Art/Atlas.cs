/*
 * Places pictures on square pages and writes the pages as textures, with a sprite for each
 * picture. Add only collects. Write sorts the items, lets a Skyline for each page find their
 * places, and then copies the pixels and computes the sprite data from those places. Only the
 * drawn part of a picture takes up room, and its sprite data records where that part belongs in
 * the whole.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Packs pictures into as few pages as possible.</summary>
sealed class Atlas(string name)
{
    const int PageSize = 2048;

    /// <summary>Pixels around each picture, filled with its own edges, so that neighbours don't bleed into each other in mipmaps.</summary>
    const int Padding = 4;

    readonly List<Item> items = [];

    public void Add(string sprite, Bitmap bitmap, SpriteSettings settings) => items.Add(new Item(sprite, bitmap, bitmap.Drawn(), settings));

    /// <summary>Adds the pages and their sprites to a bundle.</summary>
    public void Write(BundleWriter to)
    {
        // Tall pictures first leave fewer gaps. Names break ties, because List.Sort doesn't keep
        // the order of equal items and the pages should come out the same each time.
        items.Sort((a, b) => b.Drawn.Height != a.Drawn.Height ? b.Drawn.Height - a.Drawn.Height : string.CompareOrdinal(a.Name, b.Name));
        var pages = new List<Skyline>();
        foreach (Item item in items)
        {
            int width = item.Drawn.Width + Padding * 2, height = item.Drawn.Height + Padding * 2;
            // With padding on both sides, 2040 pixels is the most that fits. The check also
            // ensures that the loop below ends, since an empty page then has room for any item.
            if (width > PageSize || height > PageSize) throw new InvalidDataException($"Sprite '{item.Name}' is larger than a page of {PageSize} pixels");
            // Tries the pages from the first one, so small pictures still fill gaps in earlier
            // pages. A page is only opened when all others are full.
            for (item.Page = 0; ; item.Page++)
            {
                if (item.Page == pages.Count) pages.Add(new Skyline(PageSize));
                if (pages[item.Page].Place(width, height) is not var (x, y)) continue;
                (item.X, item.Y) = (x + Padding, y + Padding);
                break;
            }
        }
        for (int page = 0; page < pages.Count; page++)
        {
            // Never empty, because a page is only opened for an item that then fits, so Max has
            // something to work on.
            Item[] here = [.. items.Where(item => item.Page == page)];
            // Cuts off the unused right and lower part of the page.
            int width = Even(here.Max(item => item.X + item.Drawn.Width + Padding)), height = Even(here.Max(item => item.Y + item.Drawn.Height + Padding));
            var pixels = new byte[width * height * 4];
            foreach (Item item in here) item.CopyTo(pixels, width);
            string texture = $"{name}#{page}";
            to.Add(AssetKind.Texture, texture, BundleWriter.TextureData(width, height, pixels));
            foreach (Item item in here) to.Add(AssetKind.Sprite, [item.Name, .. item.Settings.Aliases], item.Data(texture, width, height));
        }

        // Rounds up to a multiple of 4: 1001 becomes 1004, and 1000 stays.
        static int Even(int size) => (size + 3) / 4 * 4;
    }

    sealed class Item(string name, Bitmap bitmap, SKRectI drawn, SpriteSettings settings)
    {
        public string Name => name;
        public SKRectI Drawn => drawn;
        public SpriteSettings Settings => settings;
        /// <summary>
        /// Set by Write before CopyTo and Data use them. X and Y are the corner of the drawn part,
        /// inside the padding.
        /// </summary>
        public int Page, X, Y;

        public void CopyTo(byte[] page, int width)
        {
            // Rows above and below the picture repeat its first and last row: y = -4 reads row 0.
            for (int y = -Padding; y < drawn.Height + Padding; y++)
            {
                // Both count pixels, and each takes four bytes, hence the factor 4 below.
                int from = (drawn.Top + Math.Clamp(y, 0, drawn.Height - 1)) * bitmap.Width + drawn.Left, to = (Y + y) * width + X;
                bitmap.Pixels.AsSpan(from * 4, drawn.Width * 4).CopyTo(page.AsSpan(to * 4));
                // Spreads the first and last pixel of the row outwards. In the padding rows this
                // fills the corners too.
                for (int x = 1; x <= Padding; x++)
                {
                    bitmap.Pixels.AsSpan(from * 4, 4).CopyTo(page.AsSpan((to - x) * 4));
                    bitmap.Pixels.AsSpan((from + drawn.Width - 1) * 4, 4).CopyTo(page.AsSpan((to + drawn.Width - 1 + x) * 4));
                }
            }
        }

        public byte[] Data(string texture, int pageWidth, int pageHeight)
        {
            var whole = new Vector2(bitmap.Width, bitmap.Height);
            var page = new Vector2(pageWidth, pageHeight);
            // A given width scales the height along: 400 by 200 pixels with width 100 are shown as
            // 100 by 50. Otherwise the density divides both. The fractions after it say which part
            // of the whole is drawn, counted from the bottom, so rows are subtracted from the
            // height.
            return BundleWriter.SpriteData(texture, settings.Width is { } shown ? whole * (shown / whole.X) : whole / settings.Density,
                new Vector2(drawn.Left, bitmap.Height - drawn.Bottom) / whole, new Vector2(drawn.Right, bitmap.Height - drawn.Top) / whole,
                new Vector2(X, Y + drawn.Height) / page, new Vector2(X + drawn.Width, Y) / page,
                settings.Pivot, settings.Border);
        }
    }
}

/// <summary>The upper outline of the occupied area of a page. New pictures go where they end up lowest.</summary>
sealed class Skyline(int size)
{
    /// <summary>
    /// The steps run from left to right without gaps or overlaps and together span the whole width.
    /// Y is the first free row below what is placed there.
    /// </summary>
    readonly List<(int X, int Y, int Width)> steps = [(0, 0, size)];

    /// <summary>Finds a place for a rectangle, or returns null if the page is full.</summary>
    public (int X, int Y)? Place(int width, int height)
    {
        int best = -1, bestY = int.MaxValue;
        // Tries the left end of each step and stops where the rectangle would stick out on the
        // right, as later steps lie further right still.
        for (int i = 0; i < steps.Count && steps[i].X + width <= size; i++)
        {
            int y = Rest(i, width);
            // The strict comparison prefers the leftmost of equally good places.
            if (y + height <= size && y < bestY) (best, bestY) = (i, y);
        }
        if (best < 0) return null;
        int x = steps[best].X;
        Cover(best, x, bestY + height, width);
        return (x, bestY);
    }

    /// <summary>
    /// The rectangle rests on the furthest step that it touches: on steps of width 50 with Y 10 and
    /// 30, a width of 60 gives 30. The space left over the first one is not used again.
    /// </summary>
    int Rest(int step, int width)
    {
        int y = 0, end = steps[step].X + width;
        for (; step < steps.Count && steps[step].X < end; step++) y = Math.Max(y, steps[step].Y);
        return y;
    }

    /// <summary>
    /// Replaces the outline under the new rectangle. On an empty page of 2048, one of 100 by 50
    /// leaves the steps (0, 50, 100) and (100, 0, 1948).
    /// </summary>
    void Cover(int step, int x, int top, int width)
    {
        int end = x + width;
        while (step < steps.Count && steps[step].X < end)
        {
            (int left, int y, int span) = steps[step];
            if (left + span <= end)
            {
                // The next step moves to this index, so it must not be advanced.
                steps.RemoveAt(step);
                continue;
            }
            // This step reaches beyond the rectangle, so only its right remainder is kept, at its
            // old height.
            steps[step] = (end, y, left + span - end);
            break;
        }
        steps.Insert(step, (x, top, width));
    }
}
