/*
 * Describes one number format as a name, a set of switches and the values that go with them. The
 * switches are stored independently of their values: turning one off keeps its digit limit, icon
 * position, prefix or suffix for later. The class only holds these settings and copies them; it
 * formats nothing itself.
 */
using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets.ValueDisplay;

/// <summary>A named number format.</summary>
public sealed class ValueDisplayPreset : IDeepCloneable<ValueDisplayPreset>
{
    private string _presetName = "";
    private bool _useGroupSeparator;
    private bool _limitDigits;
    private int _maxDigits = 4;
    private bool _alwaysShowSign;
    private bool _useIcon;
    private ValueDisplayIconPosition _iconPosition;
    private bool _usePrefix;
    private SymbolLocalizationData _prefix = new();
    private bool _useSuffix;
    private SymbolLocalizationData _suffix = new();

    /// <summary>
    /// Leaves the name empty, so a lookup by name finds this preset only when asked for an empty
    /// string.
    /// </summary>
    public ValueDisplayPreset()
    {
    }

    public ValueDisplayPreset(string presetName) => _presetName = presetName;

    public string PresetName => _presetName;

    /// <summary>Groups the digits by threes.</summary>
    public bool UseGroupSeparator { get => _useGroupSeparator; set => _useGroupSeparator = value; }

    /// <summary>Abbreviates numbers that have more than <see cref="MaxDigits"/>.</summary>
    public bool LimitDigits { get => _limitDigits; set => _limitDigits = value; }

    /// <summary>Counts the digits before and after the decimal separator.</summary>
    public int MaxDigits { get => _maxDigits; set => _maxDigits = value; }

    /// <summary>Shows a sign for positive numbers and zero too.</summary>
    public bool AlwaysShowSign { get => _alwaysShowSign; set => _alwaysShowSign = value; }

    public bool UseIcon { get => _useIcon; set => _useIcon = value; }

    public ValueDisplayIconPosition IconPosition { get => _iconPosition; set => _iconPosition = value; }

    public bool UsePrefix { get => _usePrefix; set => _usePrefix = value; }

    public SymbolLocalizationData Prefix => _prefix;

    public bool UseSuffix { get => _useSuffix; set => _useSuffix = value; }

    public SymbolLocalizationData Suffix => _suffix;

    public ValueDisplayPreset DeepCopy()
    {
        // The memberwise clone carries over the name, switches and numbers, but would share the
        // prefix and suffix objects with this preset, so those two are replaced by deep copies. A
        // new field of a mutable reference type needs the same step; plain values do not.
        var copy = (ValueDisplayPreset)MemberwiseClone();
        (copy._prefix, copy._suffix) = (_prefix.DeepCopy(), _suffix.DeepCopy());
        return copy;
    }
}
