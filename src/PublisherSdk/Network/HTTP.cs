using System.Text;

namespace ZRQ.Network;

/// <summary>The SDK's HTTP layer. Transport failures are returned as responses with status 418 and an error envelope, never thrown.</summary>
public abstract class HTTP
{
    /// <summary>The HTTP method of a request.</summary>
    public enum RESTMethod { GET = 0, PUT = 1, POST = 2, DELETE = 3 }

    /// <summary>The media type of a request body.</summary>
    public enum ContentType
    {
        Undefined = 0, Text = 1, HTML = 2, JPEG = 3, PNG = 4, MPEG = 5, OGG = 6, Audio = 7, MP4 = 8, Application = 9,
        JSON = 10, Javascript = 11, ECMAScript = 12, OctetStream = 13,
    }

    public static string GetContentTypeString(ContentType type) => type switch
    {
        ContentType.Text => "text/plain",
        ContentType.HTML => "text/html",
        ContentType.JPEG => "image/jpeg",
        ContentType.PNG => "image/png",
        ContentType.MPEG => "audio/mpeg",
        ContentType.OGG => "audio/ogg",
        ContentType.Audio => "audio/*",
        ContentType.MP4 => "video/mp4",
        ContentType.Application => "application/*",
        ContentType.JSON => "application/json",
        ContentType.Javascript => "application/javascript",
        ContentType.ECMAScript => "application/ecmascript",
        ContentType.OctetStream => "application/octet-stream",
        _ => "",
    };

    /// <summary>Sends a request and buffers the response. The timeout covers the whole exchange.</summary>
    public abstract Task<Response> REST(string url, RESTMethod method, Request? request);

    public virtual Task<Response> GET(string url, Request? request) => REST(url, RESTMethod.GET, request);
    public virtual Task<Response> PUT(string url, Request? request) => REST(url, RESTMethod.PUT, request);
    public virtual Task<Response> POST(string url, Request? request) => REST(url, RESTMethod.POST, request);
    public virtual Task<Response> DELETE(string url, Request? request) => REST(url, RESTMethod.DELETE, request);

    /// <summary>Streams a response body into the handler and reports 200 as 204. The timeout restarts whenever data arrives.</summary>
    public abstract Task<Response> Download(string url, Request? request, IChunkHandler? handler);

    /// <summary>Streams the handler's file as a PUT. Only the response says whether the server accepted it.</summary>
    public abstract Task<Response> Upload(string url, Request? request, IChunkHandler? handler);

    /// <summary>Adds a header to every later request. Throws if the name or value is invalid.</summary>
    public abstract void AddDefaultHeader(string name, string value);

    public abstract void ClearDefaultHeaders();
    public abstract int GetTimeoutREST();
    public abstract int GetTimeoutFileUpload();
    public abstract int GetTimeoutFileDownload();
    public abstract void SetTimeoutREST(int seconds);
    public abstract void SetTimeoutFileUpload(int seconds);
    public abstract void SetTimeoutFileDownload(int seconds);

    /// <summary>Returns a snapshot of the transfers, oldest first. Finished ones stay listed until they are removed.</summary>
    public abstract List<ITransferStatus> GetTransfers();

    public abstract void RemoveOngoingTransfer(ETransferType type, ETransferServiceType serviceType, string id);

    internal static bool IsAllowedAddress(Uri uri) => uri.Scheme == Uri.UriSchemeHttps || (uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);

    /// <summary>One request header.</summary>
    public readonly record struct Header(string Key, string Value);

    /// <summary>Everything of a request but its URL and method.</summary>
    public sealed class Request
    {
        public List<Header> Headers { get; } = [];
        public byte[]? Body { get; private set; }
        public SDK.FlowData? FlowData { get; set; }

        /// <summary>In seconds. A value above 0 overrides the layer's timeout.</summary>
        public int Timeout { get; set; }

        /// <summary>Keeps the URL's query out of the log, because a pre-signed URL is a credential.</summary>
        public bool HasSecretQuery { get; set; }

        public void SetBody(byte[] body) => Body = body;

        public void SetBody(string body, Encoding? encoding = null) => Body = (encoding ?? Encoding.UTF8).GetBytes(body);
    }

    /// <summary>A server's response, or a local failure in the same form.</summary>
    public sealed class Response
    {
        /// <summary>The first value of each response header, without the content headers.</summary>
        public Dictionary<string, string> Headers { get; } = [];

        /// <summary>A single zero byte when the content was streamed elsewhere.</summary>
        public byte[]? Body { get; set; } = [0];

        public int StatusCode { get; set; } = -1;

        /// <summary>Looks a header up without regard to case.</summary>
        public string? GetHeader(string name) => Headers.FirstOrDefault(header => header.Key.Equals(name, StringComparison.OrdinalIgnoreCase)).Value;

        public static Response CreateErrorResponse(string errorBody) => new() { StatusCode = 418, Body = Encoding.UTF8.GetBytes(errorBody) };
    }
}
