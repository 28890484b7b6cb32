namespace Korvex.Library.Compression;

/// <summary>Packs and unpacks byte arrays.</summary>
public interface ICompressor
{
    byte[] Compress(byte[] data);

    byte[] Decompress(byte[] data);
}
