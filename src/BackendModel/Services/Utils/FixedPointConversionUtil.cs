/*
 * Converts between decimal text and fixed-point numbers whose low 16 bits hold the fraction. Parse
 * splits the text at the point and adds the whole part, times 65536, to the result of
 * ParseFractions; GetDisplayValue reverses this. Both divisions round down, so "1.5" is stored as
 * 98301 and displayed as "1.49999".
 */
using System.Globalization;
using Nimbral.Common.Balancing.Model;

namespace Nimbral.Services.Utils;

/// <summary>
/// Parses and formats fixed-point numbers. The scale factor 1.52601 is slightly inexact; all balancing data was made with
/// it, so "1.5" is 98301 and not 98304.
/// </summary>
public static class FixedPointConversionUtil
{
    public const int Precision = 16;
    public const int ShiftedOne = 65536;
    public const int FractionsCount = 5;
    public const int VisualizationFactor = 152601;
    public const int VisualizationFractions = 100000;

    /// <summary>Parses a decimal string; null or blank gives 0.</summary>
    public static FixedPoint Parse(string? text)
    {
        text = text?.Trim();
        if (string.IsNullOrEmpty(text)) return new FixedPoint();

        // The sign is removed first and applied to the sum at the end; otherwise "-0.5" would lose
        // it, since its whole part parses to 0.
        var isNegative = text[0] == '-';
        var magnitude = isNegative ? text[1..] : text;
        var pieces = magnitude.Split('.', StringSplitOptions.RemoveEmptyEntries);
        // Empty pieces are dropped, so ".5" and "5." both leave one piece, and the leading point
        // decides whether it is a fraction.
        var value = pieces switch
        {
            [var whole, var fraction] => checked(ParseWhole(whole) * ShiftedOne + ParseFractions(fraction)),
            [var fraction] when magnitude.StartsWith('.') => ParseFractions(fraction),
            [var whole] => ParseInteger(whole),
            _ => throw new FormatException($"'{text}' is not a fixed-point number"),
        };
        return new FixedPoint(isNegative ? -value : value);
    }

    public static long ParseInteger(string text) => ParseWhole(text) << Precision;

    /// <summary>Converts the digits after the decimal point to raw fixed-point units.</summary>
    public static long ParseFractions(string digits)
    {
        // The factors expect exactly five digits: "5" becomes "50000", and "123456" is cut to
        // "12345".
        var fraction = digits.Length > FractionsCount ? digits[..FractionsCount] : digits.PadRight(FractionsCount, '0');
        return checked(ParseWhole(fraction) * VisualizationFractions) / VisualizationFactor;
    }

    public static float AsFloat(FixedPoint number) => number.Value / (float)ShiftedOne;

    public static string GetDisplayValue(FixedPoint number)
    {
        // Unsigned arithmetic also gives the right magnitude for long.MinValue, which has no
        // positive long counterpart.
        var magnitude = number.Value < 0 ? 0UL - (ulong)number.Value : (ulong)number.Value;
        var fraction = magnitude % ShiftedOne * VisualizationFactor / VisualizationFractions;
        var sign = number.Value < 0 ? "-" : "";
        return string.Create(CultureInfo.InvariantCulture, $"{sign}{magnitude >> Precision}.{fraction:D5}");
    }

    private static long ParseWhole(string text) =>
        long.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}
