/*
 * Turns one console word into a boxed value by testing the parameter's type branch by branch; a
 * command parameter of a type without a branch cannot be given an argument.
 */
using System.Globalization;

namespace Korvex.Quendel.DevCon;

/// <summary>Converts a typed argument to a parameter's type. Malformed text throws an exception whose message the console shows.</summary>
public sealed class CheatValueConverter
{
    public object ConvertTo(Type targetType, string value)
    {
        if (targetType == typeof(string)) return value;
        if (targetType == typeof(int)) return int.Parse(value, CultureInfo.CurrentCulture);
        // The invariant culture makes "1.5" mean the same on every computer, whatever its decimal
        // separator.
        if (targetType == typeof(float)) return float.Parse(value, CultureInfo.InvariantCulture);
        if (targetType.IsEnum)
        {
            // Case matters here, and a number is accepted even if no member has that value.
            return Enum.TryParse(targetType, value, out var parsed)
                ? parsed
                : throw new ArgumentException($"'{value}' is not one of {string.Join(", ", CheatAutoCompletion.NamesOf(targetType))}.");
        }

        if (targetType == typeof(bool)) return bool.Parse(value);
        throw new ArgumentException($"Cannot convert value \"{value}\" to type {targetType.Name}");
    }
}
