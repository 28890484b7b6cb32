/*
 * Loads a widget configuration from authored content, copies it into a fresh instance and then
 * changes the source, to prove that the two share no nested objects or lists.
 */
using Korvex.Quendel.UI.Widgets.GlobalConfigs;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class UiWidgetsGlobalConfigsTests
{
    [Fact]
    public void A_clone_copies_all_authored_values_deeply()
    {
        using var content = new ContentFolder(("First.scene", "objects: []"), ("Widgets.asset", """
            type: UiWidgetsGlobalConfigs
            _valueDisplayConfig:
              _globalSetup: { _millionAbbreviationLocalizationData: { _defaultSymbol: Mio } }
              _presets:
              - { _presetName: Price, _limitDigits: true, _iconPosition: Right, _prefix: { _defaultSymbol: x } }
            _textSpritesConfig:
              _textSprites: [{ _textSpriteName: Coin, _richTextTag: "<sprite name=Coin>" }]
            """));
        using var test = content.Open();
        var authored = test.Load<UiWidgetsGlobalConfigs>("Widgets")!;
        var copy = new UiWidgetsGlobalConfigs();

        copy.DeepCopyFields(authored);
        // These changes reach a nested object of a preset, one of the global setup and a list. Had
        // the copy taken over a reference, the matching assertion below would see the change.
        authored.ValueDisplayConfig.GetPresetWithName("Price").Prefix.DefaultSymbol = "changed";
        authored.ValueDisplayConfig.GlobalSetup!.MillionAbbreviationLocalizationData.DefaultSymbol = "changed";
        authored.TextSpritesConfig.TextSprites.Clear();

        // Rules out that a misspelt or unknown field in the asset was merely reported and left at
        // its default.
        Assert.Empty(content.Messages);
        // A new configuration already has a preset of its own, so a single one here shows that
        // copying replaces the list instead of appending to it.
        var preset = Assert.Single(copy.ValueDisplayConfig.Presets);
        // The 4 is not authored; it is the default for the maximum of digits and has to survive
        // loading and copying.
        Assert.Equal(("Price", true, 4, "x"), (preset.PresetName, preset.LimitDigits, preset.MaxDigits, preset.Prefix.DefaultSymbol));
        Assert.Equal("Mio", copy.ValueDisplayConfig.GlobalSetup!.MillionAbbreviationLocalizationData.DefaultSymbol);
        Assert.Equal("<sprite name=Coin>", copy.TextSpritesConfig.GetTextSpriteDataWithName("Coin")?.RichTextTag);
    }
}
