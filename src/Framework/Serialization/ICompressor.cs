namespace Korvex.Library.Compression;

/// <summary>Compresses and decompresses byte arrays.</summary>
public interface ICompressor
{
    byte[] Compress(byte[] data);

    byte[] Decompress(byte[] data);
}
