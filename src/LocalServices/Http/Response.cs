using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Nimbral.Common;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;

namespace Korvex.LocalServices.Http;

/// <summary>An HTTP response: a protobuf message, an image, or an error in the format that the client parses.</summary>
internal sealed record Response(int Status, byte[] Body, string ContentType = CommonConstants.MimeType.Protobuf)
{
    private static readonly NimbralException _unhandled = new(0, 500, "Internal server error");

    /// <summary>Null on success.</summary>
    public int? ErrorCode { get; private init; }

    /// <param name="result">A handler's result: a message, an image, already serialized bytes, or null for an empty body.</param>
    public static Response Ok(object? result) => result switch
    {
        Picture picture => new Response(200, picture.Data, "image/jpeg"),
        byte[] encoded => new Response(200, encoded),
        _ => new Response(200, ProtobufSerializer.Serialize(result)),
    };

    /// <summary>Hides internal details from the client; they go to the log.</summary>
    public static Response FromException(Exception exception)
    {
        var error = exception switch
        {
            NimbralException known => known,
            SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_FULL } => new NimbralException(202, 507, "The disk is full"),
            SqliteException => new NimbralException(202, 500, "The database is unavailable"),
            ConnectionResetException or OperationCanceledException => new NimbralException(1, 400, "The request was aborted"),
            BadHttpRequestException bad => new NimbralException(1, bad.StatusCode, "The request cannot be read"),

            // Kestrel reports an oversized chunk length this way.
            IOException { InnerException: OverflowException } => new NimbralException(1, 400, "The request cannot be read"),
            _ => _unhandled,
        };
        return new Response(error.StatusCode, ProtobufSerializer.Serialize(error.ExceptionDTO)) { ErrorCode = error.ErrorCode };
    }

    public async Task Send(HttpResponse http)
    {
        http.StatusCode = Status;
        http.ContentType = ContentType;
        http.ContentLength = Body.Length;
        try
        {
            await http.Body.WriteAsync(Body).ConfigureAwait(false);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // The client has disconnected; the request's changes stay committed.
        }
    }
}
