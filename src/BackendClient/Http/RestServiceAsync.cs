/*
 * Sends requests on background work and returns typed results as tasks. The convenience overloads
 * wrap their arguments in a Request and end in one of the two core MakeRequest methods, which both
 * go through Exchange. Exchange builds the message, sends it and turns failures into an Error.
 * Global handlers see decoded responses and errors before the awaiting caller does.
 */
using System.Net.Http.Headers;
using Korvex.Engine;
using Nimbral.ClientAPI.Handler;
using Nimbral.ClientAPI.Serializer;
using Nimbral.Common.Exceptions;

namespace Nimbral.ClientAPI.Http;

/// <summary>The transport of all API classes. It keeps one HTTP client for its lifetime, so connections are reused.</summary>
public class RestServiceAsync : IRestServiceAsync
{
    private readonly IRestSerializer _serializer;
    private readonly IGlobalResponseHandler? _globalResponseHandler;
    private readonly HttpClient _client;

    /// <summary>Reads the address and timeout from the options once, and the headers for each request.</summary>
    public RestServiceAsync(
        RestOptions restOptions, IRestSerializer restSerializer, IGlobalResponseHandler? globalResponseHandler)
    {
        RestOptions = restOptions;
        _serializer = restSerializer;
        _globalResponseHandler = globalResponseHandler;
        _client = BackendHttp.CreateClient(restOptions.BaseUri);
        // A timeout below 1 means no limit, since HttpClient rejects zero. A value of 30 allows 30
        // seconds, including the download of the body.
        _client.Timeout = restOptions.Timeout < 1 ? Timeout.InfiniteTimeSpan : TimeSpan.FromSeconds(restOptions.Timeout);
        _client.DefaultRequestHeaders.Accept.Add(new MediaTypeWithQualityHeaderValue(restSerializer.ContentType));
    }

    public RestOptions RestOptions { get; }

    public Task<TResponseType> MakeRequest<TResponseType>(Request request) => ExternalWork.Run(async () =>
    {
        // The answer stays open until the body has been decoded, because disposing it also closes
        // its content stream.
        using var answer = await Exchange(request).ConfigureAwait(false);
        var body = await answer.Content.ReadAsStreamAsync().ConfigureAwait(false);
        var response = _serializer.Deserialize<TResponseType>(body);
        // Runs before the task completes, so an exception from a handler faults the caller's task.
        _globalResponseHandler?.NotifyHandlers(response);
        return response;
    });

    /// <summary>
    /// A success body is not decoded and response handlers are not notified; errors still reach
    /// them through Exchange.
    /// </summary>
    public Task MakeRequest(Request request) => ExternalWork.Run(async () =>
    {
        using var answer = await Exchange(request).ConfigureAwait(false);
    });

    /// <summary>
    /// Data stays null, so CreateMessage attaches no content.
    /// </summary>
    public Task<TResponseType> MakeRequestWithoutData<TResponseType>(string path, HttpMethod method) =>
        MakeRequest<TResponseType>(new Request { Path = path, Method = method });

    public Task<TResponse> MakeRequest<TRequest, TResponse>(TRequest request, string path, HttpMethod method) =>
        MakeRequest<TResponse>(new Request { Path = path, Method = method, Data = request });

    public Task MakeRequestWithoutData(string path, HttpMethod method) =>
        MakeRequest(new Request { Path = path, Method = method });

    public Task MakeRequest<TRequestType>(TRequestType request, string path, HttpMethod method) =>
        MakeRequest(new Request { Path = path, Method = method, Data = request });

    /// <summary>
    /// Requests still in flight are cancelled, and Exchange reports them to their callers as an
    /// Error with status 503.
    /// </summary>
    public void Dispose()
    {
        _client.CancelPendingRequests();
        _client.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Returns only success answers, and the caller must dispose them. The message can be disposed
    /// on return because SendAsync has buffered the whole response by then.
    /// </summary>
    private async Task<HttpResponseMessage> Exchange(Request request)
    {
        // Built outside the try block, so a serialization failure is not reported as an
        // unreachable backend.
        using var message = CreateMessage(request);
        try
        {
            var answer = await _client.SendAsync(message).ConfigureAwait(false);
            if (answer.IsSuccessStatusCode) return answer;

            // A rejected request is disposed here, since its answer never reaches the caller.
            using (answer)
            {
                var body = await answer.Content.ReadAsStreamAsync().ConfigureAwait(false);
                throw new Error(_serializer.Deserialize<ExceptionDTO>(body), (long)answer.StatusCode, isTimeout: false);
            }
        }
        catch (Exception e)
        {
            // An Error thrown above passes through with the backend's own status. Anything else,
            // such as a refused connection or an elapsed timeout, becomes a 503 with the cause as
            // inner exception.
            var error = e as Error ?? new Error(
                "Handling exception, not able to reach backend.", statusCode: 503, isTimeout: true, e);
            _globalResponseHandler?.NotifyHandlers(error);
            throw error;
        }
    }

    private HttpRequestMessage CreateMessage(Request request)
    {
        // The path is resolved against the client's base address. An absolute URL is refused by
        // UriKind.Relative.
        var message = new HttpRequestMessage(request.Method, new Uri(request.Path, UriKind.Relative));
        // Union drops a pair only when both name and value are equal, so a header set identically
        // in both places is sent once.
        foreach (var (name, value) in RestOptions.Headers.Union(request.Headers))
            message.Headers.Add(name, value);

        if (request.Data is not null)
        {
            message.Content = new ByteArrayContent(_serializer.Serialize(request.Data));
            message.Content.Headers.ContentType = new MediaTypeHeaderValue(_serializer.ContentType);
        }

        return message;
    }
}
