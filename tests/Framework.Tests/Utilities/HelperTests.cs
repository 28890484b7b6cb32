/*
 * Exercises small static helpers and extensions: time and text formatting, curve clamping,
 * sorting, interpolation, enum parsing and reflection. The tests share no state but the current
 * culture, which the constructor sets; xUnit creates a new instance for every test case, so it
 * runs before each one. The nested Tree and Oak types serve as targets for the reflection lookups.
 */
using System.Globalization;
using System.Numerics;
using Korvex.Engine;
using Korvex.Library.Utils;
using Korvex.Quendel.Core.Extensions;
using Korvex.Quendel.Core.Utilities;

namespace Korvex.Quendel.Tests.Utilities;

public sealed class HelperTests
{
    public HelperTests() => CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

    /// <summary>
    /// 5,025,000 ms are 1 h, 23 min and 45 s. Zero hours show as 12, as on a clock face, and days
    /// count from one, so three hours give "1:3". A negative duration keeps its sign in front.
    /// </summary>
    [Theory]
    [InlineData(5_025_000, StringHelper.TimeFormat.HoursMinutesSeconds, "1:23:45")]
    [InlineData(0, StringHelper.TimeFormat.HoursMinutes, "12:00")]
    [InlineData(-61_000, StringHelper.TimeFormat.MinutesSeconds, "-1:01")]
    [InlineData(10_800_000, StringHelper.TimeFormat.DaysHours, "1:3")]
    public void Durations_are_formatted_as_clock_times(long milliseconds, StringHelper.TimeFormat format, string expected) =>
        Assert.Equal(expected, StringHelper.GetFormattedTime(milliseconds, format));

    [Fact]
    public void Curve_keys_that_are_clamped_past_each_other_stay_within_the_limits()
    {
        // Both -1 and -0.5 clamp to 0 and 3 clamps to 1, so four keys leave three: keys that meet
        // on a limit become one.
        var curve = new Curve(new(-1, 1), new(-0.5f, 2), new(0.5f, 3), new(3, 4));

        curve.ClampTime(0, 1);

        Assert.Equal([0, 0.5f, 1], Enumerable.Range(0, curve.Count).Select(i => curve[i].Time));
    }

    [Fact]
    public void Joins_texts_as_in_a_sentence()
    {
        Assert.Equal("a, b and c", StringHelper.JoinStringsWithSeparators(["a", "b", "c"], ", ", " and "));
        Assert.Equal("a and b", StringHelper.JoinStringsWithSeparators(["a", "b"], ", ", " and "));
        Assert.Equal("a", StringHelper.JoinStringsWithSeparators(["a"], ", ", " and "));
        Assert.Equal("", StringHelper.JoinStringsWithSeparators(null, ", ", " and "));
    }

    [Fact]
    public void Reads_digits_out_of_text()
    {
        // Characters that are no digits turn into 0 instead of vanishing, so "a1-2" keeps its
        // length of four.
        Assert.Equal("0102", StringHelper.ConvertCharactersToNumbers("a1-2"));
        Assert.Equal(7, StringHelper.CharToInt('7'));
        Assert.Equal(0, StringHelper.CharToInt('x'));
        Assert.Equal(["x"], StringHelper.CreateList("", "x", null));
        // When no usable text is left, the result is null and not an empty list.
        Assert.Null(StringHelper.CreateList(""));
    }

    /// <summary>
    /// Half a second before 1970 gives 0 seconds, where rounding down would give -1. The times
    /// carry no zone, and the expected numbers read them as UTC.
    /// </summary>
    [Theory]
    [InlineData("1970-01-01T00:00:00.999", 0, 999)]
    [InlineData("1969-12-31T23:59:59.500", 0, -500)]
    [InlineData("2026-12-26T08:00:00.000", 1798272000, 1798272000000)]
    public void Timestamps_are_truncated_towards_zero(string time, long seconds, long milliseconds)
    {
        var parsed = DateTime.Parse(time, CultureInfo.InvariantCulture);
        Assert.Equal(seconds, DateTimeHelper.GetUnixTimestampFromDateTimeInSeconds(parsed));
        Assert.Equal(milliseconds, DateTimeHelper.GetUnixTimestampFromDateTimeInMilliseconds(parsed));
    }

    [Fact]
    public void Sorts_by_a_given_list_with_unlisted_items_last()
    {
        // D and C are not in the list and rank as equal; LINQ's Order is stable, so they keep
        // their input order.
        var sorted = new[] { "D", "A", "C", "B" }.Order(new FixedOrderComparer<string>(["B", "A"]));
        Assert.Equal(["B", "A", "D", "C"], sorted);
    }

    [Fact]
    public void Interpolates_beyond_both_ends()
    {
        Assert.Equal(15, InterpolationUtility.LerpUnclamped(0, 10, 1.5f));
        Assert.Equal(new Vector3(-5), InterpolationUtility.LerpUnclamped(Vector3.Zero, new Vector3(10), -0.5f));
    }

    [Fact]
    public void Strings_convert_to_identifiers_and_enum_values()
    {
        Assert.Equal("OpenTheDoor", "open the door".ToCamelCase());
        Assert.Equal(DayOfWeek.Friday, "friday".ToEnum<DayOfWeek>());
        // A name that matches no member falls back to the enum's zero value, which is Sunday.
        Assert.Equal(DayOfWeek.Sunday, "someday".ToEnum<DayOfWeek>());
    }

    [Fact]
    public void Finds_types_and_generic_methods()
    {
        Assert.Equal(typeof(Oak), ReflectionUtility.GetTypeFromLoadedAssembliesWithFullName(typeof(Oak).FullName!));
        Assert.Null(ReflectionUtility.GetTypeFromLoadedAssemblies("Korvex.Nowhere"));
        Assert.Equal([typeof(Oak)], ReflectionUtility.GetSubclassesFromLoadedAssemblies(typeof(Tree)));

        // The first argument type picks the string overload, and Oak is accepted for the Tree
        // parameter. The method comes back already closed over int, so it can be invoked directly.
        var method = ReflectionUtility.GetGenericMethod("Plant", typeof(Tree), typeof(int), [typeof(string), typeof(Oak)]);
        Assert.Equal("Int32 string tree", method!.Invoke(null, ["", new Oak()]));
        Assert.Null(ReflectionUtility.GetGenericMethod("Plant", typeof(Tree), typeof(int), []));
    }

    public abstract class Tree
    {
        public static string Plant<T>(int _, Tree __) => $"{typeof(T).Name} int tree";

        public static string Plant<T>(string _, Tree __) => $"{typeof(T).Name} string tree";
    }

    public sealed class Oak : Tree;
}
