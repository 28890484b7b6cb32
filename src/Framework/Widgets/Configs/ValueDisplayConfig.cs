/*
 * Keeps an optional global setup and a list of presets that are looked up by name; a new config
 * starts with one preset named "Default".
 */
using Korvex.Quendel.Core;

namespace Korvex.Quendel.UI.Widgets.ValueDisplay;

/// <summary>Number formatting settings.</summary>
public sealed class ValueDisplayConfig : IDeepCloneable<ValueDisplayConfig>
{
    private ValueDisplayGlobalSetup? _globalSetup;
    private List<ValueDisplayPreset> _presets = [new("Default")];

    public ValueDisplayGlobalSetup? GlobalSetup
    {
        get => _globalSetup;
        set => _globalSetup = value;
    }

    public List<ValueDisplayPreset> Presets
    {
        get => _presets;
        set => _presets = value;
    }

    /// <summary>
    /// Takes the first preset whose name matches exactly, including case, so a later duplicate is
    /// not reached. An unknown name throws instead of giving null.
    /// </summary>
    public ValueDisplayPreset GetPresetWithName(string name) =>
        _presets.Find(preset => preset.PresetName == name) ?? throw new ArgumentException("Preset with name " + name + " not found");

    public ValueDisplayConfig DeepCopy() => new()
    {
        _globalSetup = _globalSetup?.DeepCopy(),
        _presets = _presets.ConvertAll(static preset => preset.DeepCopy()),
    };
}
