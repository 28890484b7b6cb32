/*
 * Checks how a value handler turns a number into label text under the settings of a preset. The
 * constructor binds one configuration object and keeps its first preset, so a test alters that
 * preset and then makes the handler format again. The label is read straight afterwards, without
 * running a frame, because the handler updates it during the call.
 */
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.Widgets.GlobalConfigs;
using Korvex.Quendel.UI.Widgets.TextSprites;
using Korvex.Quendel.UI.Widgets.ValueDisplay;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Widgets;

public sealed class ValueHandlerTests : IDisposable
{
    private readonly TestHost _test;
    private readonly UiWidgetsGlobalConfigs _configs = new();
    private readonly ValueDisplayPreset _preset;
    /// <summary>
    /// Set by the scene callback that is passed to the host in the constructor, hence the
    /// null-forgiving start value.
    /// </summary>
    private ValueHandler _handler = null!;
    private RichLabel _label = null!;

    public ValueHandlerTests()
    {
        _preset = _configs.ValueDisplayConfig.Presets[0];
        _configs.ValueDisplayConfig.GlobalSetup = new ValueDisplayGlobalSetup();
        _configs.TextSpritesConfig.TextSprites.Add(new TextSpriteData("Coin") { RichTextTag = "[coin]" });
        _test = new TestHost(scene =>
        {
            // Bound before the handler is added, so that the handler can find its configuration
            // from the start.
            QuendelContainer.Bind<UiWidgetsGlobalConfigs>(_configs);
            var target = scene.Create("Value", scene.Screen(), new RectTransform());
            _label = scene.Add<RichLabel>(target);
            _handler = scene.Add<ValueHandler>(target);
        });
    }

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// The limit counts digits and picks the smallest unit that fits: 1234567 at 4 digits becomes
    /// 1,235K and not 1.235M, while 25 million would need five digits in thousands and becomes 25M.
    /// The unit is chosen before rounding, so 999999 ends as 1000K. A minus sign is not counted,
    /// and -0.001 rounds to a zero that is shown as +0.
    /// </summary>
    [Theory]
    [InlineData(1234.5f, 0, false, false, "1234.5")]
    [InlineData(1234.5f, 0, true, false, "1,234.5")]
    [InlineData(0.1f, 0, false, false, "0.1")]
    [InlineData(123456, 0, true, false, "123,456")]
    [InlineData(9999, 4, true, false, "9,999")]
    [InlineData(12345, 4, false, false, "12.35K")]
    [InlineData(1234567, 4, true, false, "1,235K")]
    [InlineData(999999, 4, false, false, "1000K")]
    [InlineData(25e6f, 4, false, false, "25M")]
    [InlineData(1.5e12f, 4, false, false, "1500B")]
    [InlineData(-1500, 3, false, false, "-1.5K")]
    [InlineData(0, 0, false, true, "+0")]
    [InlineData(7, 0, false, true, "+7")]
    [InlineData(-7, 0, false, true, "-7")]
    [InlineData(-0.001f, 2, false, true, "+0")]
    public void Formats_by_its_preset(float value, int maxDigits, bool groups, bool sign, string expected)
    {
        // A maximum of 0 in the rows stands for no limit at all.
        _preset.LimitDigits = maxDigits > 0;
        _preset.MaxDigits = maxDigits;
        _preset.UseGroupSeparator = groups;
        _preset.AlwaysShowSign = sign;

        _handler.Value = value;

        Assert.Equal(expected, _label.Text);
    }

    [Fact]
    public void Uses_the_configured_separators_affixes_and_icon()
    {
        var symbols = _configs.ValueDisplayConfig.GlobalSetup!;
        symbols.DecimalSeparatorLocalizationData.DefaultSymbol = ",";
        symbols.GroupSeparatorLocalizationData.DefaultSymbol = ".";
        _preset.UseGroupSeparator = _preset.UsePrefix = _preset.UseSuffix = _preset.UseIcon = true;
        _preset.Prefix.DefaultSymbol = "x";
        _preset.Suffix.DefaultSymbol = "!";

        _handler.SetIcon("Coin");
        _handler.Value = 1200.5f;
        // From the left come icon, prefix, number and suffix; the two separators have swapped
        // their usual roles.
        Assert.Equal("[coin]x1.200,5!", _label.Text);

        _preset.IconPosition = ValueDisplayIconPosition.Right;
        // Only the preset has changed, not the value or the icon, so the handler is told to
        // rebuild the text.
        _handler.UpdateDisplayedText();
        Assert.Equal("x1.200,5![coin]", _label.Text);

        // An icon name that is not configured drops the icon and leaves the rest of the text as it
        // was.
        _handler.SetIcon("Unknown");
        Assert.Equal("x1.200,5!", _label.Text);
    }

    [Fact]
    public void Reports_what_it_cannot_show()
    {
        _preset.LimitDigits = true;
        // 1e14 is 100000 billions, six digits where four are allowed, and there is no larger unit
        // to move to.
        Assert.Equal("Number too large for max digits", Assert.ThrowsAny<Exception>(() => _handler.Value = 1e14f).Message);
        // The rejected number must not be kept; the handler still holds its initial 0.
        Assert.Equal(0, _handler.Value);
        Assert.Equal("Preset with name Huge not found", Assert.ThrowsAny<Exception>(() => _handler.SetPreset("Huge")).Message);

        _preset.UseIcon = true;
        // No icon was ever set here, so a preset that asks for one fails, unlike an unknown name
        // given to SetIcon.
        Assert.StartsWith("Icon with name ", Assert.ThrowsAny<Exception>(() => _handler.SetPreset("Default")).Message);
    }
}
