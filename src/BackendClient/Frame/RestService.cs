/*
 * Sends backend requests as routines that are polled until the HTTP exchange is done. MakeRequest
 * builds the message at once, then hands RequestLogic to the routine runner, which drives the
 * wait. RequestLogic ends by choosing the response or the error callback, and decoding goes
 * through TryDecode so that a malformed body becomes a value instead of an exception inside the
 * routine.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Net.Http.Headers;
using Korvex.Library.Logging;
using Korvex.Quendel.Core;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Serializer;
using Nimbral.Common.Exceptions;
using Vantor.Common.User;

namespace Korvex.Nimbral.Libs.Rest.Base;

/// <summary>
/// The frame-driven transport. It also creates the options and the serializer that the async transport shares, so start-up
/// creates it first.
/// </summary>
public sealed class RestService : IVantorRestService
{
    private readonly ILogger _logger;
    private readonly IRoutineRunner _routineRunner;
    private readonly HttpClient _client;

    public RestService(ILogger logger, IRoutineRunner routineRunner, string baseUri)
    {
        _logger = logger;
        _routineRunner = routineRunner;
        Serializer = new ProtobufRestSerializer(typeof(PublicVantorUserMetadata).Assembly);
        RestOptions = new RestOptions { BaseUri = baseUri };
        // Must follow the creation of RestOptions, whose address it reads. The client is shared by
        // the requests of this service.
        _client = BackendHttp.CreateClient(RestOptions.BaseUri);

        // The timeout is read from the options for each request instead.
        _client.Timeout = Timeout.InfiniteTimeSpan;
        _logger.Info("Rest service initialized with Base URI '{0}'", RestOptions.BaseUri);
    }

    public IRestSerializer Serializer { get; }

    public RestOptions RestOptions { get; }

    /// <summary>
    /// The body is serialized before this returns, so later changes to the request data are not
    /// sent. For the same reason, a failure to build the message is thrown to the caller and does
    /// not reach onError.
    /// </summary>
    public void MakeRequest<TResponseType>(
        Request request, Action<TResponseType>? onResponse, Action<Error>? onError)
    {
        var message = CreateRequest(request);
        _routineRunner.StartRoutine(RequestLogic(request, message, onResponse, onError));
    }

    /// <summary>Does not cancel running requests: their callers are still waiting.</summary>
    public void Dispose()
    {
    }

    private HttpRequestMessage CreateRequest(Request request)
    {
        BackendHttp.Check(RestOptions.BaseUri);
        // A request without data still gets a zero-length body, which gives the content type
        // header below something to attach to.
        var body = request.Data is null ? [] : Serializer.Serialize(request.Data);
        // Address and path are joined as plain text with no slash added, so one of them must
        // supply it.
        var message = new HttpRequestMessage(request.Method, RestOptions.BaseUri + request.Path)
        {
            Content = new ByteArrayContent(body),
        };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue(Serializer.ContentType);
        message.Headers.Accept.Add(new MediaTypeWithQualityHeaderValue(Serializer.ContentType));
        // Request headers come second and replace shared ones of the same name. With X=1 in the
        // options and X=2 in the request, only X=2 is sent; without Remove, Add would send both
        // values.
        foreach (var (name, value) in RestOptions.Headers.Concat(request.Headers))
        {
            message.Headers.Remove(name);
            message.Headers.Add(name, value);
        }

        return message;
    }

    private IEnumerator RequestLogic<T>(
        Request request, HttpRequestMessage message, Action<T>? onResponse, Action<Error>? onError)
    {
        _logger.Debug("Sending request: [{0}]:{1}", request.Method, request.Path);
        // The exchange starts here, when the routine first runs, and the timeout is read at that
        // moment. Leaving the method disposes the exchange, even if a callback throws.
        using var exchange = new WebRequest(_client, message, RestOptions.Timeout);
        while (!exchange.IsDone)
            yield return null;

        // Three outcomes: a failed exchange, a decoded success, and a success status whose body
        // cannot be decoded. The last keeps its status code, so an Error can carry 200.
        if (!exchange.IsSuccess)
            onError?.Invoke(new Error(DecodeError(exchange), exchange.StatusCode, exchange.IsTimeout));
        else if (TryDecode<T>(exchange.Answer, out var response, out var failure))
            onResponse?.Invoke(response);
        else
            onError?.Invoke(new Error("The backend's response cannot be parsed", exchange.StatusCode, isTimeout: false, failure));
    }

    /// <summary>
    /// Only a body whose content type equals the serializer's exactly is decoded, so an HTML error
    /// page from a proxy gives null. With no response the content type is null, which also gives
    /// null.
    /// </summary>
    private ExceptionDTO? DecodeError(WebRequest exchange) =>
        exchange.ContentType == Serializer.ContentType && TryDecode<ExceptionDTO>(exchange.Answer, out var record, out _)
            ? record
            : null;

    private bool TryDecode<T>(
        byte[] bytes, [MaybeNullWhen(false)] out T record, [NotNullWhen(false)] out Exception? failure)
    {
        try
        {
            record = Serializer.Deserialize<T>(new MemoryStream(bytes, writable: false));
            failure = null;
            return true;
        }
        catch (Exception e)
        {
            record = default;
            failure = e;
            return false;
        }
    }
}
