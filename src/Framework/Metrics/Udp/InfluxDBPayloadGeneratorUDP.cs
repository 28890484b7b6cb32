using System.Globalization;
using System.Text;

namespace Korvex.Library.Metrics.InfluxDB.Udp;

/// <summary>Writes one "path.field value timestamp" line per field. Tag keys in the measurement's path are replaced by their values.</summary>
public sealed class InfluxDBPayloadGeneratorUDP : IInfluxDBPayloadGenerator
{
    private readonly StringBuilder _stringBuilder = new();

    public string GeneratePayload(string measurementKey, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp)
    {
        var path = measurementKey;
        foreach (var (key, value) in tags) path = path.Replace(key, value);

        _stringBuilder.Clear();
        foreach (var (key, value) in fields)
        {
            if (value is null) continue;
            var line = string.Create(CultureInfo.InvariantCulture, $"{path}.{key} {value} {unixTimestamp}");
            _stringBuilder.Append(line.ReplaceLineEndings(" ")).Append('\n');
        }

        return _stringBuilder.ToString();
    }
}
