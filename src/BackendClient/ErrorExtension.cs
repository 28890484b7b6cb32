/*
 * Turns an Error into log text, adding the backend's own code and message only when an error body
 * was parsed.
 */
using Nimbral.ClientAPI;

namespace Korvex.Nimbral.Libs.Rest.Extensions;

/// <summary>Formats backend errors for the log.</summary>
public static class ErrorExtension
{
    public static string ToPrettyString(this Error error)
    {
        var text = $"Status code: {error.StatusCode} Timeout: {error.IsTimeout}";
        // Without an error body, an unreachable backend reads "Status code: 503 Timeout: True".
        return error.ExceptionDTO is { } record
            ? $"{text} Error code: {record.Code} Error message: {record.Message}"
            : text;
    }
}
