/*
 * Builds the label text in layers: the formatted number with its abbreviation, then prefix and
 * suffix, then the icon. Changing the value, preset or icon rebuilds all of it through
 * UpdateDisplayedText. The presets, symbols and icons come from global configs that are fetched on
 * first use, so InitializeGlobalConfigs has to run before ActivePreset or Symbols is read.
 */
using System.Globalization;
using System.Text;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Library.Localization;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.Widgets.GlobalConfigs;
using Korvex.Quendel.UI.Widgets.TextSprites;

namespace Korvex.Quendel.UI.Widgets.ValueDisplay;

/// <summary>Shows a number in the rich label on its object, formatted by a named preset: [icon] prefix sign number abbreviation suffix [icon].</summary>
public sealed class ValueHandler : Component, IValueHandler
{
    private const int UnlimitedDecimals = 29;
    /// <summary>
    /// Counts steps of a thousand and has to match the abbreviations known to GetAbbreviation.
    /// </summary>
    private const int MaxConversionFactor = 3;

    [Authored] private float _value = 1234;
    [Authored] private string _serializedPresetName = "Default";
    [Authored] private string _serializedIconName = "";
    private RichLabel? _label;
    private ValueDisplayPreset? _preset;
    private TextSpriteData? _iconData;
    private bool _isGlobalConfigsInitialized;

    public float Value
    {
        get => _value;
        set
        {
            _value = value;
            UpdateDisplayedText();
        }
    }

    /// <summary>
    /// Null until a preset is set or first needed. Setting null makes the next update look up the
    /// authored preset name again.
    /// </summary>
    public ValueDisplayPreset? Preset
    {
        get => _preset;
        set
        {
            _preset = value;
            UpdateDisplayedText();
        }
    }

    /// <summary>Setting null brings back the authored icon when the preset uses one.</summary>
    public TextSpriteData? IconData
    {
        get => _iconData;
        set
        {
            // Assigned before the initialization, so that a given icon is kept and the authored
            // one is not looked up.
            _iconData = value;
            InitializeGlobalConfigs();
            UseAuthoredIconIfNeeded();
            UpdateDisplayedText();
        }
    }

    public UiWidgetsGlobalConfigs? UiWidgetsGlobalConfigs { get; set; }

    private UiWidgetsGlobalConfigs Configs =>
        UiWidgetsGlobalConfigs ?? throw new InvalidOperationException("UI Widgets Global Configs not found in QuendelContainer");

    private ValueDisplayPreset ActivePreset => _preset ??= Configs.ValueDisplayConfig.GetPresetWithName(_serializedPresetName);

    /// <summary>
    /// A missing setup is created and stored in the config, so later reads get the same one.
    /// </summary>
    private ValueDisplayGlobalSetup Symbols => Configs.ValueDisplayConfig.GlobalSetup ??= new ValueDisplayGlobalSetup();

    /// <summary>Counts the digits of the floor, so -9.5 has two.</summary>
    public static int GetNumberOfDigitsOfIntegerPart(float value) => GetNumberOfDigits((long)MathF.Floor(value));

    public static int GetNumberOfDigits(long number)
    {
        // Starts at one because zero has a digit too. Division truncates towards zero, so the sign
        // does not count: -10 becomes -1, then 0, which makes two digits.
        var digits = 1;
        while ((number /= 10) != 0) digits++;
        return digits;
    }

    /// <summary>A custom numeric format such as "#,##0.##".</summary>
    public static string GetFormatString(int integerDigits, int decimalDigits, bool useGroupSeparator)
    {
        // Grows leftwards from the decimal point. Four integer digits with grouping and two
        // decimals go through "0.", "#0.", ",##0." and "#,##0." to "#,##0.##". The 0 next to the
        // point makes a value below one show its zero, and the # places drop trailing zeros.
        var pattern = new StringBuilder(".");
        for (var i = 0; i < integerDigits; i++)
        {
            pattern.Insert(0, i == 0 ? '0' : '#');
            if (useGroupSeparator && i % 3 == 2) pattern.Insert(0, ',');
        }

        return pattern.Append('#', Math.Max(0, decimalDigits)).ToString();
    }

    public void SetPreset(string presetName)
    {
        InitializeGlobalConfigs();
        _preset = Configs.ValueDisplayConfig.GetPresetWithName(presetName);
        // The new preset may use an icon where the former one did not.
        UseAuthoredIconIfNeeded();
        UpdateDisplayedText();
    }

    /// <summary>An unknown name shows no icon.</summary>
    public void SetIcon(string iconName)
    {
        InitializeGlobalConfigs();
        // Null for an unknown name, and the update does not fall back to the authored icon because
        // the configs are already initialized.
        _iconData = Configs.TextSpritesConfig.GetTextSpriteDataWithName(iconName);
        UpdateDisplayedText();
    }

    public void UpdateDisplayedText()
    {
        _label ??= GetComponent<RichLabel>() ?? throw new InvalidOperationException($"{this} needs a RichLabel on its object.");
        _label.Text = GetDisplayString();
    }

