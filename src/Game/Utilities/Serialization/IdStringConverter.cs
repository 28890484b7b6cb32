using System.ComponentModel;
using System.Globalization;
using Korvex.Vantor.Core.PlacementSources.Data;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>
/// Converts an id to and from a dictionary key, which is the id's JSON. Also reads two legacy forms, a bare number and a
/// label with a number, as ids of the map layer.
/// </summary>
public sealed class IdStringConverter<T> : TypeConverter
    where T : struct, ILayeredId<T>
{
    private const string IndexStart = "{\"Index\":";
    private const string SourceStart = ",\"PlacementSource\":";

    public static bool TryParseLegacyIds(string idString, out T instance)
    {
        var label = idString.Contains('{') ? -1 : idString.IndexOf(": ", StringComparison.Ordinal);
        if (label >= 0)
        {
            instance = OfMap(int.Parse(idString.AsSpan(label + 2), NumberStyles.Integer, CultureInfo.InvariantCulture));
            return true;
        }

        var isNumber = int.TryParse(idString, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index);
        instance = isNumber ? OfMap(index) : default;
        return isNumber;
    }

    public static string ToText(T id) =>
        string.Create(CultureInfo.InvariantCulture, $"{IndexStart}{id.Index}{SourceStart}{(int)id.PlacementSource}}}");

    public static T FromText(string text)
    {
        if (TryParseCanonical(text, out var id) || TryParseLegacyIds(text, out id)) return id;
        return SerializationUtils.DeserializeFromString<T>(text);
    }

    public override bool CanConvertTo(ITypeDescriptorContext? context, Type? destinationType) => destinationType == typeof(string);

    public override bool CanConvertFrom(ITypeDescriptorContext? context, Type sourceType) => sourceType == typeof(string);

    public override object? ConvertTo(ITypeDescriptorContext? context, CultureInfo? culture, object? value, Type destinationType) =>
        value is null ? null : ToText((T)value);

    public override object? ConvertFrom(ITypeDescriptorContext? context, CultureInfo? culture, object? value) =>
        value is null ? null : FromText((string)value);

    /// <summary>
    /// Fast path: most of a large map's ids are keys, and nearly all of them were written by <see cref="ToText"/>.
    /// </summary>
    private static bool TryParseCanonical(ReadOnlySpan<char> text, out T id)
    {
        id = default;
        if (!text.StartsWith(IndexStart, StringComparison.Ordinal) || text[^1] != '}') return false;
        text = text[IndexStart.Length..^1];
        var comma = text.IndexOf(',');
        if (comma < 0 || !text[comma..].StartsWith(SourceStart, StringComparison.Ordinal) ||
            !int.TryParse(text[..comma], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var index) ||
            !int.TryParse(text[(comma + SourceStart.Length)..], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var source))
            return false;
        id = T.Create(index, (PlacementSource)source);
        return true;
    }

    private static T OfMap(int index) => T.Create(index, PlacementSource.MapSpace);
}
