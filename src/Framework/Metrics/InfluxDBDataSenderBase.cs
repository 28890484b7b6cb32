/*
 * Gives the senders their common path: SendPayload joins the lines, encodes them as UTF-8 and
 * passes them to SendBytes, which each transport implements. The overload for an array catches
 * exceptions, while the one for a string lets them through. The StringBuilder is reused without a
 * lock, so only one thread at a time may send.
 */
using System.Text;
using Korvex.Library.Logging;

namespace Korvex.Library.Metrics;

/// <summary>Joins a batch into one payload. A failure is logged and returned as false, never thrown.</summary>
public abstract class InfluxDBDataSenderBase(ILogger logger) : IInfluxDBDataSender
{
    private readonly StringBuilder _batchStringBuilder = new();
    private volatile bool _isDisposed;

    protected ILogger Logger { get; } = logger;

    public virtual bool SendPayload(string?[] payloadSet, int count)
    {
        try
        {
            _batchStringBuilder.Clear();
            for (var i = 0; i < (count == -1 ? payloadSet.Length : count); i++)
            {
                // An invalid entry is skipped and the others still go out. If none is left, the
                // payload is empty and the send fails.
                if (string.IsNullOrEmpty(payloadSet[i])) Logger.Error("Unable to send payload {0} in payloadSet because it is invalid!", i);
                else _batchStringBuilder.Append(payloadSet[i]).Append('\n');
            }

            return SendPayload(_batchStringBuilder.ToString());
        }
        catch (Exception exception)
        {
            // A send that disposal aborted is not an error.
            if (!_isDisposed) Logger.Error(exception, "Unable to send payloadSet");
            return false;
        }
    }

    public virtual bool SendPayload(string payload)
    {
        if (payload.Length > 0) return SendBytes(Encoding.UTF8.GetBytes(payload));
        Logger.Error("Unable to send metric because the payload is invalid!");
        return false;
    }

    public void Dispose()
    {
        if (_isDisposed) return;
        // Set before the transport is disposed, so that a send aborted by this already sees the
        // flag and logs no error.
        _isDisposed = true;
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected abstract bool SendBytes(byte[] bytes);

    protected abstract void Dispose(bool disposing);
}