    public string GetDisplayString()
    {
        InitializeGlobalConfigs();
        return AddIcon(AddPrefixOrSuffix(GetFormattedNumber()));
    }

    protected override void OnStarted() => UpdateDisplayedText();

    /// <summary>
    /// Uses the default symbol when there is no id or no localization service is bound yet.
    /// </summary>
    private static string GetLocalizedSymbol(SymbolLocalizationData symbol) =>
        !string.IsNullOrEmpty(symbol.LocaId) && QuendelContainer.TryGet<ILocaService>(out var loca) && loca is not null
            ? loca.Tr(symbol.LocaId, symbol.DefaultSymbol)
            : symbol.DefaultSymbol;

    private void InitializeGlobalConfigs()
    {
        if (_isGlobalConfigsInitialized) return;
        _isGlobalConfigsInitialized = true;
        UiWidgetsGlobalConfigs = QuendelContainer.Get<UiWidgetsGlobalConfigs>();
        UseAuthoredIconIfNeeded();
    }

    private void UseAuthoredIconIfNeeded()
    {
        // An icon already set takes precedence. Unlike in SetIcon, an unknown authored name throws
        // here.
        if (!ActivePreset.UseIcon || _iconData is not null) return;
        _iconData = Configs.TextSpritesConfig.GetTextSpriteDataWithName(_serializedIconName) ??
            throw new ArgumentException("Icon with name " + _serializedIconName + " not found");
    }

    private string GetFormattedNumber()
    {
        var preset = ActivePreset;
        var value = _value;
        var decimals = UnlimitedDecimals;
        var conversionFactor = 0;
        if (preset.LimitDigits)
        {
            // With at most 3 digits, 1234567 has 4 too many, which rounds up to 2 steps of a
            // thousand. The value becomes 1.234567, its one integer digit leaves 2 decimals, and
            // the result is 1.23 with the million symbol.
            conversionFactor = (int)Math.Ceiling(Math.Max(0, GetNumberOfDigitsOfIntegerPart(value) - preset.MaxDigits) / 3.0);
            if (conversionFactor > MaxConversionFactor)
            {
                // Reset before throwing, so that the next update shows zero instead of failing
                // again.
                _value = 0;
                throw new InvalidOperationException("Number too large for max digits");
            }

            value /= (float)Math.Pow(1000, conversionFactor);
            // Counts the digits again, because the division has changed them.
            decimals = Math.Max(0, preset.MaxDigits - GetNumberOfDigitsOfIntegerPart(value));
        }

        // The runtime keeps the sign of a negative value that rounds to zero and would print "-0" or "-+0".
        if (Math.Abs(value) < 0.5 * Math.Pow(10, -decimals)) value = 0;

        var pattern = GetFormatString(GetNumberOfDigitsOfIntegerPart(value), decimals, preset.UseGroupSeparator);
        // The first section also formats zero, which therefore shows as "+0". Without this option
        // the runtime adds the minus sign itself.
        if (preset.AlwaysShowSign) pattern = $"+{pattern};-{pattern}";
        var separators = new NumberFormatInfo
        {
            NumberDecimalSeparator = GetLocalizedSymbol(Symbols.DecimalSeparatorLocalizationData),
            NumberGroupSeparator = GetLocalizedSymbol(Symbols.GroupSeparatorLocalizationData),
        };
        return value.ToString(pattern, separators) + GetAbbreviation(conversionFactor);
    }

    private string GetAbbreviation(int conversionFactor) => conversionFactor switch
    {
        0 => "",
        1 => GetLocalizedSymbol(Symbols.ThousandAbbreviationLocalizationData),
        2 => GetLocalizedSymbol(Symbols.MillionAbbreviationLocalizationData),
        3 => GetLocalizedSymbol(Symbols.BillionAbbreviationLocalizationData),
        _ => throw new ArgumentOutOfRangeException(nameof(conversionFactor), "Conversion factor must be between 0 and 3"),
    };

    private string AddPrefixOrSuffix(string text)
    {
        // Runs after the number is complete, so the prefix stands before the sign and the suffix
        // after the abbreviation.
        if (ActivePreset.UsePrefix) text = GetLocalizedSymbol(ActivePreset.Prefix) + text;
        if (ActivePreset.UseSuffix) text += GetLocalizedSymbol(ActivePreset.Suffix);
        return text;
    }

    private string AddIcon(string text)
    {
        // The icon can be missing although the preset uses one, after SetIcon with an unknown
        // name.
        if (!ActivePreset.UseIcon || _iconData is null) return text;
        return ActivePreset.IconPosition switch
        {
            ValueDisplayIconPosition.Left => _iconData.RichTextTag + text,
            ValueDisplayIconPosition.Right => text + _iconData.RichTextTag,
            var position => throw new ArgumentOutOfRangeException(nameof(ValueDisplayPreset.IconPosition), position, null),
        };
    }
}
