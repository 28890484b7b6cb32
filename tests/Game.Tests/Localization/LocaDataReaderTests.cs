/*
 * Checks that LocaDataReader formats dates and numbers by the culture of its language, here en-US,
 * with NoTexts as the source of translations.
 */
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Tests.Localization;

public sealed class LocaDataReaderTests
{
    private readonly LocaDataReader _reader = new(new LocaData("English", [new Language("English", "en-US", "English")]), new NoTexts());

    /// <summary>
    /// Newer culture data for en-US can put a narrow no-break space before AM and PM. The
    /// comparison is exact, so such a character would fail the cases.
    /// </summary>
    [Theory]
    [InlineData(DateFormat.DateOnly, "4/21/2020")]
    [InlineData(DateFormat.DateTime, "4/21/2020 4:00 PM")]
    [InlineData(DateFormat.DateWithWeekOfDay, "Tuesday, April 21, 2020 4:00 PM")]
    [InlineData(DateFormat.DateTimeWithWeekOfDay, "Tuesday, April 21, 2020 4:00:00 PM")]
    public void Dates_use_plain_spaces(DateFormat format, string expected) =>
        Assert.Equal(expected, _reader.Date(new DateTime(2020, 4, 21, 16, 0, 0), format));

    [Fact]
    public void Numbers_use_the_culture_of_the_language()
    {
        Assert.Equal("1,234,567", _reader.ThousandSeparator(1234567));
        // Covers a double here and a float below.
        Assert.Equal("3.1", _reader.FixedPoint(3.14159, Precision.OneDecimalDigit));
        Assert.Equal("3.14", _reader.FixedPoint(3.14159f, Precision.TwoDecimalDigit));
    }
}
