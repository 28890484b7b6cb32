using Nimbral.Common.Exceptions;

namespace Nimbral.ClientAPI;

/// <summary>Why an exchange with the backend failed. Callers tell refusals apart by the record's code.</summary>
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

    /// <summary>What the backend said; null when it said nothing readable.</summary>
    public ExceptionDTO? ExceptionDTO { get; }

    /// <summary>The backend did not answer in time or could not be reached.</summary>
    public bool IsTimeout { get; }
}
