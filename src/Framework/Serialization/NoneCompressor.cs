namespace Korvex.Library.Compression;

/// <summary>A pass-through compressor that returns the input array.</summary>
public sealed class NoneCompressor : ICompressor
{
    public byte[] Compress(byte[] data) => data;

    public byte[] Decompress(byte[] data) => data;
}
