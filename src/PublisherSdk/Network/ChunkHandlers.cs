namespace ZRQ.Network;

/// <summary>Connects a streamed transfer to its local file and keeps its status up to date. The HTTP layer calls it on worker threads.</summary>
public abstract class IChunkHandler(TransferStatus? transfer, int bufferSize, Stream? fileStream)
{
    public TransferStatus? TransferStatus { get; } = transfer;
    public int BufferSize { get; } = Math.Max(bufferSize, SDK.minRecommendedChunkSize);
    public Stream? Stream { get; } = fileStream;

    /// <summary>Called before the first chunk.</summary>
    public virtual void Initialize()
    {
        TransferStatus?.State = ETransferState.Ongoing;
        TransferStatus?.Start();
    }

    /// <summary>Called with the first <paramref name="size"/> bytes of <paramref name="chunk"/>. Uploads pass only the size.</summary>
    public virtual void HandleBytes(byte[]? chunk, int size) => TransferStatus?.AddToProcessedBytes((ulong)Math.Max(0, size));

    /// <summary>Called after the last chunk, and without <see cref="Initialize"/> when a download is answered with 304.</summary>
    public virtual void Done() => TransferStatus?.State = ETransferState.Successful;
}

/// <summary>Reports the progress of an upload.</summary>
public class UploadChunkHandler(TransferStatus? transfer, int bufferSize, Stream? fileStream) : IChunkHandler(transfer, bufferSize, fileStream);

/// <summary>Writes a download to its file in large blocks, and commits a <see cref="SDK.AtomicFileStream"/> once the body is complete.</summary>
public class DownloadChunkHandler(TransferStatus? transfer, int bufferSize, Stream? fileStream) : IChunkHandler(transfer, bufferSize, fileStream)
{
    private byte[]? _buffer;
    private int _bufferedBytes;

    public override void Initialize()
    {
        _buffer = new byte[BufferSize];
        base.Initialize();
    }

    public override void HandleBytes(byte[]? chunk, int size)
    {
        if (size <= 0) return;
        if (_bufferedBytes + size > BufferSize) WriteBuffer();
        chunk.AsSpan(0, size).CopyTo(_buffer.AsSpan(_bufferedBytes));
        _bufferedBytes += size;
        base.HandleBytes(chunk, size);
    }

    public override void Done()
    {
        var receivedBytes = _bufferedBytes > 0;
        if (receivedBytes) WriteBuffer();

        // An empty body replaces the file too; a 304 has no body and must leave it alone.
        var receivedBody = _buffer is not null;
        if (receivedBody && Stream is SDK.AtomicFileStream file) file.Commit();
        if (receivedBytes) Stream?.Dispose();
        _buffer = null;
        base.Done();
    }

    private void WriteBuffer()
    {
        Stream?.Write(_buffer.AsSpan(0, _bufferedBytes));
        _bufferedBytes = 0;
    }
}
