using System.Net;

namespace ZRQ.Network;

/// <summary>The body of an upload: streams the handler's file chunk by chunk, reports the progress, and closes the file.</summary>
public sealed class ProgressableStreamContent : HttpContent
{
    private readonly IChunkHandler _handler;
    private readonly Stream _file;
    private bool _consumed;

    public ProgressableStreamContent(IChunkHandler? handler)
    {
        if (handler?.Stream is null) throw new ArgumentException("Invalid parameter passed.");
        _handler = handler;
        _file = handler.Stream;
    }

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
        SerializeToStreamAsync(stream, context, CancellationToken.None);

    protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken cancellationToken)
    {
        if (_file.CanSeek) _file.Position = 0;
        else if (_consumed) throw new InvalidOperationException("Net HTTP content stream already read");
        _consumed = true;
        return Task.Run(() => CopyChunks(stream, cancellationToken), cancellationToken);
    }

    protected override bool TryComputeLength(out long length)
    {
        length = _file.Length;
        return true;
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing) _file.Dispose();
        base.Dispose(disposing);
    }

    private async Task CopyChunks(Stream transport, CancellationToken cancellationToken)
    {
        var buffer = new byte[_handler.BufferSize];
        _handler.Initialize();
        while (await _file.ReadAsync(buffer, cancellationToken) is > 0 and var count)
        {
            await transport.WriteAsync(buffer.AsMemory(0, count), cancellationToken);
            _handler.HandleBytes(null, count);
        }
        await _file.DisposeAsync();
        _handler.Done();
    }
}
