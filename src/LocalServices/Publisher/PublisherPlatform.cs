using System.Diagnostics;
using Korvex.LocalServices.Http;
using Korvex.LocalServices.Publisher.Accounts;
using Korvex.LocalServices.Publisher.Achievements;
using Korvex.LocalServices.Publisher.Legal;
using Korvex.LocalServices.Publisher.Mods;
using Korvex.LocalServices.Publisher.Profiles;
using Korvex.LocalServices.Publisher.Storage;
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

    private const int MaxReadAttempts = 3;

    private readonly LocalServicesOptions _options;
    private readonly Database _database;
    private readonly RequestLog _log;
    private readonly Faults _faults;
    private readonly string _passwordSalt;
    private readonly FileStore _files;
    private readonly Quota _quota;
    private readonly RouteTable<PublisherRoute> _routes;

    public PublisherPlatform(LocalServicesOptions options, Database database, RequestLog log, Faults faults)
    {
        _options = options;
        _database = database;
        _log = log;
        _faults = faults;
        _passwordSalt = database.Read(static connection => connection.QueryFirst("SELECT salt FROM publisher_salt", static row => row.GetString(0)))
            ?? throw new InvalidDataException("The database has no password salt.");
        _files = new FileStore(Path.Combine(options.DataFolder, "publisher-files"), database, log);
        Documents = LegalFile.Read(options).Documents;
        var mods = ModsFile.Read(options);

        List<IPublisherFeature> features =
        [
            new AccountRoutes(_passwordSalt, log, options.PasswordIterations),
            new SessionRoutes(),
            new ConnectionRoutes(),
            new LegalRoutes(Documents),
            new TelemetryRoutes(),
            new ProfileRoutes(),
            new AchievementRoutes(AchievementsFile.Read(options).Achievements),
            new CloudSaveRoutes(),
            new KeyValueRoutes(),
            new CatalogueRoutes(mods),
            new SubscriptionRoutes(),
            new PublishingRoutes(mods),
            new ModFileRoutes(mods),
        ];
        _quota = new Quota(features);
        _routes = new([.. features.SelectMany(static feature => feature.Routes), .. new MergeRoutes(features, _quota).Routes]);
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
        var call = new PublisherCall(request, _options.Clock.GetUtcNow(), $"http://127.0.0.1:{http.Connection.LocalPort}{PathPrefix}", _files);
        var fault = _faults.Take(request.Method, path[1..]);

        var response = await Process(request, path, call, fault?.Error).ConfigureAwait(false);
        using var content = response.Content;
        _log.Request(request.Method, target, call.UserId, response.Status, null, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        _options.Observer?.Invoke(new Exchange(
            request.Method, target, request.Headers.ToDictionary(static header => header.Key, static header => header.Value.ToString()),
            call.Received, response.Status, response.Body));

        if (fault?.Until is { } until) await until.ConfigureAwait(false);
        if (fault is { AbortsConnection: true })
            http.Abort();
        else
            await response.Send(http.Response).ConfigureAwait(false);
    }

    private async Task<PublisherResponse> Process(HttpRequest request, string path, PublisherCall call, NimbralException? injected)
    {
        StoredFile? upload = null;
        try
        {
            var route = await Receive(request, path, call).ConfigureAwait(false);
            if (route.ReceivesFile) call.File = upload = await _files.Receive(request).ConfigureAwait(false);
            if (injected is not null) throw PublisherException.From(injected);
            return PublisherResponse.Ok(await Serve(route, call).ConfigureAwait(false));
        }
        catch (Exception e)
        {
            if (upload is not null) _files.Delete(upload.Id);
            var error = PublisherException.From(e);
            if (error.Status >= 500 && injected is null) _log.Error($"{request.Method} {path}: {e}");
            return PublisherResponse.Failure(error);
        }
    }

    /// <summary>Finds the route and reads the body, unless it is a file that may be stored.</summary>
    private async Task<PublisherRoute> Receive(HttpRequest request, string path, PublisherCall call)
    {
        FileStore.AllowLargeBody(request);
        PublisherRoute route;
        try
        {
            route = _routes.Find(request.Method, path[PathPrefix.Length..], call.Values);
            if (Backend.IsFromWebPage(request)) throw new PublisherException(403, "not-authorized", "forbidden-access", "Requests from web pages are not served");

            // Without a session nothing may reach the disk.
            if (route.ReceivesFile) return _database.Read(connection => Run(route, call, connection, _ => route));
        }
        catch
        {
            // A client that is still sending would miss the response.
            await request.Body.CopyToAsync(Stream.Null).ConfigureAwait(false);
            throw;
        }

        call.Received = await RequestBody.Read(request, route.MaxBodyBytes).ConfigureAwait(false);
        return route;
    }

    private Task<object?> Serve(PublisherRoute route, PublisherCall call)
    {
        var handler = route.Prepare is { } prepare ? _database.Read(connection => Run(route, call, connection, prepare)) : route.Handler;
        return route.Writes ? Write(route, call, handler) : Task.FromResult(Read(route, call, handler));
    }

    private object? Read(PublisherRoute route, PublisherCall call, Func<PublisherCall, object?> handler)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return _database.Read(connection => Run(route, call, connection, handler));
            }
            catch (FileNotFoundException) when (attempt < MaxReadAttempts)
            {
                // A writer replaced the file after this reader took its snapshot; the next snapshot names the new one.
            }
        }
    }

    private async Task<object?> Write(PublisherRoute route, PublisherCall call, Func<PublisherCall, object?> handler)
    {
        List<string> dropped = [];
        var result = await _database.Write(connection =>
        {
            var handled = Run(route, call, connection, handler);
            if (route.UsesQuota) _quota.Enforce(call);
            dropped = FileStore.TakeDropped(connection);
            return handled;
        }).ConfigureAwait(false);
        dropped.ForEach(_files.Delete);
        return result;
    }

    private static T Run<T>(PublisherRoute route, PublisherCall call, Connection connection, Func<PublisherCall, T> part)
    {
        call.Database = connection;
        if (!route.AllowAnonymous) call.Session = PublisherSession.Require(call);
        return part(call);
    }
}
