/*
 * Sends metric batches over HTTP. The base class's SendPayload joins the lines and calls
 * SendBytes, which signs a token, posts the bytes and blocks until the answer has arrived. The
 * compressed variant hooks into this path at three points that must agree: it compresses the body,
 * declares the encoding and decompresses the body again for the log.
 */
using System.Net.Http.Headers;
using System.Text;
using Korvex.Engine.Web;
using Korvex.Library.Compression;
using Korvex.Library.Logging;
using Korvex.Library.Metrics.Helpers;

namespace Korvex.Library.Metrics.InfluxDB.Http;

/// <summary>Posts batches to the database's write endpoint, each with a fresh bearer token that expires within seconds.</summary>
public class InfluxDBDataSenderHTTP(string url, string authorizationKey, string username, int expirationDuration, ILogger logger)
    : InfluxDBDataSenderBase(logger)
{
    /// <summary>
    /// 1 &lt;&lt; 20 is 1,048,576 bytes; a longer response body makes the send throw, and the batch
    /// then counts as failed.
    /// </summary>
    private readonly HttpClient _client = new(new WebHandler()) { MaxResponseContentBufferSize = 1 << 20 };

    protected override bool SendBytes(byte[] bytes)
    {
        if (bytes.Length == 0)
        {
            Logger.Error("Unable to send data to InfluxDB endpoint since http client or data is invalid!");
            return false;
        }

        // The server checks the expiry against the real time, so the game's clock must not be used.
        var expiry = DateTimeOffset.UtcNow.ToUnixTimeSeconds() + expirationDuration;
        // With two dollar signs, single braces are JSON text and double braces insert a value. At
        // Unix time 1000 and a duration of 5, the payload ends in "exp":1005.
        var token = JsonWebTokenGenerator.Encode($$"""{"username":"{{username}}","exp":{{expiry}}}""", authorizationKey, HashAlgorithm.HS256);
        using var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = new ByteArrayContent(bytes) };
        request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        // The content has to exist by now, because Content-Encoding belongs to its headers and not
        // to those of the request.
        PrepareRequestHeaders(request.Content.Headers);
        // A failed connection or a disposed client throws here; the base class catches that and
        // reports a failed send.
        using var response = _client.SendAsync(request).GetAwaiter().GetResult();
        if (!response.IsSuccessStatusCode) Logger.Warn("Data sent with response: {0}\nSent payload: {1}", response, DecodePayload(bytes));
        return response.IsSuccessStatusCode;
    }

    protected virtual void PrepareRequestHeaders(HttpContentHeaders headers)
    {
    }

    protected virtual string DecodePayload(byte[] bytes) => Encoding.UTF8.GetString(bytes);

    protected override void Dispose(bool disposing)
    {
        if (disposing) _client.Dispose();
    }
}

/// <summary>Posts gzip-compressed batches; without a compressor they are sent as they are.</summary>
public sealed class InfluxDBDataSenderHTTPCompressed(
    string url, string authorizationKey, string username, int expirationDuration, ILogger logger, ICompressor? compressor)
    : InfluxDBDataSenderHTTP(url, authorizationKey, username, expirationDuration, logger)
{
    protected override bool SendBytes(byte[] bytes) => base.SendBytes(compressor?.Compress(bytes) ?? bytes);

    protected override void PrepareRequestHeaders(HttpContentHeaders headers)
    {
        if (compressor is not null) headers.ContentEncoding.Add("gzip");
    }

    /// <summary>
    /// Receives the bytes as they were posted, so the compression has to be undone before they can
    /// be read as text.
    /// </summary>
    protected override string DecodePayload(byte[] bytes) => base.DecodePayload(compressor?.Decompress(bytes) ?? bytes);
}
