using System.Globalization;
using Korvex.Vantor.Global.Loca.Adapters;

namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>Provides localized texts and formats numbers and dates.</summary>
public sealed class LocaDataReader(LocaData locaData, ILocaReaderAdapter adapter) : IDataReader
{
    public string DefaultLanguageId => locaData.DefaultLanguageId;

    public CultureInfo CurrentCulture => CultureInfo.GetCultureInfo(GetCurrentLanguage().CultureName);

    public Language GetCurrentLanguage() => GetLanguage(adapter.GetCurrentLanguage());

    public Language GetLanguage(string id) => TryGetLanguage(id, out var language)
        ? language
        : throw new InvalidOperationException($"Could not find language '{id}' in list of available languages");

    public bool TryGetLanguage(string id, out Language language)
    {
        language = locaData.AvailableLanguages.Find(known => known.Id == id);
        return language != default;
    }

    public bool IsLanguageKnown(string id) => TryGetLanguage(id, out _);

    public bool HasLocaId(string? id) => adapter.HasLocaId(id);

    public string Tr(string? id) => adapter.Tr(id);

    /// <param name="id">The loca id.</param>
    /// <param name="dummyText">Fallback for a missing text.</param>
    public string Tr(string? id, string dummyText) => adapter.Tr(id, dummyText);

    /// <param name="id">The loca id.</param>
    /// <param name="args">For its placeholders ("{price}").</param>
    public string Tr(string? id, IReadOnlyDictionary<string, object> args) => adapter.Tr(id, args);

    /// <inheritdoc cref="Tr(string, string)"/>
    /// <inheritdoc cref="Tr(string, IReadOnlyDictionary{string, object})"/>
    public string Tr(string? id, string dummyText, IReadOnlyDictionary<string, object> args) => adapter.Tr(id, dummyText, args);

    public string ThousandSeparator(long value) => value.ToString("N0", CurrentCulture);

    public string FixedPoint(double value, Precision precision) => value.ToString(precision.FormatSpecifier(), CurrentCulture);

    public string FixedPoint(float value, Precision precision) => value.ToString(precision.FormatSpecifier(), CurrentCulture);

    /// <summary>The system's culture data may put a narrow space before "PM", which not every system does and not every font has.</summary>
    public string Date(DateTime date, DateFormat format) =>
        date.ToString(format.FormatSpecifier(), CurrentCulture).Replace('\u202F', ' ');
}
