/*
 * Holds the number formatting settings and the text icons side by side in one asset, and can
 * replace both with independent deep copies of another asset's.
 */
using Korvex.Engine;
using Korvex.Engine.Assets;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.Widgets.TextSprites;
using Korvex.Quendel.UI.Widgets.ValueDisplay;

namespace Korvex.Quendel.UI.Widgets.GlobalConfigs;

/// <summary>How all screens write numbers, and the icons that their texts can show.</summary>
public sealed class UiWidgetsGlobalConfigs : DataAsset, IDeepFieldCloneable<UiWidgetsGlobalConfigs>
{
    [Authored] private ValueDisplayConfig _valueDisplayConfig = new();
    [Authored] private TextSpritesConfig _textSpritesConfig = new();

    public ValueDisplayConfig ValueDisplayConfig => _valueDisplayConfig;

    public TextSpritesConfig TextSpritesConfig
    {
        get => _textSpritesConfig;
        set => _textSpritesConfig = value;
    }

    /// <summary>
    /// The right side is evaluated in full before either field is assigned, so a copy that throws
    /// leaves both fields as they were.
    /// </summary>
    public void DeepCopyFields(UiWidgetsGlobalConfigs other) =>
        (_valueDisplayConfig, _textSpritesConfig) = (other._valueDisplayConfig.DeepCopy(), other._textSpritesConfig.DeepCopy());
}
