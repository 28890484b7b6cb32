using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using System.Text.Json.Nodes;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Metrics;

/// <summary>
/// The write endpoint of the metrics database, in InfluxDB's protocol. A batch is stored whole or not at all, and only the newest
/// lines are kept.
/// </summary>
internal sealed class MetricsEndpoint(LocalServicesOptions options, Database database, RequestLog log, string sharedKey)
{
    public const int MaxLines = 100_000;

    private const string DatabaseName = "client_metrics";
    private const int MaxBodyBytes = 1 << 20;
    private const int MaxUnpackedBytes = 8 << 20;

    /// <summary>The size of a gzip header and trailer.</summary>
    private const int MinGzipBytes = 18;

    private static readonly UTF8Encoding _strictUtf8 = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    public async Task Handle(HttpContext http)
    {
        var start = TimeProvider.System.GetTimestamp();
        var request = http.Request;
        byte[] body = [];
        var status = StatusCodes.Status204NoContent;
        string? error = null;
        try
        {
            body = await RequestBody.Read(request, MaxBodyBytes).ConfigureAwait(false);
            CheckRequest(request);
            await Store(ReadLines(request, body)).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            (status, error) = e switch
            {
                Refusal refusal => (refusal.Status, e.Message),
                BadHttpRequestException bad => (bad.StatusCode, "unreadable request"),
                IOException or OperationCanceledException => (StatusCodes.Status400BadRequest, "aborted request"),
                NimbralException when Response.FromException(e).Status is var known and < 500 => (known, e.Message),
                _ => (StatusCodes.Status500InternalServerError, "internal error"),
            };
            if (status >= 500) log.Error($"Metrics: {e}");
        }

        var reply = error is null ? [] : Encoding.UTF8.GetBytes(new JsonObject { ["error"] = error }.ToJsonString());
        var target = http.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;

        // Successful writes are not logged: one arrives every three seconds.
        if (error is not null)
            log.Request(request.Method, target.Split('?')[0], null, status, null, TimeProvider.System.GetElapsedTime(start).TotalMilliseconds);
        options.Observer?.Invoke(new Exchange(
            request.Method, target, request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString()), body, status, reply));
        http.Response.StatusCode = status;
        if (error is null) return;
        http.Response.ContentType = "application/json";
        await http.Response.Body.WriteAsync(reply).ConfigureAwait(false);
    }

    private static List<string> ReadLines(HttpRequest request, byte[] body)
    {
        string text;
        try
        {
            text = _strictUtf8.GetString(request.Headers.ContentEncoding == "gzip" ? Unpack(body) : body);
        }
        catch (Exception e) when (e is InvalidDataException or DecoderFallbackException)
        {
            throw new Refusal(400, "the body is not valid gzip or UTF-8");
        }

        List<string> lines = [];
        var number = 0;
        foreach (var line in text.Split('\n'))
        {
            number++;
            if (line.Length == 0 || line[0] == '#') continue;
            lines.Add(LineProtocol.FindFault(line) is { } fault ? throw new Refusal(400, $"unable to parse line {number}: {fault}") : line);
        }

        return lines;
    }

    private static byte[] Unpack(byte[] body)
    {
        using var gzip = new GZipStream(new MemoryStream(body), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        Span<byte> buffer = stackalloc byte[4096];
        for (int count; (count = gzip.Read(buffer)) > 0;)
        {
            unpacked.Write(buffer[..count]);
            if (unpacked.Length > MaxUnpackedBytes) throw new Refusal(413, "the unpacked body is too large");
        }

        // GZipStream ends silently on truncated input. A complete body ends with its unpacked length.
        var isComplete = body.Length >= MinGzipBytes && BinaryPrimitives.ReadInt32LittleEndian(body.AsSpan(^sizeof(int))) == unpacked.Length;
        return isComplete ? unpacked.ToArray() : throw new InvalidDataException();
    }

    private void CheckRequest(HttpRequest request)
    {
        if (request.Path != "/write") throw new Refusal(404, "not found");
        if (request.Method != "POST") throw new Refusal(405, "method not allowed");
        if (!BearerToken.IsValid(request.Headers.Authorization.ToString(), sharedKey, "client", options.Clock.GetUtcNow()))
            throw new Refusal(401, "authorization failed");
        if (request.Query["db"] != DatabaseName) throw new Refusal(404, "database not found");
    }

    private Task<int> Store(List<string> lines) => database.Write(connection =>
    {
        foreach (var line in lines) connection.Execute("INSERT INTO metrics (line) VALUES ($1)", line);
        return connection.Execute("DELETE FROM metrics WHERE number <= (SELECT max(number) FROM metrics) - $1", MaxLines);
    });

    private sealed class Refusal(int status, string message) : Exception(message)
    {
        public int Status { get; } = status;
    }
}
