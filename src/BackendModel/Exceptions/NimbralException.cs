namespace Nimbral.Common.Exceptions;

/// <summary>An error thrown by the backend, with an error code and the HTTP status of the response.</summary>
public class NimbralException(int errorCode, int statusCode, string message, Exception? innerException = null)
    : Exception(message, innerException)
{
    public int ErrorCode { get; } = errorCode;

    public int StatusCode { get; } = statusCode;

    public ExceptionDTO ExceptionDTO => new() { Code = ErrorCode, Message = Message };
}
