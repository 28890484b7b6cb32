/*
 * Builds the payload for one measurement in a StringBuilder that the instance keeps and clears on
 * each call, so calls on one instance must not overlap.
 */
using System.Globalization;
using System.Text;
using Korvex.Library.Logging;

namespace Korvex.Library.Metrics.InfluxDB.Udp;

/// <summary>Writes one "path.field value timestamp" line per field. Tag keys in the measurement's path are replaced by their values.</summary>
public sealed class InfluxDBPayloadGeneratorUDP(IInfluxDBPayloadDecorator? decorator, ILogger logger)
    : InfluxDBPayloadGeneratorBase(decorator, logger)
{
    private readonly StringBuilder _stringBuilder = new();

    public override string GeneratePayload(
        string measurementKey, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp)
    {
        var path = measurementKey;
        // Replacements run in turn on the whole path, so "cpu.host" with host=web1 becomes
        // "cpu.web1", and a later key also matches inside values already inserted.
        foreach (var (key, value) in tags) path = path.Replace(key, value);

        _stringBuilder.Clear();
        foreach (var (key, value) in fields)
        {
            if (value is null)
            {
                LogSkippedField(measurementKey, key);
                continue;
            }

            // The invariant culture keeps 1.5 from becoming "1,5"; line breaks become spaces
            // because '\n' separates the entries.
            var line = string.Create(CultureInfo.InvariantCulture, $"{path}.{key} {value} {unixTimestamp}");
            _stringBuilder.Append(line.ReplaceLineEndings(" ")).Append('\n');
        }

        return _stringBuilder.ToString();
    }
}
