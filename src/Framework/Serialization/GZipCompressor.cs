/*
 * Compresses and decompresses whole byte arrays in memory, with the options that the constructor
 * received; empty input gets a fixed result and bypasses the stream.
 */
using System.IO.Compression;

namespace Korvex.Library.Compression;

/// <summary>The gzip format.</summary>
public class GZipCompressor : ICompressor
{
    /// <summary>Header, one empty block, and a trailer of zeros. The runtime's stream would write nothing at all.</summary>
    private static readonly byte[] _emptyMember = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 3, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    private readonly ZLibCompressionOptions _options;

    public GZipCompressor()
        : this(new ZLibCompressionOptions())
    {
    }

    protected GZipCompressor(ZLibCompressionOptions options) => _options = options;

    public byte[] Compress(byte[] data)
    {
        // Returns a copy, so a caller that changes its result cannot alter the shared array.
        if (data.Length == 0) return [.. _emptyMember];
        using var packed = new MemoryStream();
        // The gzip stream must be disposed before ToArray, because disposal writes the final block
        // and the trailer.
        using (var gzip = new GZipStream(packed, _options, leaveOpen: true)) gzip.Write(data);
        return packed.ToArray();
    }

    public byte[] Decompress(byte[] data)
    {
        using var unpacked = new MemoryStream();
        using (var gzip = new GZipStream(new MemoryStream(data), CompressionMode.Decompress)) gzip.CopyTo(unpacked);
        return unpacked.ToArray();
    }
}
