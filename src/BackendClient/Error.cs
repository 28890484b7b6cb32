using Nimbral.Common.Exceptions;

namespace Nimbral.ClientAPI;

/// <summary>A failed backend request. The error code in <see cref="ExceptionDTO"/> identifies the cause.</summary>
public sealed class Error : Exception
{
    public Error(ExceptionDTO? exceptionDTO, long statusCode, bool isTimeout, Exception? innerException = null)
        : this(exceptionDTO?.Message, statusCode, isTimeout, innerException) => ExceptionDTO = exceptionDTO;

    public Error(string? message, long statusCode, bool isTimeout, Exception? innerException = null)
        : base(message, innerException)
    {
        StatusCode = statusCode;
        IsTimeout = isTimeout;
    }

    public long StatusCode { get; }

    /// <summary>The backend's error body; null when it sent none that could be parsed.</summary>
    public ExceptionDTO? ExceptionDTO { get; }

    /// <summary>The backend did not answer in time or could not be reached.</summary>
    public bool IsTimeout { get; }
}
