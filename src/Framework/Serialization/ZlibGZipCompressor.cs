using System.IO.Compression;

namespace Korvex.Library.Compression;

/// <summary>The gzip format at a fixed level, so that files packed by different runtimes stay alike.</summary>
public sealed class ZlibGZipCompressor() : GZipCompressor(new ZLibCompressionOptions { CompressionLevel = 6 });
