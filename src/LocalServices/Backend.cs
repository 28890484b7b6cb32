using System.Diagnostics;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Players;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Nimbral.Common.Exceptions;
using Vantor.Common.Store;

namespace Korvex.LocalServices;

/// <summary>
/// The backend's request pipeline: reads the request, resolves its route and session, runs the handler in one transaction, and
/// turns every exception into an error response that the client can parse.
/// </summary>
internal sealed class Backend(
    LocalServicesOptions options, Database database, BalancingLibrary library, Calendar calendar, RequestLog log, Faults faults,
    IRoutes[] features)
{
    public const string Folder = "backend";

    private const string PathPrefix = $"/{Folder}/";

    private readonly RouteTable<Route> _routes = new(features.SelectMany(feature => feature.Routes));
    private readonly DateTimeOffset _start = options.Clock.GetUtcNow();
    private long _earliestTime = options.Clock.GetUtcNow().UtcTicks;

    /// <summary>
    /// Any page in the user's browser can reach loopback. Its requests carry an Origin header or, after DNS rebinding, its own
    /// host name; the game's never do.
    /// </summary>
    public static bool IsFromWebPage(HttpRequest request) =>
        request.Headers.ContainsKey("Origin") || request.Host.Host.ToLowerInvariant() is not ("127.0.0.1" or "localhost");

    /// <summary>Does the slowest start-up work while the game is still opening its window.</summary>
    public async Task WarmUp(string address)
    {
        try
        {
            await calendar.BringUpToDate(database, options.Clock.GetUtcNow()).ConfigureAwait(false);
            library.Standard.Encode(address);
            library.WriteCaches(log);

            // A run that ends during the warm-up may still be shown by a screen, so it stays until the next start.
            await calendar.DeleteForgottenRuns(database, _start).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            // Nothing depends on the warm-up: each request redoes the part it needs, so the server keeps running.
            log.Error($"Warm-up failed: {e}");
        }
    }

    public async Task Handle(HttpContext http)
    {
        var start = Stopwatch.GetTimestamp();
        var target = http.Features.GetRequiredFeature<IHttpRequestFeature>().RawTarget;
        var path = target.Split('?')[0];
        var call = new Call(library, options.Clock.GetUtcNow(), $"http://127.0.0.1:{http.Connection.LocalPort}{PathPrefix}", target[path.Length..])
        {
            IsDeveloperMode = options.DeveloperMode,
            StoreAccount = http.Request.Headers[StoreRoutes.AccountHeader],
        };
        var fault = path.StartsWith(PathPrefix, StringComparison.Ordinal) ? faults.Take(http.Request.Method, path[PathPrefix.Length..]) : null;

        var response = await Process(http.Request, path, call, fault).ConfigureAwait(false);
        log.Request(
            http.Request.Method, target, call.PlayerId, response.Status, response.ErrorCode, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        options.Observer?.Invoke(new Exchange(
            http.Request.Method, target, http.Request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString()),
            call.Received, response.Status, response.Body));
        if (fault?.Until is { } until) await until.ConfigureAwait(false);
        if (fault is { AbortsConnection: true })
            http.Abort();
        else
            await response.Send(http.Response).ConfigureAwait(false);
    }

    private async Task<Response> Process(HttpRequest request, string path, Call call, Faults.Fault? fault)
    {
        try
        {
            var route = await Receive(request, path, call).ConfigureAwait(false);
            return fault?.Error is { } error
                ? Response.FromException(error)
                : Response.Ok(await Serve(route, request, call).ConfigureAwait(false));
        }
        catch (Exception e)
        {
            var response = Response.FromException(e);
            if (response.Status >= 500) log.Error($"{request.Method} {path}: {e}");
            return response;
        }
    }

    /// <summary>
    /// Finds the route and reads the body. The body is read to its end even for a rejected request, because a client that is still
    /// sending would not see the response.
    /// </summary>
    private async Task<Route> Receive(HttpRequest request, string path, Call call)
    {
        Route? route = null;
        var error = KnownErrors.General.NotFound;
        try
        {
            if (path.StartsWith(PathPrefix, StringComparison.Ordinal))
                route = _routes.Find(request.Method, path[PathPrefix.Length..], call.Values);
        }
        catch (NimbralException e)
        {
            error = e;
        }

        call.Received = await RequestBody.Read(request, route?.MaxBodyBytes ?? Route.DefaultMaxBodyBytes).ConfigureAwait(false);
        if (IsFromWebPage(request)) throw new NimbralException(1, 403, "Requests from web pages are not served");
        return route ?? throw error;
    }

    private async Task<object?> Serve(Route route, HttpRequest request, Call call)
    {
        if (route.DeveloperOnly && !options.DeveloperMode)
            throw KnownErrors.General.Unauthorized("This route needs developer mode");

        await calendar.BringUpToDate(database, call.Now).ConfigureAwait(false);

        // The game starts this server and seldom logs in again, so no session expires while the server runs, however the clock is set.
        _earliestTime = Math.Min(_earliestTime, call.Now.UtcTicks);
        if (!route.AllowAnonymous)
            call.Session = database.Read(connection => Session.Find(connection, request.Headers, new DateTimeOffset(_earliestTime, TimeSpan.Zero)));
        var handler = route.Prepare is { } prepare ? database.Read(connection => Run(prepare, connection)) : route.Handler;
        return route.Writes
            ? await database.Write(connection => Run(handler, connection)).ConfigureAwait(false)
            : database.Read(connection => Run(handler, connection));

        T Run<T>(Func<Call, T> part, Connection connection)
        {
            call.Database = connection;
            return part(call);
        }
    }
}
