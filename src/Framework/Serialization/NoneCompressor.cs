namespace Korvex.Library.Compression;

/// <summary>Hands back the very array it is given.</summary>
public sealed class NoneCompressor : ICompressor
{
    public byte[] Compress(byte[] data) => data;

    public byte[] Decompress(byte[] data) => data;
}
