namespace Engine;

/// <summary>Creates the mipmaps of a texture, each half the size of the previous one, so that the graphics card doesn't have to.</summary>
static class Mipmaps
{
    /// <summary>The size in bytes of a texture with all its mipmaps.</summary>
    public static int Size(int width, int height)
    {
        int size = width * height * 4;
        while (width > 1 || height > 1)
        {
            (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
            size += width * height * 4;
        }
        return size;
    }

    /// <summary>The number of mipmap levels, including the full size.</summary>
    public static int Count(int width, int height) => 1 + (int)Math.Log2(Math.Max(width, height));

    /// <summary>Returns the pixels of a texture followed by its mipmaps.</summary>
    public static byte[] Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        byte[] all = GC.AllocateUninitializedArray<byte>(Size(width, height));
        pixels.CopyTo(all);
        Fill(all, width, height);
        return all;
    }

    /// <summary>Fills in the mipmaps after the full-size pixels.</summary>
    public static void Fill(byte[] pixels, int width, int height)
    {
        int from = 0;
        while (width > 1 || height > 1)
        {
            int to = from + width * height * 4, nextWidth = Math.Max(width / 2, 1), nextHeight = Math.Max(height / 2, 1);
            int right = width > 1 ? 4 : 0, below = height > 1 ? width * 4 : 0, source = from, row = width * 4;
            Parallel.For(0, (nextHeight + 63) / 64, band =>
            {
                for (int y = band * 64; y < Math.Min(band * 64 + 64, nextHeight); y++)
                {
                    int a = source + y * 2 * row, b = to + y * nextWidth * 4;
                    for (int x = 0; x < nextWidth; x++, a += 8, b += 4)
                        for (int part = 0; part < 4; part++)
                            pixels[b + part] =
                                (byte)((pixels[a + part] + pixels[a + right + part] + pixels[a + below + part] + pixels[a + below + right + part] + 2) >> 2);
                }
            });
            (from, width, height) = (to, nextWidth, nextHeight);
        }
    }
}
