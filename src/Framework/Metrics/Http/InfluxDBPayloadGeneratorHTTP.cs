/*
 * Builds a line from measurement, tags, fields and timestamp in one reused StringBuilder. Each tag
 * and field is written with a trailing comma, and the last comma of a section is then overwritten
 * by the space that ends it. For example, measurement fps, tag map with value "a b", field v with
 * the integer 3 and time 7 give: fps,map=a\ b v=3i 7
 */
using System.Globalization;
using System.Text;
using Korvex.Library.Logging;

namespace Korvex.Library.Metrics.InfluxDB.Http;

/// <summary>
/// Writes a record as one line of the InfluxDB line protocol. Values that the database would refuse are replaced or left out,
/// because a refused batch is resent forever. Not thread-safe.
/// </summary>
public sealed class InfluxDBPayloadGeneratorHTTP(IInfluxDBPayloadDecorator? decorator, ILogger logger)
    : InfluxDBPayloadGeneratorBase(decorator, logger)
{
    private const string EmptyTagValue = "None";

    private readonly StringBuilder _payloadBuilder = new(1024);

    public static void AppendTagValue(StringBuilder line, string? value)
    {
        foreach (var character in string.IsNullOrEmpty(value) ? EmptyTagValue : value)
        {
            // Tags have no escape for a line break or a backslash.
            var written = character == '\\' ? '/' : char.IsControl(character) ? ' ' : character;
            // Tests the replaced character, not the original: a tab has become a space by now and
            // still needs its backslash.
            if (written is ',' or '=' or ' ') line.Append('\\');
            line.Append(written);
        }
    }

    public override string GeneratePayload(
        string measurementKey, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp)
    {
        var line = _payloadBuilder.Clear().Append(measurementKey).Append(',');
        PayloadDecorator?.DecorateTags(line);
        // Decorators may end with a comma or not, and may write nothing; exactly one comma follows
        // in each case.
        if (line[^1] != ',') line.Append(',');
        foreach (var (key, value) in tags)
        {
            AppendTagValue(line.Append(key).Append('='), value);
            line.Append(',');
        }

        // There is a comma to overwrite even without tags, namely the one after the measurement.
        line[^1] = ' ';
        var fieldsStart = line.Length;
        PayloadDecorator?.DecorateFields(line);
        if (line.Length > fieldsStart && line[^1] != ',') line.Append(',');
        foreach (var (key, value) in fields)
        {
            if (FieldText(value) is { } text) line.Append(key).Append('=').Append(text).Append(',');
            else LogSkippedField(measurementKey, key);
        }

        // The protocol has no line without fields, so the caller gets an empty string and drops
        // the record.
        if (line.Length == fieldsStart) return "";
        line[^1] = ' ';
        return line.Append(unixTimestamp).Append('\n').ToString();
    }

    /// <summary>
    /// Null means that the field is left out: for null, NaN, infinities, unsupported types such as
    /// decimal, and a ulong above long.MaxValue. That ulong case must stand before the general
    /// integer case, which would otherwise accept it. An int 3 becomes 3i, while a float 1.5 stays
    /// 1.5.
    /// </summary>
    private static string? FieldText(object? value) => value switch
    {
        string or char => $"\"{value.ToString()!.Replace("\\", "\\\\").Replace("\"", "\\\"").ReplaceLineEndings(" ")}\"",
        ulong and > long.MaxValue => null,
        short or ushort or int or uint or long or ulong => string.Create(CultureInfo.InvariantCulture, $"{value}i"),
        byte or sbyte or bool => Convert.ToString(value, CultureInfo.InvariantCulture),
        float number when float.IsFinite(number) => number.ToString("G7", CultureInfo.InvariantCulture),
        double number when double.IsFinite(number) => number.ToString("G15", CultureInfo.InvariantCulture),
        _ => null,
    };
}
