using Nimbral.ClientAPI;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.Utilities;

/// <summary>Formats exceptions for logs and the screen. Never serialize one instead: it may hold session data.</summary>
public static class ExceptionText
{
    private const int MaxMessageLength = 200;

    /// <summary>One line with the type, the message and, for backend errors, the HTTP status and error code. Not markup-escaped.</summary>
    public static string ToShortText(this Exception exception)
    {
        if (exception is AggregateException { InnerException: { } inner }) return inner.ToShortText();
        var message = exception.Message.ReplaceLineEndings(" ");
        if (message.Length > MaxMessageLength) message = message[..MaxMessageLength] + "…";
        var details = exception switch
        {
            Error { ExceptionDTO: { } body } error => $" (status {error.StatusCode}, code {body.Code})",
            Error error => $" (status {error.StatusCode})",
            NimbralException known => $" (status {known.StatusCode}, code {known.ErrorCode})",
            _ => "",
        };
        return $"{exception.GetType().Name}: {message}{details}";
    }
}
