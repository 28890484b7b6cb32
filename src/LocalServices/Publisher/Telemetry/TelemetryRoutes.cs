using System.Globalization;

namespace Korvex.LocalServices.Publisher.Telemetry;

/// <summary>Receives the SDK's telemetry and keeps the newest events in the database.</summary>
internal sealed class TelemetryRoutes : IPublisherFeature
{
    public const string BasePath = "telemetry/v2";
    public const int MaxStoredEvents = 10_000;

    private const int MaxMetaLength = 2048;
    private const int MaxValueLength = 4096;

    public IEnumerable<PublisherRoute> Routes => [new("POST", BasePath + "/{namespace}", Store) { AllowAnonymous = true }];

    private static object? Store(PublisherCall call)
    {
        var body = call.Body();
        var meta = ReadMeta(body["meta"]);
        foreach (var entry in body["data"].Items)
        {
            call.Database.Execute(
                "INSERT INTO publisher_events (namespace, time, event, key_values, meta) VALUES ($1, $2, $3, $4, $5)",
                call.Values["namespace"], ReadTime(entry), entry.Text("event"), ReadPairs(entry["key_values"]), meta);
        }

        call.Database.Execute("DELETE FROM publisher_events WHERE number <= (SELECT max(number) FROM publisher_events) - $1", MaxStoredEvents);
        return null;
    }

    // The meta object is stored with each event, so its size must be limited.
    private static string ReadMeta(JsonInput meta)
    {
        meta.Text("universe");
        meta.Text("application_session_id");
        return meta.ToString() is { Length: <= MaxMetaLength } json ? json : throw PublisherException.InvalidInput("invalid-length", "'meta' is too long");
    }

    private static DateTimeOffset ReadTime(JsonInput entry) => DateTimeOffset.TryParseExact(
        entry.Text("timestamp"), "yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time)
        ? time
        : throw PublisherException.InvalidInput("invalid-format", "'timestamp' must have the form yyyy-MM-ddTHH:mm:ssZ");

    private static string ReadPairs(JsonInput pairs)
    {
        foreach (var pair in pairs.Items)
        {
            if (pair.Names.ToList() is not [var key]) throw PublisherException.InvalidInput("invalid-format", "A pair must have one member");
            pair.OptionalText(key, MaxValueLength);
        }

        return pairs.ToString();
    }
}
