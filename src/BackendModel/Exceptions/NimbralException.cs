namespace Nimbral.Common.Exceptions;

/// <summary>A refusal as the backend raises it: an error code and the HTTP status to answer with.</summary>
public class NimbralException(int errorCode, int statusCode, string message, Exception? innerException = null)
    : Exception(message, innerException)
{
    public int ErrorCode { get; } = errorCode;

    public int StatusCode { get; } = statusCode;

    public ExceptionDTO ExceptionDTO => new() { Code = ErrorCode, Message = Message };
}
