using System.Diagnostics;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Publisher.Accounts;
using Korvex.LocalServices.Publisher.Legal;
using Korvex.LocalServices.Publisher.Telemetry;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Publisher;

/// <summary>
/// The local stand-in for the publisher's online platform, which the publisher SDK talks to. It resolves a request's route and
/// session, runs the handler in one transaction, and answers in the platform's JSON envelope.
/// </summary>
internal sealed class PublisherPlatform
{
    public const string PathPrefix = "/publisher/";

    private readonly LocalServicesOptions _options;
    private readonly Database _database;
    private readonly RequestLog _log;
    private readonly Faults _faults;
    private readonly string _passwordSalt;
    private readonly RouteTable<PublisherRoute> _routes;

    public PublisherPlatform(LocalServicesOptions options, Database database, RequestLog log, Faults faults)
    {
        _options = options;
        _database = database;
        _log = log;
        _faults = faults;
        _passwordSalt = database.Read(static connection => connection.QueryFirst("SELECT salt FROM publisher_salt", static row => row.GetString(0)))
            ?? throw new InvalidDataException("The database has no password salt.");
        Documents = LegalFile.Read(options).Documents;

        List<IPublisherFeature> features =
        [
            new AccountRoutes(_passwordSalt, log),
            new SessionRoutes(),
            new ConnectionRoutes(),
            new LegalRoutes(Documents),
            new TelemetryRoutes(),
        ];
        _routes = new([.. features.SelectMany(static feature => feature.Routes), .. new MergeRoutes(features).Routes]);
    }

    public IReadOnlyList<LegalDocument> Documents { get; }

    public static bool Serves(HttpContext http) => http.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget.StartsWith(PathPrefix, StringComparison.Ordinal);

    /// <summary>Adds the values that the game needs to reach this platform.</summary>
    /// <param name="server">Scheme, host and port of the HTTP server.</param>
    public void AddSettings(Dictionary<string, string> values, string server)
    {
        values["publisher.address"] = server + PathPrefix;
        values["publisher.telemetryAddress"] = $"{server}{PathPrefix}{TelemetryRoutes.BasePath}/";
        values["publisher.passwordSalt"] = _passwordSalt;
    }

    public async Task Handle(HttpContext http)
    {
        var start = Stopwatch.GetTimestamp();
        var request = http.Request;
        var target = http.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        var path = target.Split('?')[0];
        var call = new PublisherCall(request, _options.Clock.GetUtcNow(), $"http://127.0.0.1:{http.Connection.LocalPort}{PathPrefix}");
        var fault = _faults.Take(request.Method, path[1..]);

        var response = await Process(request, path, call, fault?.Error).ConfigureAwait(false);
        _log.Request(request.Method, target, call.UserId, response.Status, null, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        _options.Observer?.Invoke(new Exchange(
            request.Method, target, request.Headers.ToDictionary(static header => header.Key, static header => header.Value.ToString()),
            call.Received, response.Status, response.Body));

        if (fault?.Until is { } until) await until.ConfigureAwait(false);
        if (fault is { AbortsConnection: true })
            http.Abort();
        else
            await new Response(response.Status, response.Body, response.ContentType).Send(http.Response).ConfigureAwait(false);
    }

    private async Task<PublisherResponse> Process(HttpRequest request, string path, PublisherCall call, NimbralException? injected)
    {
        try
        {
            var route = await Receive(request, path, call).ConfigureAwait(false);
            return injected is null
                ? PublisherResponse.Ok(await Serve(route, call).ConfigureAwait(false))
                : PublisherResponse.Failure(PublisherException.From(injected));
        }
        catch (Exception e)
        {
            var error = PublisherException.From(e);
            if (error.Status >= 500) _log.Error($"{request.Method} {path}: {e}");
            return PublisherResponse.Failure(error);
        }
    }

    /// <summary>Finds the route and reads the body, also that of a rejected request, whose sender would otherwise miss the response.</summary>
    private async Task<PublisherRoute> Receive(HttpRequest request, string path, PublisherCall call)
    {
        PublisherRoute? route = null;
        try
        {
            route = _routes.Find(request.Method, path[PathPrefix.Length..], call.Values);
        }
        finally
        {
            call.Received = await RequestBody.Read(request, route?.MaxBodyBytes ?? Route.DefaultMaxBodyBytes).ConfigureAwait(false);
        }

        return Backend.IsFromWebPage(request)
            ? throw new PublisherException(403, "not-authorized", "forbidden-access", "Requests from web pages are not served")
            : route;
    }

    private async Task<object?> Serve(PublisherRoute route, PublisherCall call)
    {
        var handler = route.Prepare is { } prepare ? _database.Read(connection => Run(prepare, connection)) : route.Handler;
        return route.Writes
            ? await _database.Write(connection => Run(handler, connection)).ConfigureAwait(false)
            : _database.Read(connection => Run(handler, connection));

        T Run<T>(Func<PublisherCall, T> part, Connection connection)
        {
            call.Database = connection;
            if (!route.AllowAnonymous) call.Session = PublisherSession.Require(call);
            return part(call);
        }
    }
}
