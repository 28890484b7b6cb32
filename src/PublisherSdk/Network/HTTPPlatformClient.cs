using System.Collections.Immutable;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using static ZRQ.SDK;

namespace ZRQ.Network;

/// <summary>The HTTP layer on top of <see cref="HttpClient"/>. It follows no redirects, keeps no cookies and uses plain HTTP only on loopback.</summary>
public class HTTPPlatformClient(Context? sdkContext = null) : HTTP
{
    private const string Redacted = "<redacted>";

    private static readonly Lock _transfersLock = new();
    private static readonly HashSet<string> _secretHeaders = new(["Signature", "Cookie", "Set-Cookie", "Proxy-Authorization"], StringComparer.OrdinalIgnoreCase);
    private static readonly HashSet<string> _unvalidatedHeaders = new(["Authorization", "User-Agent", "If-None-Match"], StringComparer.OrdinalIgnoreCase);

    private readonly List<ITransferStatus> _transfers = [];
    private readonly HttpClient _client = CreateClient();

    // Immutable, because transfers read it on worker threads while the game may update its settings.
    private ImmutableList<Header> _defaultHeaders = [];
    private int _timeoutREST = 100;
    private int _timeoutFileDownload = 600;
    private int _timeoutFileUpload = 600;

    public override async Task<Response> REST(string url, RESTMethod method, Request? request)
    {
        var flow = request?.FlowData;
        try
        {
            Log("Building request", LogLevel.L1_Debug, flow);
            using var message = BuildMessage(url, ToHttpMethod(method), request, null);
            Log("Sending request", LogLevel.L1_Debug, flow);
            Log("Awaiting response", LogLevel.L1_Debug, flow);
            using var timeout = StartTimeout(request, _timeoutREST);
            using var reply = await _client.SendAsync(message, timeout.Token);
            return ConvertReply(reply, await reply.Content.ReadAsByteArrayAsync(timeout.Token), flow);
        }
        catch (Exception exception)
        {
            var subCategory = ClassifyNetworkFailure(exception);
            if (subCategory is null) Log($"Exception {exception}", LogLevel.L1_Debug, flow);
            return Failure(subCategory ?? Error.InvalidNetworkResponse.NetworkSendError, exception);
        }
    }

    public override Task<Response> Download(string url, Request? request, IChunkHandler? handler) =>
        handler?.Stream is null ? GET(url, request) : StartTransfer(ETransferType.Download, handler, request, () => RunDownload(url, request, handler));

    public override Task<Response> Upload(string url, Request? request, IChunkHandler? handler) =>
        handler?.Stream is null ? PUT(url, request) : StartTransfer(ETransferType.Upload, handler, request, () => RunUpload(url, request, handler));

    public override void AddDefaultHeader(string name, string value)
    {
        var header = new Header(name, value);
        using var probe = new HttpRequestMessage();
        AddHeader(probe, header);
        _defaultHeaders = _defaultHeaders.Add(header);
    }

    public override void ClearDefaultHeaders() => _defaultHeaders = [];
    public override int GetTimeoutREST() => _timeoutREST;
    public override int GetTimeoutFileUpload() => _timeoutFileUpload;
    public override int GetTimeoutFileDownload() => _timeoutFileDownload;
    public override void SetTimeoutREST(int seconds) => _timeoutREST = seconds;
    public override void SetTimeoutFileUpload(int seconds) => _timeoutFileUpload = seconds;
    public override void SetTimeoutFileDownload(int seconds) => _timeoutFileDownload = seconds;

    public override List<ITransferStatus> GetTransfers()
    {
        lock (_transfersLock) return [.. _transfers];
    }

    public override void RemoveOngoingTransfer(ETransferType type, ETransferServiceType serviceType, string id)
    {
        lock (_transfersLock) _transfers.RemoveAll(Matching(type, serviceType, id));
    }

    private static HttpClient CreateClient()
    {
        var handler = new SocketsHttpHandler
        {
            AllowAutoRedirect = false,
            UseCookies = false,
            Proxy = new LoopbackBypassProxy(HttpClient.DefaultProxy),
            // The Authorization header holds JSON, and an e-mail address in it need not be ASCII.
            RequestHeaderEncodingSelector = (_, _) => Encoding.UTF8,
        };
        return new HttpClient(handler) { Timeout = Timeout.InfiniteTimeSpan };
    }

    private static HttpMethod ToHttpMethod(RESTMethod method) => method switch
    {
        RESTMethod.PUT => HttpMethod.Put,
        RESTMethod.POST => HttpMethod.Post,
        RESTMethod.DELETE => HttpMethod.Delete,
        _ => HttpMethod.Get,
    };

