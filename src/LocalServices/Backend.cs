using System.Diagnostics;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Players;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices;

/// <summary>
/// The game backend's border: reads each request, finds its route and session, lets the route answer in one transaction,
/// and turns every failure into a refusal that the client understands.
/// </summary>
internal sealed class Backend(
    LocalServicesOptions options, Database database, BalancingLibrary library, Calendar calendar, RequestLog log, Faults faults,
    IRoutes[] domains)
{
    public const string Folder = "backend";

    private const string Start = $"/{Folder}/";

    private readonly RouteTable _routes = new(domains.SelectMany(domain => domain.Routes));

    /// <summary>Does the longest work of a start while the game still opens its window.</summary>
    public async Task WarmUp(string address)
    {
        try
        {
            await calendar.BringUpToDate(database, options.Clock.GetUtcNow()).ConfigureAwait(false);
            library.Standard.Encode(address);
            library.Keep(log);
        }
        catch (Exception e)
        {
            // Nobody waits for this work. Each request does again what it needs of it, so the services go on.
            log.Error($"The start is not complete: {e}");
        }
    }

    public async Task Handle(HttpContext http)
    {
        var start = Stopwatch.GetTimestamp();
        var target = http.Features.Get<IHttpRequestFeature>()!.RawTarget;
        var path = target.Split('?')[0];
        var call = new Call(library, options.Clock.GetUtcNow(), $"http://127.0.0.1:{http.Connection.LocalPort}{Start}", target[path.Length..])
        {
            IsDeveloper = options.DeveloperMode,
        };
        var fault = path.StartsWith(Start, StringComparison.Ordinal) ? faults.Take(http.Request.Method, path[Start.Length..]) : null;

        var answer = await Work(http.Request, path, call, fault).ConfigureAwait(false);
        log.Request(
            http.Request.Method, target, call.PlayerId, answer.Status, answer.ErrorCode, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        options.Observer?.Invoke(new Exchange(
            http.Request.Method, target, http.Request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString()),
            call.Received, answer.Status, answer.Body));
        if (fault?.Until is { } until) await until.ConfigureAwait(false);
        if (fault is { IsCut: true })
            http.Abort();
        else
            await answer.Send(http.Response).ConfigureAwait(false);
    }

    private async Task<Answer> Work(HttpRequest request, string path, Call call, Faults.Order? fault)
    {
        try
        {
            var route = await Receive(request, path, call).ConfigureAwait(false);
            return fault?.Refusal is { } refusal
                ? Answer.Refusing(refusal)
                : Answer.With(await Serve(route, request, call).ConfigureAwait(false));
        }
        catch (Exception e)
        {
            var answer = Answer.Refusing(e);
            if (answer.Status >= 500) log.Error($"{request.Method} {path}: {e}");
            return answer;
        }
    }

    /// <summary>
    /// Finds the route and reads the body. Whatever is refused, the body is read to its end first: a client that is still
    /// sending would not see the answer.
    /// </summary>
    private async Task<Route> Receive(HttpRequest request, string path, Call call)
    {
        Route? route = null;
        var refusal = KnownErrors.General.NotFound;
        try
        {
            if (path.StartsWith(Start, StringComparison.Ordinal))
                route = _routes.Find(request.Method, path[Start.Length..], call.Values);
        }
        catch (NimbralException e)
        {
            refusal = e;
        }

        call.Received = await RequestBody.Read(request, route?.LongestBody ?? Route.UsualBody).ConfigureAwait(false);
        if (IsFromWebPage(request)) throw new NimbralException(1, 403, "Requests from web pages are not served");
        return route ?? throw refusal;
    }

    /// <summary>
    /// Any page in the user's browser can reach loopback. Its requests carry an Origin header or, after DNS rebinding, its own
    /// host name; the game's never do.
    /// </summary>
    private static bool IsFromWebPage(HttpRequest request) =>
        request.Headers.ContainsKey("Origin") || request.Host.Host.ToLowerInvariant() is not ("127.0.0.1" or "localhost");

    private async Task<object?> Serve(Route route, HttpRequest request, Call call)
    {
        if (route.IsForDevelopers && !options.DeveloperMode)
            throw KnownErrors.General.Unauthorized("Only for developers");

        await calendar.BringUpToDate(database, call.Now).ConfigureAwait(false);
        if (!route.IsOpen)
            call.Session = database.Read(connection => Session.Find(connection, request.Headers, call.Now));
        var handler = route.Prepare is { } prepare ? database.Read(connection => Run(prepare, connection)) : route.Answer;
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
