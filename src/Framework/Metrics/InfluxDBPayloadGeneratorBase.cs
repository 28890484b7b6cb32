/*
 * Holds what the generators share: the optional decorator and the report of a field that is left
 * out. That report is a debug message only and does not stop the record's other fields from being
 * written.
 */
using Korvex.Library.Logging;

namespace Korvex.Library.Metrics;

/// <summary>The base of the generators, one for each sending method.</summary>
public abstract class InfluxDBPayloadGeneratorBase(IInfluxDBPayloadDecorator? decorator, ILogger logger) : IInfluxDBPayloadGenerator
{
    protected IInfluxDBPayloadDecorator? PayloadDecorator { get; } = decorator;

    public abstract string GeneratePayload(
        string measurementKey, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp);

    protected void LogSkippedField(string measurementKey, string key) =>
        logger.Debug("The field '{0}' of '{1}' has no value that can be sent", key, measurementKey);
}
