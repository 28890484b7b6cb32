namespace ZRQ;

public static partial class SDK
{
    /// <summary>Writes to a temporary sibling that replaces the file on <see cref="Commit"/>. Disposing without a commit leaves the file as it was.</summary>
    public sealed class AtomicFileStream : Stream
    {
        // A fixed name, so that what a crash leaves behind is overwritten by the next write.
        internal const string TemporarySuffix = ".zrq-partial";

        private readonly IDiskIO _disk;
        private readonly string _path;
        private readonly Stream _temporary;
        private bool _closed;

        internal AtomicFileStream(IDiskIO disk, string path)
        {
            _disk = disk;
            _path = path;
            _temporary = disk.CreateFileStream(TemporaryPath, FileMode.Create, FileAccess.Write, FileShare.None);
        }

        public override bool CanRead => false;
        public override bool CanSeek => _temporary.CanSeek;
        public override bool CanWrite => _temporary.CanWrite;
        public override long Length => _temporary.Length;

        public override long Position
        {
            get => _temporary.Position;
            set => _temporary.Position = value;
        }

        private string TemporaryPath => _path + TemporarySuffix;

        /// <summary>Flushes the content to disk, puts it in place and closes the stream.</summary>
        public void Commit()
        {
            ObjectDisposedException.ThrowIf(_closed, this);
            if (_temporary is FileStream file) file.Flush(flushToDisk: true);
            _temporary.Dispose();
            _disk.Replace(TemporaryPath, _path);
            _closed = true;
        }

        public override void Flush() => _temporary.Flush();
        public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();
        public override long Seek(long offset, SeekOrigin origin) => _temporary.Seek(offset, origin);
        public override void SetLength(long value) => _temporary.SetLength(value);
        public override void Write(byte[] buffer, int offset, int count) => _temporary.Write(buffer, offset, count);
        public override void Write(ReadOnlySpan<byte> buffer) => _temporary.Write(buffer);

        protected override void Dispose(bool disposing)
        {
            if (!disposing || _closed) return;
            _closed = true;
            IgnoreDiskFailure(_temporary.Dispose);
            IgnoreDiskFailure(() => _disk.Delete(TemporaryPath));
        }

        private static void IgnoreDiskFailure(Action cleanUp)
        {
            try
            {
                cleanUp();
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // The content is being discarded, often because the disk is full; throwing again would hide that first error.
            }
        }
    }
}
