using System.Text;

namespace Korvex.Library.Metrics;

/// <summary>Accepts metric records on the main thread and delivers them in the background.</summary>
public interface IMetricsHandler : IDisposable
{
    /// <param name="startProcessingThread">False collects records but never sends them.</param>
    void Initialize(bool startProcessingThread);

    void CollectData(string measurement, Dictionary<string, string> tags, Dictionary<string, object?> fields);

    /// <summary>The timestamp is in Unix milliseconds.</summary>
    void CollectData(string measurement, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp);
}

/// <summary>Turns one metric record into text.</summary>
public interface IInfluxDBPayloadGenerator
{
    /// <summary>Empty when the record has no value that can be written.</summary>
    string GeneratePayload(string measurementKey, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp);
}

/// <summary>Appends the tags and fields that every line carries.</summary>
public interface IInfluxDBPayloadDecorator
{
    void DecorateTags(StringBuilder builder);

    void DecorateFields(StringBuilder builder);
}

/// <summary>Delivers a batch of lines, blocking until the endpoint has answered.</summary>
public interface IInfluxDBDataSender : IDisposable
{
    /// <summary>Sends the first <paramref name="count"/> lines, or all for -1, and returns whether they were accepted.</summary>
    bool SendPayload(string?[] payloadSet, int count);
}