    private static TimeSpan GetTimeLimit(Request? request, int defaultSeconds) =>
        TimeSpan.FromSeconds(request is { Timeout: > 0 } ? request.Timeout : defaultSeconds);

    private static CancellationTokenSource StartTimeout(Request? request, int defaultSeconds) => new(GetTimeLimit(request, defaultSeconds));

    private static Predicate<ITransferStatus> Matching(ETransferType type, ETransferServiceType serviceType, string id) =>
        transfer => transfer.Type == type && transfer.ServiceType == serviceType && transfer.Id == id;

    private static Response Failure(Enum subCategory, Exception exception) =>
        Response.CreateErrorResponse(GenerateErrorBody(subCategory, exception.ToString()));

    private static Enum? ClassifyNetworkFailure(Exception exception) => exception switch
    {
        OperationCanceledException => Error.InvalidNetworkResponse.TaskTimeoutError,
        // A connection that breaks during the body throws an IOException, which must not be blamed on the disk.
        WebException or HttpRequestException or HttpIOException or IOException { InnerException: SocketException } =>
            Error.InvalidNetworkResponse.HttpRequestError,
        _ => null,
    };

    private static Error.InternalError ClassifyFileFailure(Exception exception, ETransferType type) => exception switch
    {
        IOException when type == ETransferType.Download && FileIO.IsDiskFull(exception) => Error.InternalError.DiskFullError,
        IOException => Error.InternalError.FileIOError,
        NotSupportedException or UnauthorizedAccessException => Error.InternalError.DiskPermissionError,
        _ => Error.InternalError.InternalError,
    };

    private static void AddHeader(HttpRequestMessage message, Header header)
    {
        // Checked here because unvalidated values could inject headers, and the client's own error would quote a secret.
        if (header.Value.AsSpan().ContainsAny('\r', '\n', '\0'))
            throw new FormatException($"The value of the header '{header.Key}' contains a line break or a null character.");

        if (header.Key.Equals("Content-Type", StringComparison.OrdinalIgnoreCase))
            message.Content?.Headers.ContentType = MediaTypeHeaderValue.Parse(header.Value);
        else if (_unvalidatedHeaders.Contains(header.Key))
            message.Headers.TryAddWithoutValidation(header.Key, header.Value);
        else
            message.Headers.Add(header.Key, header.Value);
    }

    private HttpRequestMessage BuildMessage(string url, HttpMethod method, Request? request, IChunkHandler? uploadHandler)
    {
        var flow = request?.FlowData;
        var loggedUrl = request is { HasSecretQuery: true } && url.Contains('?') ? $"{url[..url.IndexOf('?')]}?{Redacted}" : url;
        Log("==Request URL==", LogLevel.L1_Debug, flow);
        Log($"{method} {loggedUrl}", LogLevel.L1_Debug, flow);
        if (!Uri.TryCreate(url, UriKind.Absolute, out var uri) || !IsAllowedAddress(uri))
            throw new UriFormatException($"'{loggedUrl}' is neither an https URL nor an http URL on loopback.");

        var message = new HttpRequestMessage(method, uri);
        if (uploadHandler is not null) message.Content = new ProgressableStreamContent(uploadHandler);
        else if (request?.Body is { } body) message.Content = new ByteArrayContent(body);

        if (request is not null)
        {
            foreach (var header in request.Headers) AddHeader(message, header);
            Log("==Request Headers==", LogLevel.L1_Debug, flow);
            LogHeaders(message.Headers, flow);
            if (message.Content is not null) LogHeaders(message.Content.Headers, flow);
        }

        var defaults = _defaultHeaders.FindAll(header => !message.Headers.NonValidated.Contains(header.Key));
        foreach (var header in defaults) AddHeader(message, header);
        if (message.Content?.Headers.ContentLength > 0) message.Headers.ExpectContinue = true;
        return message;
    }

    /// <summary>Lists the transfer and runs it on the thread pool, so that it finishes even while the caller's thread is blocked.</summary>
    private Task<Response> StartTransfer(ETransferType type, IChunkHandler handler, Request? request, Func<Task<Response>> transfer)
    {
        if (handler.TransferStatus is { } status) Register(status, request?.FlowData);
        return Task.Run(async () =>
        {
            try
            {
                return await transfer();
            }
            catch (Exception exception)
            {
                handler.TransferStatus?.State = ETransferState.Failed;
                return Failure(ClassifyNetworkFailure(exception) ?? ClassifyFileFailure(exception, type), exception);
            }
        });
    }

