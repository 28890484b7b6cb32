using System.IO.Compression;

namespace Korvex.Library.Compression;

/// <summary>The gzip format at a fixed compression level, so that output is consistent across runtimes.</summary>
public sealed class ZlibGZipCompressor() : GZipCompressor(new ZLibCompressionOptions { CompressionLevel = 6 });
