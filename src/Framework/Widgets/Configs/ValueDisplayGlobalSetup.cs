/*
 * Bundles five symbols for writing numbers: the decimal and group separators and the abbreviations
 * for thousand, million and billion. A new setup starts with the literals given at its fields, so
 * it is complete without further calls. The properties have no setters and hand out the held
 * objects themselves, and a deep copy shares none of them.
 */
using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets.ValueDisplay;

/// <summary>The separators and abbreviations of all numbers.</summary>
public sealed class ValueDisplayGlobalSetup : IDeepCloneable<ValueDisplayGlobalSetup>
{
    private SymbolLocalizationData _decimalSeparatorLocalizationData = new(".");
    private SymbolLocalizationData _groupSeparatorLocalizationData = new(",");
    private SymbolLocalizationData _thousandAbbreviationLocalizationData = new("K");
    private SymbolLocalizationData _millionAbbreviationLocalizationData = new("M");
    private SymbolLocalizationData _billionAbbreviationLocalizationData = new("B");

    public SymbolLocalizationData DecimalSeparatorLocalizationData => _decimalSeparatorLocalizationData;

    public SymbolLocalizationData GroupSeparatorLocalizationData => _groupSeparatorLocalizationData;

    public SymbolLocalizationData ThousandAbbreviationLocalizationData => _thousandAbbreviationLocalizationData;

    public SymbolLocalizationData MillionAbbreviationLocalizationData => _millionAbbreviationLocalizationData;

    public SymbolLocalizationData BillionAbbreviationLocalizationData => _billionAbbreviationLocalizationData;

    /// <summary>
    /// Names on the left belong to the new object, those on the right to this one. A field added to
    /// the class must be added here too, or the copy silently keeps its default.
    /// </summary>
    public ValueDisplayGlobalSetup DeepCopy() => new()
    {
        _decimalSeparatorLocalizationData = _decimalSeparatorLocalizationData.DeepCopy(),
        _groupSeparatorLocalizationData = _groupSeparatorLocalizationData.DeepCopy(),
        _thousandAbbreviationLocalizationData = _thousandAbbreviationLocalizationData.DeepCopy(),
        _millionAbbreviationLocalizationData = _millionAbbreviationLocalizationData.DeepCopy(),
        _billionAbbreviationLocalizationData = _billionAbbreviationLocalizationData.DeepCopy(),
    };
}
