/*
 * Turns raw pixels into one compact block and back again. Pack writes a compressed chunk per band,
 * each behind its length; Open reads the lengths to find the chunks, unpacks them straight into
 * the final array and lets Mipmaps fill in the rest. Width and height aren't stored, so Open needs
 * the same values that Pack got.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;

namespace Engine;

/// <summary>Compresses pixels so that they decompress fast: in bands of rows that are independent of each other and are processed in parallel.</summary>
public static class PixelPack
{
    const int BandRows = 128;

    /// <summary>Compresses pixels of four bytes each.</summary>
    public static byte[] Pack(byte[] pixels, int width, int height)
    {
        int row = width * 4;
        // Rounds up to keep a shorter last band: a height of 300 gives 3 bands, of 128, 128 and 44
        // rows.
        var bands = new byte[(height + BandRows - 1) / BandRows][];
        Parallel.For(0, bands.Length, band =>
        {
            int first = band * BandRows, rows = Math.Min(BandRows, height - first);
            // A copy, so the caller's pixels stay unchanged. The loop goes from the last row up
            // because the row above must still hold its real values when it is subtracted. The
            // first row of a band stays as it is, so no band needs another.
            byte[] change = pixels.AsSpan(first * row, rows * row).ToArray();
            // Neighbouring rows are similar, so the difference to the row above compresses well.
            for (int y = rows - 1; y > 0; y--)
                for (int i = y * row; i < (y + 1) * row; i++) change[i] -= change[i - row];
            using var packed = new MemoryStream();
            // Closing the stream writes the last compressed bytes, so it must come before ToArray.
            using (var squeeze = new DeflateStream(packed, CompressionLevel.Optimal)) squeeze.Write(change);
            bands[band] = packed.ToArray();
        });
        using var all = new MemoryStream();
        Span<byte> length = stackalloc byte[4];
        foreach (byte[] band in bands)
        {
            BinaryPrimitives.WriteInt32LittleEndian(length, band.Length);
            all.Write(length);
            all.Write(band);
        }
        return all.ToArray();
    }

    /// <summary>Decompresses the result of <see cref="Pack"/> and appends the mipmaps.</summary>
    public static byte[] Open(byte[] packed, int width, int height)
    {
        int row = width * 4;
        byte[] pixels = GC.AllocateUninitializedArray<byte>(Mipmaps.Size(width, height));
        var bands = new (int Offset, int Length)[(height + BandRows - 1) / BandRows];
        // This can't run in parallel: a band's offset depends on the lengths before it. With
        // lengths 1000 and 800, the data starts at 4 and 1008.
        for (int i = 0, offset = 0; i < bands.Length; i++)
        {
            int length = BinaryPrimitives.ReadInt32LittleEndian(packed.AsSpan(offset));
            bands[i] = (offset + 4, length);
            offset += 4 + length;
        }
        Parallel.For(0, bands.Length, band =>
        {
            int first = band * BandRows, rows = Math.Min(BandRows, height - first);
            Span<byte> into = pixels.AsSpan(first * row, rows * row);
            // Throws if the band holds fewer bytes than its rows need.
            using (var opened = new DeflateStream(new MemoryStream(packed, bands[band].Offset, bands[band].Length), CompressionMode.Decompress))
                opened.ReadExactly(into);
            // Goes from the top down, since each row needs the restored row above.
            for (int y = 1; y < rows; y++) Add(into.Slice((y - 1) * row, row), into.Slice(y * row, row));
        });
        Mipmaps.Fill(pixels, width, height);
        return pixels;
    }

    /// <summary>
    /// Bytes wrap around, which undoes the subtraction: 5 below 250 is stored as 11, and 250 + 11
    /// gives 5 again. Whole vectors go first, then the remaining bytes one by one.
    /// </summary>
    static void Add(ReadOnlySpan<byte> above, Span<byte> row)
    {
        int i = 0;
        for (; i <= row.Length - Vector<byte>.Count; i += Vector<byte>.Count)
            (new Vector<byte>(above[i..]) + new Vector<byte>(row[i..])).CopyTo(row[i..]);
        for (; i < row.Length; i++) row[i] += above[i];
    }
}
