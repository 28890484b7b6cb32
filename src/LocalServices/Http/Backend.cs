/*
 * Answers the game's HTTP requests. Answer splits the target and takes any test fault, Work
 * produces the reply, and Answer then logs it, shows it to the observer and sends it. Within Work
 * the order matters: the body is read before any refusal, the calendar is updated before the
 * session is looked up, and Prepare runs before the route's own answer. Failures there travel as
 * exceptions to one catch, so Answer gets an Answered either way. An injected refusal replaces the
 * route's work, while a wait or a cut acts only after it.
 */
using System.Diagnostics;
using Korvex.LocalServices.Balancing;
using Korvex.LocalServices.Challenges;
using Korvex.LocalServices.Players;
using Korvex.LocalServices.Store;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Data.Sqlite;
using Nimbral.Common;
using Nimbral.Common.Exceptions;
using Nimbral.Common.Serialization;

namespace Korvex.LocalServices.Http;

/// <summary>
/// The game backend's border: reads each request, finds its route and session, lets the route answer in one transaction,
/// and turns every failure into a refusal that the client understands.
/// </summary>
internal sealed class Backend(
    LocalServicesOptions options, Database database, BalancingLibrary library, Calendar calendar, RequestLog log, Faults faults,
    IRoutes[] domains)
{
    public const string Folder = "backend";

    /// <summary>
    /// Stands in for exceptions that RefusalFor does not recognise, so their details reach the log
    /// but not the client.
    /// </summary>
    private static readonly NimbralException _unhandled = new(0, 500, "The server failed");

    private readonly RouteTable _routes = new(domains.SelectMany(domain => domain.Routes));

    /// <summary>Does the longest work of a start while the game still opens its window.</summary>
    public async Task WarmUp(string address)
    {
        await calendar.BringUpToDate(database, options.Clock.GetUtcNow()).ConfigureAwait(false);
        library.Standard.Encode(address);
    }

    public async Task Answer(HttpContext http)
    {
        var start = Stopwatch.GetTimestamp();
        // The raw target is not decoded, so route matching and the log see escapes as the client
        // sent them.
        var target = http.Features.Get<IHttpRequestFeature>()!.RawTarget;
        var end = target.IndexOf('?');
        // "/backend/user?a=1" becomes "/backend/user" and "?a=1": the query keeps its question
        // mark, and is empty without one.
        var (path, query) = end < 0 ? (target, "") : (target[..end], target[end..]);
        // Taking a fault uses it up, so this must happen once per request. The 2 covers both
        // slashes: "/backend/user" loses 9 characters and leaves "user".
        var fault = path.StartsWith($"/{Folder}/", StringComparison.Ordinal)
            ? faults.Take(http.Request.Method, path[(Folder.Length + 2)..])
            : null;

        var answer = await Work(http, path, query, fault).ConfigureAwait(false);
        var code = answer.Refusal?.ErrorCode;
        log.Request(http.Request.Method, target, answer.Player, answer.Status, code, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        options.Observer?.Invoke(new Exchange(
            http.Request.Method, target, http.Request.Headers.ToDictionary(header => header.Key, header => header.Value.ToString()),
            answer.Request, answer.Status, answer.Body));
        // The wait follows the work and the log entry, so the logged time excludes it and the
        // route's changes are already made.
        if (fault?.Until is { } until)
            await until.ConfigureAwait(false);
        if (fault is { IsCut: true })
            http.Abort();
        else
            await Send(http.Response, answer).ConfigureAwait(false);
    }

    private async Task<Answered> Work(HttpContext http, string path, string query, Faults.Order? fault)
    {
        // Declared outside the try so that the catch can report what is known by then: an empty
        // body if reading failed, no player if no call was built.
        byte[] body = [];
        Call? call = null;
        try
        {
            var values = new Dictionary<string, string>();
            var (route, refusal) = Find(http.Request.Method, path, values);

            // Whatever is refused, the body is read to its end first: a client still sending would not see the answer.
            body = await RequestBody.Read(http.Request, route?.LongestBody ?? Route.UsualBody).ConfigureAwait(false);
            // A refusal from routing wins over an injected one. The code below uses the route
            // without a null check, so a missing route has to end here.
            if ((refusal ?? fault?.Refusal) is { } refused)
                throw refused;

            // Uses the port that this request arrived on, since the address changes at each start.
            var address = $"{http.Request.Scheme}://127.0.0.1:{http.Connection.LocalPort}/{Folder}/";
            call = new Call(library, options.Clock.GetUtcNow(), address, query, body) { IsDeveloper = options.DeveloperMode };
            foreach (var (name, value) in values)
                call.Values.Add(name, value);

            if (route!.IsForDevelopers && !options.DeveloperMode)
                throw KnownErrors.General.Unauthorized("Only for developers");
            await calendar.BringUpToDate(database, call.Now).ConfigureAwait(false);
            if (!route.IsOpen)
                call.Session = database.Read(connection => Session.Find(connection, http.Request.Headers, call.Now));
            // This read ends before the answer's transaction begins, so another request may write
            // between the two.
            if (route.Prepare is { } prepare)
                call.Prepared = database.Read(connection => Run(prepare, connection));
            var record = route.Writes
                ? await database.Write(connection => Run(route.Answer, connection)).ConfigureAwait(false)
                : database.Read(connection => Run(route.Answer, connection));
            // Bytes count as already encoded and go out unchanged; anything else but a picture is
            // serialized, including null.
            return record is Picture picture
                ? new Answered(200, picture.Data, body, call.PlayerId) { ContentType = "image/jpeg" }
                : new Answered(200, record as byte[] ?? ProtobufSerializer.Serialize(record), body, call.PlayerId);

            object? Run(Func<Call, object?> part, Connection connection)
            {
                // Prepare and the answer run in separate transactions, so each run must replace
                // the previous connection.
                call.Database = connection;
                return part(call);
            }
        }
        catch (Exception e)
        {
            var refusal = RefusalFor(e);
            // Refusals below 500, such as an unknown path, get only their request line. Injected
            // ones are intended and are not logged as errors.
            if (refusal.StatusCode >= 500 && fault?.Refusal is null)
                log.Error($"{http.Request.Method} {path}: {e}");
            return new Answered(refusal.StatusCode, ProtobufSerializer.Serialize(refusal.ExceptionDTO), body, call?.PlayerId) { Refusal = refusal };
        }
    }

    /// <summary>
    /// Returns the refusal instead of throwing it, so that Work can read the body first.
    /// </summary>
    private (Route? Route, NimbralException? Refusal) Find(string method, string path, Dictionary<string, string> values)
    {
        try
        {
            return path.StartsWith($"/{Folder}/", StringComparison.Ordinal)
                ? (_routes.Find(method, path[(Folder.Length + 2)..], values), null)
                : (null, KnownErrors.General.NotFound);
        }
        catch (NimbralException refusal)
        {
            return (null, refusal);
        }
    }

    private static NimbralException RefusalFor(Exception e) => e switch
    {
        NimbralException refusal => refusal,
        SqliteException => new NimbralException(202, 500, "The database cannot be used now"),
        BadHttpRequestException bad => new NimbralException(1, bad.StatusCode, "The request cannot be read"),
        _ => _unhandled,
    };

    private static async Task Send(HttpResponse response, Answered answer)
    {
        response.StatusCode = answer.Status;
        response.ContentType = answer.ContentType;
        response.ContentLength = answer.Body.Length;
        try
        {
            await response.Body.WriteAsync(answer.Body).ConfigureAwait(false);
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // The client has gone; what the request did stays done.
        }
    }

    /// <summary>
    /// Request holds the body that the client sent, and Body the one that goes back.
    /// </summary>
    private sealed record Answered(int Status, byte[] Body, byte[] Request, string? Player)
    {
        public NimbralException? Refusal { get; init; }

        public string ContentType { get; init; } = CommonConstants.MimeType.Protobuf;
    }
}
