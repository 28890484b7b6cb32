namespace Korvex.Vantor.Global.Loca.Data;

/// <summary>Which parts of a date and time are shown.</summary>
public enum DateFormat
{
    DateOnly = 0,

    /// <summary>With a short time.</summary>
    DateWithWeekOfDay = 1,

    DateTime = 2,

    /// <summary>With a long time.</summary>
    DateTimeWithWeekOfDay = 3,
}

/// <summary>The format strings of <see cref="DateFormat"/>.</summary>
public static class DateFormatExtension
{
    public static string FormatSpecifier(this DateFormat format) => format switch
    {
        DateFormat.DateOnly => "d",
        DateFormat.DateWithWeekOfDay => "f",
        DateFormat.DateTime => "g",
        DateFormat.DateTimeWithWeekOfDay => "F",
        _ => throw new NotSupportedException(format.ToString()),
    };
}
