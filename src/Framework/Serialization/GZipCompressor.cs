using System.IO.Compression;

namespace Korvex.Library.Compression;

/// <summary>The gzip format.</summary>
public class GZipCompressor : ICompressor
{
    private readonly ZLibCompressionOptions _options;

    public GZipCompressor()
        : this(new ZLibCompressionOptions())
    {
    }

    protected GZipCompressor(ZLibCompressionOptions options) => _options = options;

    public byte[] Compress(byte[] data)
    {
        using var packed = new MemoryStream();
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