    private void Register(TransferStatus status, FlowData? flow)
    {
        var hasSameId = Matching(status.Type, status.ServiceType, status.Id);
        ITransferStatus? previous;
        lock (_transfersLock)
        {
            previous = _transfers.Find(hasSameId);
            _transfers.RemoveAll(hasSameId);
            _transfers.Add(status);
        }

        if (previous?.State != ETransferState.Ongoing) return;
        Log("New transfer started while a transfer with same ID is still ongoing. The old transfer status will be overwritten. "
            + $"Service type: {status.ServiceType}, Transfer ID: {status.Id}", LogLevel.L2_Warning, flow);
    }

    private async Task<Response> RunDownload(string url, Request? request, IChunkHandler handler)
    {
        using var message = BuildMessage(url, HttpMethod.Get, request, null);
        var timeLimit = GetTimeLimit(request, _timeoutFileDownload);
        using var timeout = new CancellationTokenSource(timeLimit);
        using var reply = await _client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, timeout.Token);
        if (!reply.IsSuccessStatusCode)
        {
            if (reply.StatusCode == HttpStatusCode.NotModified) handler.Done();
            else handler.TransferStatus?.State = ETransferState.Failed;
            return ConvertReply(reply, await reply.Content.ReadAsByteArrayAsync(timeout.Token), request?.FlowData);
        }

        // The response parser reports any other status, such as 206, as a failure, so its body must not replace the file.
        if (reply.StatusCode is not (HttpStatusCode.OK or HttpStatusCode.NoContent or HttpStatusCode.ResetContent))
        {
            handler.TransferStatus?.State = ETransferState.Failed;
            return ConvertReply(reply, null, request?.FlowData);
        }

        handler.Initialize();
        if (reply.Content.Headers.ContentLength is > 0 and long length) handler.TransferStatus?.SetSize((ulong)length);
        await using (var body = await reply.Content.ReadAsStreamAsync())
        {
            var buffer = new byte[minRecommendedChunkSize];
            while (await body.ReadAsync(buffer, timeout.Token) is > 0 and var count)
            {
                handler.HandleBytes(buffer, count);

                // A slow download may take any time, but a stalled one would hold its file's lock and block mod syncs
                // indefinitely.
                timeout.CancelAfter(timeLimit);
            }
        }
        handler.Done();

        // The content went to the file, and the response parser accepts a missing body only with 204 or 205.
        if (reply.StatusCode == HttpStatusCode.OK) reply.StatusCode = HttpStatusCode.NoContent;
        return ConvertReply(reply, null, request?.FlowData);
    }

    private async Task<Response> RunUpload(string url, Request? request, IChunkHandler handler)
    {
        using var message = BuildMessage(url, HttpMethod.Put, request, handler);
        using var timeout = StartTimeout(request, _timeoutFileUpload);
        using var reply = await _client.SendAsync(message, timeout.Token);
        handler.Done();
        return ConvertReply(reply, await reply.Content.ReadAsByteArrayAsync(timeout.Token), request?.FlowData);
    }

    private Response ConvertReply(HttpResponseMessage reply, byte[]? body, FlowData? flow)
    {
        var response = new Response { StatusCode = (int)reply.StatusCode };
        if (body is not null) response.Body = body;

        Log("Response received, parsing", LogLevel.L1_Debug, flow);
        Log("==Response Status Code==", LogLevel.L1_Debug, flow);
        Log($"{response.StatusCode}", LogLevel.L1_Debug, flow);
        Log("==Response Headers==", LogLevel.L0_Info, flow);
        foreach (var (name, values) in reply.Headers)
        {
            response.Headers[name] = values.FirstOrDefault() ?? "";
            LogHeader(name, response.Headers[name], flow);
        }
        return response;
    }

    private void LogHeaders(HttpHeaders headers, FlowData? flow)
    {
        foreach (var (name, values) in headers.NonValidated)
        {
            foreach (var value in values) LogHeader(name, value, flow);
        }
    }

    private void LogHeader(string name, string value, FlowData? flow)
    {
        if (name.Equals("Authorization", StringComparison.OrdinalIgnoreCase)) return;
        Log($"{name} : {(_secretHeaders.Contains(name) ? Redacted : value)}", LogLevel.L0_Info, flow);
    }

    private void Log(string message, LogLevel level, FlowData? flow)
    {
        if (sdkContext is null) Console.WriteLine(message);
        else sdkContext.Log(message, level, flow);
    }

    /// <summary>Keeps loopback traffic, which is not encrypted, away from a proxy that the environment configures.</summary>
    private sealed class LoopbackBypassProxy(IWebProxy proxy) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => proxy.Credentials;
            set => proxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => proxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || proxy.IsBypassed(host);
    }
}
