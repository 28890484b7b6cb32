using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Nimbral.Common;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;

namespace Korvex.LocalServices.Http;

/// <summary>What goes back to the client: a record, a picture, or a refusal in the form that the client reads.</summary>
internal sealed record Answer(int Status, byte[] Body, string ContentType = CommonConstants.MimeType.Protobuf)
{
    private static readonly NimbralException _unhandled = new(0, 500, "The server failed");

    /// <summary>The refusal's code; null after a success.</summary>
    public int? ErrorCode { get; private init; }

    /// <param name="result">What a route gave: a record, a picture, bytes that are encoded already, or null for an empty body.</param>
    public static Answer With(object? result) => result switch
    {
        Picture picture => new Answer(200, picture.Data, "image/jpeg"),
        byte[] encoded => new Answer(200, encoded),
        _ => new Answer(200, ProtobufSerializer.Serialize(result)),
    };

    /// <summary>Says no more than the client may know; the log has the rest.</summary>
    public static Answer Refusing(Exception failure)
    {
        var refusal = failure switch
        {
            NimbralException known => known,
            SqliteException => new NimbralException(202, 500, "The database cannot be used now"),
            ConnectionResetException or OperationCanceledException => new NimbralException(1, 400, "The request ended early"),
            BadHttpRequestException bad => new NimbralException(1, bad.StatusCode, "The request cannot be read"),
            _ => _unhandled,
        };
        return new Answer(refusal.StatusCode, ProtobufSerializer.Serialize(refusal.ExceptionDTO)) { ErrorCode = refusal.ErrorCode };
    }

    public async Task Send(HttpResponse response)
    {
        response.StatusCode = Status;
        response.ContentType = ContentType;
        response.ContentLength = Body.Length;
        try
        {
            await response.Body.WriteAsync(Body).ConfigureAwait(false);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // The client has gone; what the request did stays done.
        }
    }
}
