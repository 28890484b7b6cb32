/*
 * Pins down helpers that turn text into values: fixed-point numbers, configuration parameters and
 * seed files. The fixed-point tables hold exact results, rounding included, so a more precise
 * conversion would fail them. The other tests set up a culture or a folder, and each cleans up
 * before it can affect later tests.
 */
using System.Globalization;
using Newtonsoft.Json;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton;
using Nimbral.Common.Helpers;
using Nimbral.Services.Utils;
using Vantor.Common.Balancing.Model.Road;
using ValueType = Nimbral.Common.Enums.ValueType;

namespace Nimbral.Tests.Wire;

public sealed class ModelHelperTests
{
    /// <summary>
    /// One whole is 65536 units, so "2" gives 131072. Fractions come out slightly low: "1.5" gives
    /// 98301, where exact arithmetic would give 98304. Blank and null text count as zero.
    /// </summary>
    [Theory]
    [InlineData("1.5", 98301)]
    [InlineData("-0.5", -32765)]
    [InlineData("2", 131072)]
    [InlineData("2.", 131072)]
    [InlineData(".25", 16382)]
    [InlineData("1.123456", 73625)]
    [InlineData("  ", 0)]
    [InlineData(null, 0)]
    public void Fixed_point_strings_parse_to_the_units_that_balancing_uses(string? text, long value) =>
        Assert.Equal(value, FixedPointConversionUtil.Parse(text).Value);

    /// <summary>
    /// A lone point has no digits on either side, while "2." and ".25" lack only one side and are
    /// valid.
    /// </summary>
    [Theory]
    [InlineData("1.2.3")]
    [InlineData(".")]
    [InlineData("one")]
    public void Malformed_fixed_point_strings_are_rejected(string text) =>
        Assert.Throws<FormatException>(() => FixedPointConversionUtil.Parse(text));

    /// <summary>
    /// Digits beyond the fifth are cut: one unit is about 0.0000153 and is shown as 0.00001.
    /// Parsing and showing don't round-trip, since "1.5" becomes 98301 and then "1.49999".
    /// </summary>
    [Theory]
    [InlineData(98301, "1.49999")]
    [InlineData(65536, "1.00000")]
    [InlineData(-32768, "-0.50004")]
    [InlineData(1, "0.00001")]
    public void Fixed_point_numbers_are_shown_with_five_decimals(long value, string text) =>
        Assert.Equal(text, FixedPointConversionUtil.GetDisplayValue(new FixedPoint(value)));

    [Theory]
    [InlineData(ValueType.Int, false)]
    [InlineData(ValueType.Float, true)]
    [InlineData(ValueType.String, true)]
    [InlineData(ValueType.Undefined, false)]
    public void Parameters_parse_the_same_in_every_culture(ValueType type, bool isValid)
    {
        var culture = CultureInfo.CurrentCulture;
        // German uses the comma for decimals and the point for grouping, so a parser that follows
        // the culture would read "1.5" as 15.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            var parameter = new ConfigurationParameter { Key = "x", Value = "1.5", Type = type };

            Assert.Equal(isValid, parameter.Validate());
            // The value can be read as a float even when Validate rejects it for the declared
            // type, as with Int.
            Assert.Equal(1.5f, parameter.Get<float>());
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Theory]
    [InlineData("Vantor.Common.Balancing.Model.Road.RoadResource, Vantor.Common", true)]
    [InlineData("Nimbral.Common.Exceptions.ExceptionDTO, Nimbral.Common", false)]
    [InlineData("System.IO.FileInfo, System.Private.CoreLib", false)]
    public void A_seed_file_only_creates_types_that_fit_its_list(string type, bool isAllowed)
    {
        // The folder lies below the base directory because the loader is given only its name.
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, Path.GetRandomFileName()));
        File.WriteAllText(Path.Combine(folder.FullName, "AbstractResource.json"), $$"""[{ "$type": "{{type}}", "Name": "Lane" }]""");

        // Failed assertions are caught here as well, so the folder is deleted before the outcome
        // is judged.
        var failure = Record.Exception(() => Assert.Equal(
            "Lane", Assert.IsType<RoadResource>(Assert.Single(SeedHelper.LoadFromJson<AbstractResource>(dataFolder: folder.Name))).Name));

        folder.Delete(recursive: true);
        Assert.Equal(isAllowed, failure is null);
        // A refusal must come from the JSON reader; a wrong name or count would also be recorded,
        // but as another exception type.
        Assert.True(isAllowed || failure is JsonSerializationException);
    }
}
