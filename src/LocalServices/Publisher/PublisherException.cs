/*
 * Carries the HTTP status and the error names of a failed request. Handlers throw what the factory
 * methods build, and From turns other exceptions into the same shape. The arms of From are tried
 * in order, so statuses 404 and 413 must stand before the general one below 500, which would
 * otherwise take them.
 */
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Publisher;

/// <summary>Rejects a request and rolls back its transaction. The names are those of the SDK's error enums, with hyphens.</summary>
internal sealed class PublisherException(int status, string category, string subCategory, string details) : Exception(details)
{
    public int Status { get; } = status;

    public string Category { get; } = category;

    /// <summary>
    /// Tells apart errors that share a status and category, such as no-mod-version and
    /// no-mod-loadout under 404.
    /// </summary>
    public string SubCategory { get; } = subCategory;

    public static PublisherException NotAuthorized(string subCategory, string details) => new(401, "not-authorized", subCategory, details);

    public static PublisherException NotFound(string subCategory, string details) => new(404, "not-found", subCategory, details);

    public static PublisherException InvalidInput(string subCategory, string details) => new(400, "invalid-input", subCategory, details);

    public static PublisherException Duplicate(string subCategory, string details) => new(409, "duplicate-entry", subCategory, details);

    /// <summary>
    /// Shares its category with InvalidInput and differs in the status.
    /// </summary>
    public static PublisherException TooLarge(string details) => new(413, "invalid-input", "invalid-length", details);

    /// <summary>Translates the exceptions of the shared HTTP and database code. Internal details stay out of the result.</summary>
    public static PublisherException From(Exception exception) => exception switch
    {
        PublisherException known => known,
        NimbralException { StatusCode: 404 } => NotFound("no-resource", "No such route"),
        NimbralException { StatusCode: 413 } => TooLarge("The request is too large"),
        NimbralException { StatusCode: < 500 } rejected => BadInput(rejected.StatusCode, rejected.Message),
        NimbralException or SqliteException => new(500, "internal-error", "db-error", "The database is unavailable"),
        BadHttpRequestException bad => BadInput(bad.StatusCode, "The request cannot be read"),

        // Kestrel reports an oversized chunk length this way.
        IOException { InnerException: OverflowException } => BadInput(400, "The request cannot be read"),
        ConnectionResetException or OperationCanceledException => BadInput(400, "The request was aborted"),
        _ => new(500, "internal-error", "internal-error", "Internal server error"),
    };

    /// <summary>
    /// Keeps the status it is given, so a BadHttpRequestException with 413 stays 413 but gets the
    /// category bad-input, unlike a NimbralException with 413, which goes through TooLarge.
    /// </summary>
    private static PublisherException BadInput(int status, string details) => new(status, "bad-input", "bad-input", details);
}
